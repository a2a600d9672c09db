/*
 * Sends the receipt and payment requests of one session and exposes them together with the payment
 * choice, the receipt summary and the staff discounts. A request for a receipt or payment first
 * passes its guards: staff on site, no close already running, and a known method where the venue
 * prints. If only the method is missing, nothing is sent and undecidedFor marks who still has to
 * choose. closeBill and closeAll then give settle a function that sends the request and an isPaid
 * check, which settle uses when the outcome is in doubt.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { PluSheetLine } from '@/payment/pluRows'
import { apiCall } from '@/core/api/client'
import { loadVenueChannels, venueChannels } from '@/core/session/channels'
import { receiptGeo } from '@/device/receiptGeo'
import { useStaffOnSite } from '@/device/useStaffOnSite'
import { isSplit, linesOfBill, listedBills } from '../bills/sessionBills'
import { useBills } from '../bills/useBills'
import type { OrderSession } from '../order/useOrderSession'
import { isOpenLine, isUnpaidLine } from '../orderLines'
import type { ReceiptSummary } from '../records'
import { closingObstacle, commonMethod, nothingToPay } from './closingRules'
import { usePayChoice } from './usePayChoice'
import { useReceiptSummary } from './useReceiptSummary'
import { useStaffDiscounts } from './useStaffDiscounts'

/** Receipts and money of one party: what has to be chosen first, and what is sent then. */
export function usePayment(session: OrderSession) {
  const { host, open, order, write, make, change, act, tellOwner, isBusy, pickedBill } = session
  const choice = usePayChoice(session)
  // settle is held back from the returned object, so callers can take money only through closeBill
  // and closeAll, with their guards.
  const { settle, ...summary } = useReceiptSummary(session)
  const discounts = reactive(useStaffDiscounts(session))
  const onSite = reactive(useStaffOnSite())
  const { nameOf } = useBills(session)
  const checkoutOpen = ref(false)
  watch(checkoutOpen, () => (session.error.value = ''))

  void loadVenueChannels()

  // Undefined means not known yet, which is different from a known false: only undefined lets
  // loadPayConfig send the request again.
  const blikOffered = ref<boolean>()
  async function loadPayConfig() {
    if (blikOffered.value !== undefined) return
    // Until it is known, nobody is offered BLIK; the next opening asks again.
    const config = apiCall<{ blik: boolean }>('/sessions/pay-config', { silentBackground: true })
    blikOffered.value = await config.then(
      ({ blik }) => blik,
      () => undefined,
    )
  }
  watch(open, loadPayConfig, { immediate: true })

  const choices = computed(() => ({
    method: choice.method.value,
    // Goes through choiceOf, so a method recorded on the order counts when the waiter has chosen
    // none for that bill.
    methodOf: (billNo: number) => choice.choiceOf(billNo).method,
    prints: choice.prints.value,
  }))
  const obstacle = computed(() => closingObstacle(order.value, choices.value))
  const unpaid = computed(() => order.value.items.filter(isUnpaidLine))
  const hasOpenLine = computed(() => order.value.items.some(isOpenLine))

  /** The bill whose button was pressed last: a failure is shown there. */
  const pressedBill = ref<number>()

  /** Coupons and discounts are for the guest whom the waiter is serving just now. */
  function attend(billNo: number) {
    // The picked bill belongs to the session. useStaffDiscounts reads the same ref to address a
    // discount for a whole bill when the order is split.
    pickedBill.value = billNo
  }

  const pluOpen = ref(false)
  const pluLines = shallowRef<readonly PluSheetLine[]>([])

  function showPluSheet(billNo?: number) {
    // This is a snapshot: the sheet keeps the lines it was opened with, even if the order changes
    // while it is shown. Without a bill number it takes every unpaid line.
    pluLines.value = billNo === undefined ? unpaid.value : linesOfBill(order.value.items, billNo)
    pluOpen.value = true
  }

  /** A receipt for the party or one of its bills. It takes no money and closes nothing. */
  async function issueReceipt(billNo?: number) {
    if (onSite.blocked) return
    pressedBill.value = billNo
    const method = billNo === undefined ? choice.method.value : choices.value.methodOf(billNo)
    // Only a printing venue insists on a method. Elsewhere the request goes out with method
    // undefined.
    if (!method && choice.prints.value) {
      choice.undecidedFor.value = billNo ?? 'party'
      return
    }
    await change('issue', async () => {
      const path = `/sessions/${host.sessionId}/issue-receipt`
      const wanted = { body: { billNo, method }, aside: await whereabouts() }
      // The check differs by target: the party's receipt shows in receiptIssued, a single bill's
      // in issuedBills.
      await make(path, wanted, ({ issuedBills, receiptIssued }) =>
        billNo === undefined ? receiptIssued : issuedBills.includes(billNo),
      )
      if (!choice.prints.value) showPluSheet(billNo)
    })
  }

  function openCheckout() {
    const { method, tip, tableTip, choiceOf, chooseFor } = choice
    // Each opening starts the tip afresh from the guest's promise, dropping an amount picked
    // earlier. Cash starts at 0.
    tip.value = method.value === 'cash' ? 0 : tableTip.value
    if (method.value === 'cash' || method.value === 'card') {
      for (const { billNo, lines, receiptOut } of listedBills(order.value)) {
        // The party's method only fills gaps. With card for the party, bill 1 set to cash and bill
        // 2 undecided, bill 2 becomes card and bill 1 stays cash. Empty bills and those with a
        // receipt are left alone.
        const isOpen = lines.length > 0 && !receiptOut && !choiceOf(billNo).method
        if (isOpen) chooseFor(billNo, { method: method.value })
      }
    }
    checkoutOpen.value = true
  }

  /** One guest pays. */
  async function closeBill(billNo: number) {
    // settle runs under the same 'close' key, so a second press does nothing while a payment is
    // under way.
    if (onSite.blocked || isBusy('close')) return
    pressedBill.value = billNo
    attend(billNo)
    const { method, cash } = choice.choiceOf(billNo)
    const receiptOut = order.value.issuedBills.includes(billNo)
    // With its receipt already out, a bill may be closed without a method being known here.
    if (!method && !receiptOut && choice.prints.value) {
      choice.undecidedFor.value = billNo
      // Opening may fill this bill's method from the party's, and chooseFor then clears the mark
      // just set. Even so nothing is sent: the waiter has to press again.
      if (!checkoutOpen.value) openCheckout()
      return
    }
    // Null means no amount was entered. An entered 0 passes this check.
    if (method === 'mixed' && cash === null) return
    const bill = {
      name: nameOf(billNo),
      // A function and not a value, because settle calls it after reloading the order and the
      // answer must come from the new lines.
      isPaid: () => !linesOfBill(order.value.items, billNo).length,
    }
    await settle(async () => {
      const cashAmount = method === 'mixed' ? cash : undefined
      const path = `/sessions/${host.sessionId}/close-bill`
      const { receipt, sessionClosed } = await write<{
        receipt: ReceiptSummary
        sessionClosed: boolean
      }>(path, {
        method: 'PATCH',
        body: { billNo, method, cashAmount },
        aside: await whereabouts(),
      })
      // While other bills remain, the checkout stays open for the next guest. The returned
      // sessionClosed later makes dismiss close the whole dialog.
      if (sessionClosed) checkoutOpen.value = false
      return { receipts: [receipt], sessionClosed }
    }, bill)
  }

  /** Everybody pays, together or each their own bill. */
  async function closeAll() {
    if (onSite.blocked || isBusy('close') || obstacle.value) return
    pressedBill.value = undefined
    const method = commonMethod(order.value, choices.value)
    // In a mixed payment for the whole party this is the party's own cash amount, not the amounts
    // kept for single bills.
    const cash = choice.cash.value
    if (!method && choice.prints.value) {
      choice.undecidedFor.value = 'party'
      return
    }
    if (method === 'mixed' && cash === null) return
    await settle(
      async () => {
        const cashAmount = method === 'mixed' ? cash : undefined
        // The tip ref can still hold an amount when no tip is taken, for example on a split order,
        // so takesTip decides whether it is sent.
        const tipAmount = choice.takesTip.value ? choice.tip.value : undefined
        const path = `/sessions/${host.sessionId}/close`
        const { receipts = [] } = await write<{ receipts?: ReceiptSummary[] }>(path, {
          method: 'PATCH',
          body: { method, cashAmount, tipAmount },
          aside: await whereabouts(),
        })
        checkoutOpen.value = false
        return { receipts, sessionClosed: true }
      },
      { isPaid: () => !unpaid.value.length },
    )
  }

  /** Nothing is left to pay, so nothing is sent but the wish to close. */
  async function closeTable() {
    // No money is involved, so this goes through act without settle, and no receipt summary opens.
    // The dialog closes only if the request succeeded.
    const closed = await act('close', async () => {
      await write(`/sessions/${host.sessionId}/close`, { method: 'PATCH', body: {} })
      tellOwner()
    })
    if (closed) open.value = false
  }

  /** The bank says that a guest has paid. */
  async function blikPaid() {
    choice.blikBill.value = undefined
    tellOwner()
    await session.reload()
  }

  /** A colleague may take the last payment, or the bank confirm it late. */
  const isSettled = computed(() => nothingToPay(order.value))
  // Without this, checkoutOpen would stay true after the dialog closes or the last payment arrives
  // from elsewhere.
  watch([open, isSettled], () => {
    if (!open.value || isSettled.value) checkoutOpen.value = false
  })

  return {
    ...choice,
    ...summary,
    discounts,
    onSite,
    checkoutOpen,
    pressedBill,
    blikOffered,
    obstacle,
    hasOpenLine,
    /** Money is still to come. */
    isOwed: computed(() => order.value.orderTotal !== 0 && unpaid.value.length > 0),
    isSettled,
    couponBill: computed(() => (isSplit(order.value) ? pickedBill.value : undefined)),
    pluOpen,
    pluLines,
    showPluSheet,
    issueReceipt,
    attend,
    openCheckout,
    closeBill,
    closeAll,
    closeTable,
    blikPaid,
  }
}

export type Payment = ReturnType<typeof usePayment>

/** Some venues log where each receipt was issued. */
async function whereabouts() {
  // A falsy position is passed on as it is, so the request then carries no geo. The venue setting
  // is read at each call because the channels may load after setup.
  const geo = await receiptGeo(venueChannels.value.fiscalGeoLog)
  return geo && { geo }
}
