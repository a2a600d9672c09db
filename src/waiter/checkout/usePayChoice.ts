import { computed, reactive, ref, watch } from 'vue'
import { sumMoney } from '@/core/money'
import { venueChannels } from '@/core/session/channels'
import {
  isSplit,
  listedBills,
  orderServiceCharge,
  serviceCharge,
  type SessionBill,
} from '../bills/sessionBills'
import type { OrderSession } from '../order/useOrderSession'
import { isCashKind, payMethodOf, type PayMethod } from './methods'

/** How one bill is paid, as far as the waiter has said. */
interface BillChoice {
  method?: PayMethod
  tip: number
  /** The cash in a mixed payment. */
  cash: number | null
}

const undecided: BillChoice = { tip: 0, cash: null }

/** How the party pays: all together, or each bill for itself. */
export function usePayChoice({ host, order, due, act, write }: OrderSession) {
  const method = ref<PayMethod>()
  const tip = ref(0)
  const cash = ref<number | null>(null)
  /** By bill number. */
  const choices = reactive(new Map<number, BillChoice>())
  /** The bill that is being paid by BLIK. */
  const blikBill = ref<number>()

  /** A receipt was asked for before anybody said how it is paid: for the party, or for a bill. */
  const undecidedFor = ref<'party' | number>()

  const tableTip = computed(() => host.table?.tipAmount ?? 0)
  const prints = computed(() => venueChannels.value.fiscalMode === 'printer')
  const receiptPrinted = computed(() => prints.value && order.value.receiptIssued)

  watch(
    () => [host.sessionId, host.table?.paymentMethod] as const,
    ([sessionId, chosen], before) => {
      if (sessionId !== before?.[0]) {
        method.value = undefined
        tip.value = 0
        cash.value = null
        choices.clear()
        blikBill.value = undefined
        undecidedFor.value = undefined
      }
      method.value = payMethodOf(chosen) ?? method.value
    },
    { immediate: true },
  )

  async function choose(next: PayMethod | undefined) {
    const before = method.value
    if (!next || next === before) return
    method.value = next
    undecidedFor.value = undefined
    if (next === 'cash') tip.value = 0
    else if (!before || before === 'cash') tip.value = tableTip.value
    const { sessionId } = host
    const path = `/sessions/${sessionId}/payment-method`
    const saved = await act(`pay by ${next}`, () =>
      write(path, { method: 'PATCH', body: { method: next } }),
    )
    const isShown = sessionId === host.sessionId
    if (!saved && isShown && method.value === next) method.value = before
  }

  /** Once the receipt is out, the party pays in the way that stands on it. */
  function isLocked(other: PayMethod): boolean {
    const onReceipt = host.table?.paymentMethod ?? method.value
    if (!receiptPrinted.value || !onReceipt || other === 'mixed') return false
    return isCashKind(other) !== isCashKind(onReceipt)
  }

  function choiceOf(billNo: number): BillChoice {
    const choice = choices.get(billNo) ?? undecided
    return { ...choice, method: choice.method ?? payMethodOf(order.value.billMethods[billNo]) }
  }

  function chooseFor(billNo: number, change: Partial<BillChoice>) {
    choices.set(billNo, { ...choiceOf(billNo), ...change })
    if (change.method && undecidedFor.value === billNo) undecidedFor.value = undefined
    if (change.method) proposeTip(billNo, change.method)
  }

  /** What a guest promised goes with the first bill that isn't paid in cash. */
  function proposeTip(billNo: number, by: PayMethod) {
    const others = [...choices].some(([other, choice]) => other !== billNo && choice.tip > 0)
    const proposed = by === 'cash' || others ? 0 : tableTip.value
    choices.set(billNo, { ...choiceOf(billNo), tip: proposed })
  }

  /** Opens or closes the pad for the guest's BLIK code. */
  function toggleBlik(billNo: number) {
    blikBill.value = blikBill.value === billNo ? undefined : billNo
    if (blikBill.value) proposeTip(billNo, 'blik')
  }

  /** Tips are for those who don't leave coins on the table, where the service costs nothing. */
  function takesTip(by: PayMethod | undefined): boolean {
    const { serviceChargePct, tipQuickAmounts } = order.value
    return serviceChargePct === 0 && tipQuickAmounts.length > 0 && !!by && by !== 'cash'
  }

  function billTakesTip(billNo: number): boolean {
    return takesTip(blikBill.value === billNo ? 'blik' : choiceOf(billNo).method)
  }

  const tipChoices = computed(() => {
    const amounts = [0, ...order.value.tipQuickAmounts, tableTip.value]
    return [...new Set(amounts)].sort((a, b) => a - b)
  })

  /** What a bill costs beyond its dishes: the service, or a tip. */
  function billExtra({ billNo, total }: SessionBill): number {
    const { serviceChargePct } = order.value
    if (serviceChargePct > 0) return serviceCharge(total, serviceChargePct)
    return billTakesTip(billNo) ? choiceOf(billNo).tip : 0
  }

  const partyTakesTip = computed(() => !isSplit(order.value) && takesTip(method.value))

  /** What the party pays beyond its dishes. Split, it is what the bills together say. */
  const extra = computed(() => {
    if (order.value.serviceChargePct > 0) return orderServiceCharge(order.value)
    if (isSplit(order.value)) return sumMoney(listedBills(order.value).map(billExtra))
    return partyTakesTip.value ? tip.value : tableTip.value
  })

  /** What is said to be a tip; without a word, it is what the guest promised. */
  const tipToPay = computed(() => {
    if (isSplit(order.value)) return order.value.serviceChargePct === 0 ? extra.value : undefined
    return partyTakesTip.value ? tip.value : undefined
  })

  return {
    method,
    tip,
    tipToPay,
    cash,
    blikBill,
    undecidedFor,
    prints,
    receiptPrinted,
    tableTip,
    tipChoices,
    partyTakesTip,
    extra,
    /** Everything that the guests hand over. */
    total: computed(() => sumMoney([due.value, extra.value])),
    choose,
    isLocked,
    choiceOf,
    chooseFor,
    toggleBlik,
    billTakesTip,
    billExtra,
  }
}

export type PayChoice = ReturnType<typeof usePayChoice>
