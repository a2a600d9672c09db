import type { SalesChannel } from '../../src/core/session/channels.ts'
import type { MenuBoard, MenuBoardItem, PortionSize } from '../../src/menu/records.ts'
import { alcoholChannelLocked, itemChannelOn } from '../../src/menu/salesChannels.ts'
import type { StationKind } from '../../src/station/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { allItems, menuOf, questionsOf } from './menu.ts'
import { promoOf } from './promotions.ts'
import type { MenuCategory, MenuItem } from './records.ts'

interface BoardFilter {
  channel?: SalesChannel
  /** Only what is made at stations of this kind. */
  prepKind?: StationKind
  /** Taken away in boxes. */
  packed?: boolean
}

export const portionSizes: PortionSize[] = [
  { name: '½', factor: 0.5, isDefault: false },
  { name: '1×', factor: 1, isDefault: true },
  { name: '1½', factor: 1.5, isDefault: false },
  { name: '2×', factor: 2, isDefault: false },
]

/** The menu as a channel sells it; the whole menu without a filter. */
export function menuBoard(venue: Venue, filter: BoardFilter = {}): MenuBoard {
  return menuOf(venue).map((category) => ({
    id: category.id,
    name: category.name,
    configurable: category.configurable,
    items: category.items
      .filter((item) => isOnBoard(venue, category, item, filter))
      .map((item) => boardItem(venue, category, item, filter.packed)),
  }))
}

function isOnBoard(
  venue: Venue,
  { channelsOff }: MenuCategory,
  { isAlcohol, channelOverrides, prepStationId }: MenuItem,
  { channel, packed, prepKind }: BoardFilter,
): boolean {
  if (packed && isAlcohol) return false
  if (channel && alcoholChannelLocked(isAlcohol, channel)) return false
  if (channel && !itemChannelOn(channelOverrides, channelsOff, channel)) return false
  return !prepKind || stationKind(venue, prepStationId) === prepKind
}

export function stationKind(venue: Venue, stationId: string | null): StationKind | undefined {
  return stationsOf(venue).find((station) => station.id === stationId)?.kind
}

function boardItem(
  venue: Venue,
  category: MenuCategory,
  item: MenuItem,
  packed = false,
): MenuBoardItem {
  const { id, name, shortName, price, description, allergens, tags, engClass } = item
  const { isAlcohol, isAvailable, portions, reservedForBuffet } = item
  return {
    id,
    name,
    shortName,
    price,
    description,
    allergens,
    tags,
    engClass,
    isAlcohol,
    isAvailable,
    portions,
    reservedForBuffet,
    hasPhoto: item.look !== '',
    promo: promoOf(venue, category, item),
    packagingPrice: packed ? category.packagingPrice : undefined,
    portionSizes: category.portionsEnabled ? portionSizes : undefined,
    optionGroups: questionsOf(category, item),
  }
}

export const boardEndpoints: Endpoint[] = [
  staff('GET', '/menu/board', ({ venue, query }) =>
    menuBoard(venue, {
      channel: (query.get('channel') ?? undefined) as SalesChannel | undefined,
      prepKind: (query.get('prepKind') ?? undefined) as StationKind | undefined,
      packed: query.get('packed') === '1',
    }),
  ),
  staff('GET', '/menu/availability', ({ venue }) =>
    allItems(venue).map(({ id, portions, reservedForBuffet = 0 }) => ({
      menuItemId: id,
      portions,
      reservedForBuffet,
    })),
  ),
  staff('GET', '/menu/frequent', ({ venue }) =>
    allItems(venue)
      .filter(({ sold }) => sold > 0)
      .sort((a, b) => b.sold - a.sold)
      .map(({ id }) => id),
  ),
]
