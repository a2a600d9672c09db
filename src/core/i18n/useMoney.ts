import { computed, inject, provide, toValue, type InjectionKey, type MaybeRefOrGetter } from 'vue'
import { venueChannels } from '../session/channels'
import { formatMoney, formatMoneyShort } from './numbers'

const currencyKey: InjectionKey<MaybeRefOrGetter<string | undefined>> = Symbol('currency')

/**
 * Amounts as people read them here: in the venue's currency, unless a frame above says otherwise.
 * `money(12.5)` is "12,50 zł"; `currency` stands beside a field.
 */
export function useMoney() {
  const framed = inject(currencyKey, undefined)
  const currency = computed(() => toValue(framed) || venueChannels.value.currencySymbol || 'zł')
  return {
    currency,
    money: (amount: number | null | undefined) => formatMoney(amount, currency.value),
    /** Without decimals where there are none. */
    moneyShort: (amount: number | null | undefined) => formatMoneyShort(amount, currency.value),
  }
}

/** For a frame whose amounts are in another currency: everything below it writes them so. */
export function provideCurrency(currency: MaybeRefOrGetter<string | undefined>) {
  provide(currencyKey, currency)
}
