import { computed, ref, shallowRef, watch } from 'vue'
import { errorText } from '@/core/api/errorText'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { formatMoney } from '@/core/i18n/numbers'
import { sumMoney } from '@/core/money'
import { venueChannels } from '@/core/session/channels'
import { useStaffOnSite } from '@/device/useStaffOnSite'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import { toOrderLines } from '@/ordering/draftLines'
import { priceChangedTotal } from '@/ordering/quoteAmounts'
import type { PluSheetLine } from '@/payment/pluRows'
import type {
  BagLine,
  CounterSale,
  CounterSaleReply,
  ExternalOrderReply,
  LastSale,
  PaidMethod,
  ServeMode,
} from './records'
import { useExternalOrder } from './useExternalOrder'
import { usePagers } from './usePagers'
import { useSaleDiscounts } from './useSaleDiscounts'
import { useSalePrice } from './useSalePrice'

/** One guest after the other: a bag is filled, priced, paid, and gets a number. */
export function useTill(tellSold: () => void) {
  const labels = useLabels()
  const onSite = useStaffOnSite()
  const { write } = createRepeatableWrite()

  const bag = ref<BagLine[]>([])
  const mode = ref<ServeMode>('here')
  const external = useExternalOrder()
  const discounts = useSaleDiscounts(bag)
  const isPacked = () =>
    mode.value === 'togo' || (mode.value === 'aggregator' && external.side.value === 'ours')
  const price = useSalePrice(bag, mode, discounts, isPacked)
  const needsPager = computed(
    () => venueChannels.value.pagers && mode.value === 'here' && price.toKitchen.value,
  )
  const pagers = usePagers(() => needsPager.value)

  const error = ref('')
  const selling = ref(false)
  const last = shallowRef<LastSale>()
  const notes = shallowRef<string[]>([])
  const pluLines = shallowRef<readonly PluSheetLine[]>([])
  const pluOpen = ref(false)

  watch(mode, (next) => {
    if (next !== 'here') pagers.text.value = ''
    if (next !== 'aggregator') return
    discounts.clear()
    external.fillCity()
  })
  watch(
    () => bag.value.length,
    (length) => {
      if (length === 0) mode.value = 'here'
    },
  )

  const isStopped = computed(
    () => selling.value || onSite.blocked.value || dictationActive.value || !bag.value.length,
  )
  const canSell = computed(
    () => !isStopped.value && price.isSettled.value && !pagers.isMissing.value,
  )
  const canAccept = computed(() => !isStopped.value && external.isComplete.value)

  async function act(work: () => Promise<void>) {
    selling.value = true
    error.value = ''
    try {
      await work()
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      selling.value = false
    }
  }

  function finish(sale: LastSale, remarks: string[]) {
    last.value = sale
    notes.value = remarks
    bag.value = []
    mode.value = 'here'
    pagers.text.value = ''
    pagers.unsettled.value = undefined
    discounts.clear()
    tellSold()
  }

  /** Without a method the guest pays when the order is handed out. */
  async function sell(paidMethod?: PaidMethod) {
    if (!canSell.value || mode.value === 'aggregator') return
    const pagerNo = needsPager.value ? pagers.chosen.value : undefined
    const body: CounterSale = {
      serveMode: mode.value,
      lines: toOrderLines(bag.value),
      ...(paidMethod && { paidMethod }),
      ...discounts.sent.value,
      ...(pagerNo && { pagerNo }),
      expectedTotal: price.total.value,
    }
    const sold = bag.value.map(({ menuItemId, name, qty, unitPrice }) => {
      return { menuItemId, name, qty, unitPrice }
    })
    await act(async () => {
      let reply: CounterSaleReply
      try {
        reply = await write<CounterSaleReply>('/counter/sale', { body })
      } catch (failure) {
        if (outcomeUnknown(failure)) pagers.unsettled.value = pagerNo
        const total = priceChangedTotal(failure)
        if (total === null) throw failure
        await showNewPrice(total)
        return
      }
      const { sessionId, number, orderTotal, couponApplied, staffDiscountSkipped, lines } = reply
      if (pagerNo) pagers.handOut(pagerNo)
      finish({ sessionId, number, pager: !!pagerNo, total: orderTotal, method: paidMethod }, [
        ...(body.couponCode && couponApplied === false ? [labels.COUPON_NOT_APPLIED] : []),
        ...(staffDiscountSkipped ? [labels.STAFFDISC_SKIPPED] : []),
      ])
      if (venueChannels.value.fiscalMode === 'plu' && paidMethod) {
        pluLines.value = lines?.length ? lines : sold
        pluOpen.value = true
      }
    })
  }

  /** Nothing was sold: whoever stands at the till says yes or no to the new price. */
  async function showNewPrice(total: number) {
    const amount = formatMoney(total, venueChannels.value.currencySymbol)
    error.value = fillText(labels.COUNTER_PRICE_CHANGED, { '{total}': amount })
    price.refuse(total)
    await price.refresh()
  }

  async function acceptExternal() {
    if (!canAccept.value || mode.value !== 'aggregator') return
    const body = { ...external.sent.value, lines: toOrderLines(bag.value) }
    const estimate = price.total.value
    await act(async () => {
      const reply = await write<ExternalOrderReply>('/takeout/external', { body })
      const { sessionId, pickupCode, orderTotal, deliveryFee = 0, bagFee = 0 } = reply
      const total =
        orderTotal === undefined ? estimate : sumMoney([orderTotal, deliveryFee, bagFee])
      const { provider } = body
      finish({ sessionId, number: pickupCode, pager: false, total, provider }, [])
      notes.value = external.warningsOf(reply)
      external.clear()
    })
  }

  function closeLast() {
    last.value = undefined
    notes.value = []
    error.value = ''
  }

  function setQty(line: BagLine, qty: number) {
    if (qty > 0) line.qty = qty
    else {
      bag.value.splice(bag.value.indexOf(line), 1)
      discounts.setOfLine(line.uid, undefined)
    }
  }

  return {
    bag,
    mode,
    external,
    discounts,
    price,
    pagers,
    needsPager,
    onSite,
    error,
    selling,
    last,
    notes,
    pluLines,
    pluOpen,
    canSell,
    canAccept,
    sell,
    acceptExternal,
    closeLast,
    setQty,
  }
}

export type Till = ReturnType<typeof useTill>
