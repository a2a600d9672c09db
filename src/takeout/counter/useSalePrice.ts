import { computed, shallowRef, type Ref } from 'vue'
import { roundMoney, sumMoney } from '@/core/money'
import { venueChannels } from '@/core/session/channels'
import { toOrderLines } from '@/ordering/draftLines'
import { useQuote } from '@/ordering/quote'
import { bagPackaging, bagSubtotal } from '@/ordering/quoteAmounts'
import type { BagLine, ServeMode } from './records'
import type { SaleDiscounts } from './useSaleDiscounts'

/** What the bag costs: as the server says, or as near as the till can tell without it. */
export function useSalePrice(
  bag: Ref<BagLine[]>,
  mode: Ref<ServeMode>,
  discounts: SaleDiscounts,
  /** The boxes and the bag are the venue's. */
  isPacked: () => boolean,
) {
  const terms = computed(() => ({ serveMode: mode.value, ...discounts.sent.value }))
  const { quote, error, busy, fresh, byUid, refresh } = useQuote(bag, () =>
    mode.value === 'aggregator' ? null : { url: '/counter/quote', body: terms.value },
  )

  const content = computed(() => JSON.stringify({ ...terms.value, lines: toOrderLines(bag.value) }))
  /** What the server asks for this very sale, said when it refused another price. */
  const refused = shallowRef<{ content: string; total: number }>()

  /** A line that is a gift needs no box that anybody pays for. */
  const charged = computed(() =>
    isPacked()
      ? bag.value.filter((line) => discounts.amountOf(line) < roundMoney(line.unitPrice * line.qty))
      : [],
  )
  const packaging = computed(() => quote.value?.packagingTotal ?? bagPackaging(charged.value))
  const bagFee = computed(
    () => quote.value?.bagFee ?? (charged.value.length ? venueChannels.value.packagingBagFee : 0),
  )
  const estimate = computed(() =>
    sumMoney([
      bagSubtotal(bag.value),
      ...bag.value.map((line) => -discounts.amountOf(line)),
      packaging.value,
      bagFee.value,
    ]),
  )

  return {
    quote,
    error,
    lineQuotes: byUid,
    packaging,
    bagFee,
    refresh,
    total: computed(() => {
      if (quote.value) return quote.value.total
      const { content: asked, total } = refused.value ?? {}
      return asked === content.value && total !== undefined ? total : estimate.value
    }),
    /** Nothing is sold at a price that is still being asked for. */
    isSettled: computed(
      () =>
        bag.value.length === 0 ||
        mode.value === 'aggregator' ||
        fresh.value ||
        (!quote.value && !busy.value),
    ),
    toKitchen: computed(() => (quote.value ? quote.value.toKitchen !== false : !busy.value)),
    refuse: (total: number) => (refused.value = { content: content.value, total }),
  }
}
