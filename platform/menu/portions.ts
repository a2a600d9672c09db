import type { OrderLineInput } from '../../src/ordering/records.ts'
import type { Venue } from '../server/world.ts'
import { findDish } from './menu.ts'
import type { MenuItem } from './records.ts'

type Ordered = Pick<OrderLineInput, 'menuItemId' | 'qty' | 'optionIds'>

/** The dishes of which these lines need more portions than are left. */
export function shortDishes(venue: Venue, lines: readonly Ordered[]): MenuItem[] {
  return [...portionsIn(venue, lines)]
    .filter(([{ portions }, qty]) => portions !== null && portions < qty)
    .map(([item]) => item)
}

/**
 * Books what was ordered off the portions left. Answers whether any dish became scarcer, which is
 * when the venue's screens want to hear `stock.changed`.
 */
export function takePortions(venue: Venue, lines: readonly Ordered[]): boolean {
  return book(venue, lines, -1)
}

/** Puts the portions of cancelled lines back on sale. */
export function returnPortions(venue: Venue, lines: readonly Ordered[]): boolean {
  return book(venue, lines, 1)
}

function book(venue: Venue, lines: readonly Ordered[], direction: 1 | -1): boolean {
  let limited = false
  for (const [item, qty] of portionsIn(venue, lines)) {
    item.sold = Math.max(0, item.sold - qty * direction)
    if (item.portions === null) continue
    item.portions = Math.max(0, item.portions + qty * direction)
    limited = true
  }
  return limited
}

/** Each dish with its portions; a set menu takes those of the dishes chosen in it too. */
function portionsIn(venue: Venue, lines: readonly Ordered[]): Map<MenuItem, number> {
  const portions = new Map<MenuItem, number>()
  for (const { menuItemId, qty, optionIds = [] } of lines) {
    const { item } = findDish(venue, menuItemId)
    const courses = item.optionGroups
      .flatMap(({ options }) => options)
      .filter((option) => option.menuItemRefId && optionIds.includes(option.id))
      .map((option) => findDish(venue, option.menuItemRefId).item)
    for (const dish of [item, ...courses]) portions.set(dish, (portions.get(dish) ?? 0) + qty)
  }
  return portions
}
