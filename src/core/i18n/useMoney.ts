import {
  computed,
  inject,
  provide,
  toValue,
  type ComputedRef,
  type InjectionKey,
  type MaybeRefOrGetter,
} from 'vue'
import { venueChannels } from '../session/channels'
import { formatMoney, formatMoneyShort } from './numbers'

type Write = (amount: number | null | undefined) => string

interface Money {
  currency: ComputedRef<string>
  money: Write
  /** Without decimals where there are none. */
  moneyShort: Write
}

const frameKey: InjectionKey<Money> = Symbol('money')

/**
 * Amounts as people read them here: in the venue's currency, unless a frame above says otherwise.
 * `money(12.5)` is "12,50 zł"; `currency` stands beside a field.
 */
export function useMoney(): Money {
  return inject(frameKey, undefined) ?? moneyIn(() => venueChannels.value.currencySymbol || 'zł')
}

/**
 * For a frame whose amounts may be in another currency: everything below it writes them so, and the
 * frame itself by what this returns. `write` is for one with a way of its own to write them.
 */
export function provideCurrency(
  symbol: MaybeRefOrGetter<string | undefined>,
  write?: Write,
): Money {
  const { currency } = useMoney()
  const framed = {
    ...moneyIn(() => toValue(symbol) || currency.value),
    ...(write && { money: write }),
  }
  provide(frameKey, framed)
  return framed
}

function moneyIn(symbol: () => string): Money {
  const currency = computed(symbol)
  return {
    currency,
    money: (amount) => formatMoney(amount, currency.value),
    moneyShort: (amount) => formatMoneyShort(amount, currency.value),
  }
}
