import { sumMoney } from '../../src/core/money.ts'
import type { OrderLineInput, Quote } from '../../src/ordering/records.ts'
import type { Sale } from '../menu/prices/promotions.ts'
import { priceLines, quoteOf, type DiscountRule, type PricedOrder } from '../menu/prices/quote.ts'
import { stateOf, type Venue } from '../server/world.ts'
import type { TableSession } from './records.ts'

/** What a waiter's screen last said about each order that isn't sent yet. */
const promisesOf = stateOf((_session: TableSession) => new Map<string, PricedOrder>())

export function promisePrice(
  venue: Venue,
  session: TableSession,
  inputs: readonly OrderLineInput[],
): Quote {
  const priced = priceLines(venue, inputs, [], saleOf(session))
  promisesOf(session).set(contentOf(inputs), priced)
  return quoteOf(venue, priced)
}

/**
 * What an order costs that is sent now. Guests who were told a price don't pay more because the
 * offer ended between the question and the order.
 */
export function priceOrder(
  venue: Venue,
  session: TableSession,
  inputs: readonly OrderLineInput[],
  further: readonly DiscountRule[],
): PricedOrder {
  const priced = priceLines(venue, inputs, further, saleOf(session))
  const promised = promisesOf(session).get(contentOf(inputs))
  promisesOf(session).clear()
  return promised && totalOf(promised) < totalOf(priced) ? promised : priced
}

function totalOf({ lines }: PricedOrder): number {
  return sumMoney(lines.map(({ due }) => due))
}

/** What the price depends on. */
function contentOf(inputs: readonly OrderLineInput[]): string {
  return JSON.stringify(
    inputs.map(({ menuItemId, qty, optionIds = [], portionFactor = 1 }) => {
      return [menuItemId, qty, optionIds, portionFactor]
    }),
  )
}

function saleOf({ takeout }: TableSession): Sale {
  if (!takeout) return { channel: 'dine_in', atTable: true }
  if (takeout.channel === 'delivery') return { channel: 'delivery' }
  return { channel: takeout.serveMode === 'here' ? 'dine_in' : 'takeout' }
}
