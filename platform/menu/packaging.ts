import { sumMoney } from '../../src/core/money.ts'
import type { PackagingLink } from '../../src/menu/editorRecords.ts'
import type { Venue } from '../server/world.ts'
import { guestPrice } from '../stock/cards.ts'
import { settingsOf } from '../venue/settings.ts'
import type { Dish } from './menu.ts'

/** What a dish is packed in: its own list goes before its category's. */
export function packagingOf({ category, item }: Dish): PackagingLink[] {
  return item.packaging ?? category.packaging
}

/** What guests pay for the box of one dish. */
export function packagingPrice(venue: Venue, dish: Dish): number {
  if (!settingsOf(venue).packagingCharge) return 0
  return sumMoney(packagingOf(dish).map(({ productId, qty }) => guestPrice(venue, productId) * qty))
}
