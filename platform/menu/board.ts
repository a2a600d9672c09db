/*
 * Builds the menu as one sales channel shows it. Each category's dishes first pass isOnBoard, and
 * boardItem then gives those left the fields that don't depend on the filter, while menuBoard adds
 * portions, sizes and the packaging price. The board is put together anew on each call.
 */
import type { SalesChannel } from '../../src/core/session/channels.ts'
import type { MenuBoard, MenuBoardItem } from '../../src/menu/records.ts'
import { alcoholChannelLocked, itemChannelOn } from '../../src/menu/salesChannels.ts'
import type { StationKind } from '../../src/station/records.ts'
import { stationKind } from '../floor/stations.ts'
import { recipeAllergens } from '../recipes/allergens.ts'
import { dishRecipesOf } from '../recipes/recipes.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { currentClasses } from '../stats/menuClasses.ts'
import { portionCounter } from '../stock/portions.ts'
import { portionSizesOf } from '../venue/settings.ts'
import { menuOf, type Dish } from './menu.ts'
import { hasPhoto } from './photos.ts'
import { packagingPrice } from './packaging.ts'
import { promoOf } from './prices/promotions.ts'
import { questionsOf } from './questions.ts'

interface BoardFilter {
  channel?: SalesChannel
  /** Only what is made at stations of this kind. */
  prepKind?: StationKind
  /** Taken away in boxes. */
  packed?: boolean
}

/** The menu as a channel sells it; the whole menu without a filter. */
export function menuBoard(venue: Venue, filter: BoardFilter = {}): MenuBoard {
  // These three are prepared once, before the walk, and shared by all dishes of the board.
  const countPortions = portionCounter(venue)
  const sizes = portionSizesOf(venue)
  const classes = currentClasses(venue)
  // A category stays on the board even when the filter leaves it without dishes. The packaging
  // price is given only on a packed board, and a price of 0 is left out as well.
  return menuOf(venue).map((category) => ({
    id: category.id,
    name: category.name,
    configurable: category.configurable,
    items: category.items
      .filter((item) => isOnBoard(venue, { category, item }, filter))
      .map((item) => ({
        ...boardItem(venue, { category, item }),
        engClass: classes.get(item.id),
        portions: countPortions(item),
        packagingPrice: (filter.packed && packagingPrice(venue, { category, item })) || undefined,
        portionSizes: category.portionsEnabled && !item.portionsDisabled ? sizes : undefined,
      })),
  }))
}

function isOnBoard(
  venue: Venue,
  { category, item }: Dish,
  { channel, packed, prepKind }: BoardFilter,
): boolean {
  const { isAlcohol, channelOverrides, prepStationId } = item
  // This holds without a channel too: a beer sold at the counter disappears once the order is
  // packed.
  if (packed && isAlcohol) return false
  // Asked before the dish's own channel answers, so an override can't open a channel that is
  // locked for alcohol.
  if (channel && alcoholChannelLocked(isAlcohol, channel)) return false
  if (channel && !itemChannelOn(channelOverrides, category.channelsOff, channel)) return false
  return !prepKind || stationKind(venue, prepStationId) === prepKind
}

function boardItem(venue: Venue, dish: Dish): Omit<MenuBoardItem, 'portions' | 'engClass'> {
  const { item } = dish
  const { id, name, price, isAlcohol, isAvailable, reservedForBuffet } = item
  // A dish without a recipe counts as yielding 1, and only yields above 1 are sent: 6 stays 6,
  // while 1 becomes undefined.
  const recipeYield = dishRecipesOf(venue).get(id)?.recipeYield ?? 1
  // Empty fields go out as undefined instead of null. An allergen named both on the dish and in
  // its recipe is listed once.
  return {
    id,
    name,
    shortName: item.shortName ?? undefined,
    price,
    description: item.description ?? undefined,
    allergens: [...new Set([...(item.allergens ?? []), ...recipeAllergens(venue, id)])],
    tags: item.tags ?? [],
    isAlcohol,
    isAvailable,
    reservedForBuffet,
    hasPhoto: hasPhoto(item),
    promo: promoOf(venue, dish),
    recipeYield: recipeYield > 1 ? recipeYield : undefined,
    optionGroups: questionsOf(venue, dish),
  }
}

/**
 * A missing parameter must become undefined, which the filter takes as no restriction. Only
 * packed=1 asks for a packed board; packed=true doesn't.
 */
export const boardEndpoints: Endpoint[] = [
  staff('GET', '/menu/board', ({ venue, query }) =>
    menuBoard(venue, {
      channel: (query.get('channel') ?? undefined) as SalesChannel | undefined,
      prepKind: (query.get('prepKind') ?? undefined) as StationKind | undefined,
      packed: query.get('packed') === '1',
    }),
  ),
]
