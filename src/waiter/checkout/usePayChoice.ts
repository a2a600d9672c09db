import { computed, reactive, ref, watch } from 'vue'
import { outcomeUnknown } from '@/core/api/errors'
import { sumMoney } from '@/core/money'
import { venueChannels } from '@/core/session/channels'
import { isSplit, orderServiceCharge } from '../bills/sessionBills'
import type { OrderSession } from '../order/useOrderSession'
import { isCashKind, payMethodOf, type PayMethod } from './methods'

/** How one bill is paid, as far as the waiter has said. */
interface BillChoice {
  method?: PayMethod
  /** The cash in a mixed payment. */
  cash: number | null
}

const undecided: BillChoice = { cash: null }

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

  // The guest may say in the application, too, how they pay; the tip they promised comes along.
  watch(
    method,
    (next, before) => {
      if (next === 'cash') tip.value = 0
      else if (!before || before === 'cash') tip.value = tableTip.value
    },
    { flush: 'sync' },
  )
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
    const { sessionId } = host
    const path = `/sessions/${sessionId}/payment-method`
    const saved = await act(`pay by ${next}`, async () => {
      try {
        await write(path, { method: 'PATCH', body: { method: next } })
      } catch (error) {
        // Receipt and payment say it once more, so nothing hangs on this answer.
        if (!outcomeUnknown(error)) throw error
      }
    })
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
  }

  /** Opens or closes the pad for the guest's BLIK code. */
  function toggleBlik(billNo: number) {
    blikBill.value = blikBill.value === billNo ? undefined : billNo
  }

  const tipChoices = computed(() => {
    const amounts = [0, ...order.value.tipQuickAmounts, tableTip.value]
    return [...new Set(amounts)].sort((a, b) => a - b)
  })

  /**
   * Tips are for those who pay together and don't leave coins on the table, where the service costs
   * nothing.
   */
  const takesTip = computed(() => {
    const { serviceChargePct, tipQuickAmounts } = order.value
    const tipsAreUsual = serviceChargePct === 0 && tipQuickAmounts.length > 0
    return tipsAreUsual && !isSplit(order.value) && !!method.value && method.value !== 'cash'
  })

  /** What the party pays beyond its dishes. Without a word, its tip is what the guest promised. */
  const extra = computed(() => {
    if (order.value.serviceChargePct > 0) return orderServiceCharge(order.value)
    return takesTip.value ? tip.value : tableTip.value
  })

  return {
    method,
    tip,
    cash,
    blikBill,
    undecidedFor,
    prints,
    receiptPrinted,
    tableTip,
    tipChoices,
    takesTip,
    extra,
    /** Everything that the guests hand over. */
    total: computed(() => sumMoney([due.value, extra.value])),
    choose,
    isLocked,
    choiceOf,
    chooseFor,
    toggleBlik,
  }
}
