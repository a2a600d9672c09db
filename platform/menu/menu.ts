import type { OptionGroup } from '../../src/menu/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import type { MenuCategory, MenuItem } from './records.ts'
import { seedMenu } from './seed/menu.ts'

/** The venue's menu, in the order of the card. */
export const menuOf = stateOf((_venue: Venue) => seedMenu())

export function allItems(venue: Venue): MenuItem[] {
  return menuOf(venue).flatMap((category) => category.items)
}

/** A dish with the category it stands in. */
export function findDish(venue: Venue, id: string | undefined) {
  for (const category of menuOf(venue)) {
    const item = category.items.find((one) => one.id === id)
    if (item) return { category, item }
  }
  throw new Refusal(404, 'ITEM_NOT_FOUND')
}

/** Everything that is asked when the dish is ordered. */
export function questionsOf(category: MenuCategory, item: MenuItem): OptionGroup[] {
  return [...item.optionGroups, ...category.optionGroups]
}
