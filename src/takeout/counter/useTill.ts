import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import { useMoney } from '@/core/i18n/useMoney'
import { sumMoney } from '@/core/money'
import { venueChannels } from '@/core/session/channels'
import { useStaffOnSite } from '@/device/useStaffOnSite'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import { toOrderLines } from '@/ordering/draftLines'
import { orderErrorText } from '@/ordering/missingDishes'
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

/** What the till's buttons do: a sale paid at once, one that is paid later, an order of a platform. */
type Sale = PaidMethod | 'unpaid' | 'external'

/** One guest after the other: a bag is filled, priced, paid, and gets a number. */
export function useTill(tellSold: () => void) {
  const labels = useLabels()
  const { money } = useMoney()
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

  const { running: selling, error, unanswered, run } = useTask(orderErrorText)
  /** Why the menu couldn't be shown, or what it took out of the bag. */
  const menuError = ref('')
  /** The sale that was tried last, as it was sent. */
  const attempt = shallowRef<{ sale: Sale; send: () => Promise<void> }>()
  /**
   * Nobody knows whether this sale is booked. Until that is known nothing else is sold: it would be
   * sold twice, with two receipts.
   */
  const unsettled = computed(() => (unanswered.value ? attempt.value?.sale : undefined))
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

  function isReady(sale: Sale): boolean {
    if (unsettled.value) return unsettled.value === sale
    if (sale === 'external') return external.isComplete.value
    return price.isSettled.value && !pagers.isMissing.value
  }
  const canSell = (sale: Sale) =>
    !selling.value &&
    !onSite.blocked.value &&
    !dictationActive.value &&
    bag.value.length > 0 &&
    isReady(sale)

  /** What the buttons wait for. */
  const obstacle = computed(() => {
    if (onSite.blocked.value) return onSite.hint.value
    if (unsettled.value && !selling.value) return labels.COUNTER_SALE_UNANSWERED
    // Who brings it is asked first, where the answer is given.
    if (mode.value === 'aggregator') return external.side.value ? external.missing.value : ''
    const isAsked = pagers.isMissing.value && venueChannels.value.pagerInput !== 'number'
    // Another till may have handed out the one that was chosen here.
    return isAsked ? pagers.error.value || labels.COUNTER_PAGER_PICK : ''
  })

  /** Pressed again after a lost answer, it is the same sale, whatever became of the menu since. */
  async function trySale(sale: Sale, prepare: () => () => Promise<void>) {
    if (!canSell(sale)) return
    if (!unanswered.value) attempt.value = { sale, send: prepare() }
    if (attempt.value) await run(attempt.value.send)
  }

  function finish(sale: LastSale, remarks: string[]) {
    last.value = sale
    notes.value = remarks
    menuError.value = ''
    bag.value = []
    mode.value = 'here'
    pagers.text.value = ''
    discounts.clear()
    tellSold()
  }

  const sell = (sale: PaidMethod | 'unpaid') => trySale(sale, () => saleOfBag(sale))

  function saleOfBag(sale: PaidMethod | 'unpaid') {
    const paidMethod = sale === 'unpaid' ? undefined : sale
    const pagerNo = needsPager.value ? pagers.chosen.value : undefined
    const body: CounterSale = {
      serveMode: mode.value === 'togo' ? 'togo' : 'here',
      lines: toOrderLines(bag.value),
      ...(paidMethod && { paidMethod }),
      ...discounts.sent.value,
      ...(pagerNo && { pagerNo }),
      expectedTotal: price.total.value,
    }
    const sold = bag.value.map(({ menuItemId, name, qty, unitPrice }) => {
      return { menuItemId, name, qty, unitPrice }
    })
    return async () => {
      let reply: CounterSaleReply
      try {
        reply = await write<CounterSaleReply>('/counter/sale', { body })
      } catch (failure) {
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
    }
  }

  /** Nothing was sold: whoever stands at the till says yes or no to the new price. */
  async function showNewPrice(total: number) {
    error.value = fillText(labels.COUNTER_PRICE_CHANGED, { '{total}': money(total) })
    price.refuse(total)
    await price.refresh()
  }

  const acceptExternal = () => trySale('external', orderOfPlatform)

  function orderOfPlatform() {
    const body = { ...external.sent.value, lines: toOrderLines(bag.value) }
    const estimate = price.total.value
    return async () => {
      const reply = await write<ExternalOrderReply>('/takeout/external', { body })
      const { sessionId, pickupCode, orderTotal, deliveryFee = 0, bagFee = 0 } = reply
      const total =
        orderTotal === undefined ? estimate : sumMoney([orderTotal, deliveryFee, bagFee])
      const { provider } = body
      const warnings = external.warningsOf(reply)
      finish({ sessionId, number: pickupCode, pager: false, total, provider }, warnings)
      external.clear()
    }
  }

  function closeLast() {
    last.value = undefined
    notes.value = []
    error.value = menuError.value = ''
  }

  function setQty(line: BagLine, qty: number) {
    if (qty > 0) line.qty = qty
    else {
      bag.value.splice(bag.value.indexOf(line), 1)
      discounts.setOfLine(line.uid, undefined)
    }
  }

  return reactive({
    bag,
    mode,
    external,
    discounts,
    price,
    pagers,
    needsPager,
    onSite,
    error,
    menuError,
    selling,
    unsettled,
    obstacle,
    last,
    notes,
    pluLines,
    pluOpen,
    canSell,
    sell,
    acceptExternal,
    closeLast,
    setQty,
  })
}

export type Till = ReturnType<typeof useTill>
