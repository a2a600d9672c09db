import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { findDish } from '../menu/menu.ts'
import type { MenuItem } from '../menu/records.ts'
import { linesCost } from '../recipes/cost.ts'
import { portionOf } from '../recipes/recipes.ts'
import type { Venue } from '../server/world.ts'
import { cardsOf } from '../stock/cards.ts'
import { settingsOf } from '../venue/settings.ts'
import { vatStatusOf } from './basis.ts'
import type { Visit } from './book/records.ts'

/** Of the price, where nobody has written down what a dish takes. */
const usualShare = 0.3
/** Percent that sellers of food and of alcohol add. */
const purchaseVat = { food: 5, alcohol: 23 }

/** Net, as the goods stand in the store's books. */
function netCost(venue: Venue, { id, price, productId }: MenuItem): number {
  const { unitPrice, salePiecesPerUnit } = cardsOf(venue).get(productId ?? '') ?? {}
  if (unitPrice) return unitPrice / (salePiecesPerUnit || 1)
  return linesCost(venue, portionOf(venue, id)) || price * usualShare
}

/** What one portion of a dish costs in goods: with its tax, unless the venue gets that back. */
export function portionCosts(venue: Venue): (menuItemId: string) => number {
  const isTaxBack = vatStatusOf(venue) === 'active'
  const known = new Map<string, number>()
  return (id) => {
    const before = known.get(id)
    if (before !== undefined) return before
    const { item } = findDish(venue, id)
    const tax = isTaxBack ? 0 : purchaseVat[item.isAlcohol ? 'alcohol' : 'food']
    const cost = roundMoney(netCost(venue, item) * (1 + tax / 100))
    known.set(id, cost)
    return cost
  }
}

/** What the goods in these sales cost. Nobody knows while the venue doesn't track its stock: 0. */
export function cogsOf(venue: Venue, visits: readonly Pick<Visit, 'lines'>[]): number {
  if (settingsOf(venue).stockTrackingEnabled === false) return 0
  const costOf = portionCosts(venue)
  const sold = visits.flatMap(({ lines }) => lines).filter(({ cancelled }) => !cancelled)
  return sumMoney(
    sold.map(({ menuItemId, qty, portionFactor = 1 }) => costOf(menuItemId) * qty * portionFactor),
  )
}
