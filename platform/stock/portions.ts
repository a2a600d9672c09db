import type { MissingDish } from '../../src/ordering/records.ts'
import type { MenuItem } from '../menu/records.ts'
import type { Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'
import { settingsOf } from '../venue/settings.ts'
import {
  dishesIn,
  goodsIn,
  goodsOnHand,
  portionGoods,
  type Good,
  type Goods,
  type Ordered,
} from './goods.ts'

/** Crumbs of binary fractions must not cost anybody a portion. */
const crumb = 1e-6

/** How many portions there are goods for, and what runs out first. What the store doesn't keep limits nothing. */
export function portionsIn(goods: Goods, portion: Goods) {
  let portions: number | null = null
  let limit: Good | null = null
  for (const [good, amount] of portion) {
    const there = goods.get(good)
    if (amount <= 0 || there === undefined) continue
    const possible = Math.max(0, Math.floor(there / amount + crumb))
    if (portions !== null && portions <= possible) continue
    portions = possible
    limit = good
  }
  return { portions, limit }
}

/** What is free to sell: the orders under way still take their part. */
export function freeGoods(venue: Venue): Goods {
  const free = goodsOnHand(venue)
  const waiting = serviceOf(venue)
    .sessions.filter(({ status }) => status === 'seated')
    .flatMap(({ lines }) => lines.filter(({ status }) => underWay.includes(status)))
  takeFrom(free, goodsIn(venue, waiting))
  return free
}

function takeFrom(free: Goods, taken: Goods, times = 1) {
  for (const [good, amount] of taken) {
    const there = free.get(good)
    if (there !== undefined) free.set(good, there - amount * times)
  }
}

const underWay = ['new', 'preparing', 'ready']

/** A venue that keeps no stock sells whatever is on its card. */
function keepsStock(venue: Venue): boolean {
  return settingsOf(venue).stockTrackingEnabled !== false
}

/** Tells of each dish how many portions are free to sell; null when nothing limits it. */
export function portionCounter(venue: Venue): (item: MenuItem) => number | null {
  if (!keepsStock(venue)) return () => null
  const free = freeGoods(venue)
  return (item) => sellable(free, portionGoods(venue, item), item)
}

function sellable(free: Goods, portion: Goods, { reservedForBuffet = 0 }: MenuItem) {
  const { portions } = portionsIn(free, portion)
  return portions && Math.max(0, portions - reservedForBuffet)
}

/**
 * The dishes of which these lines need more than there is, each with what could be ordered of it
 * beside the lines before. Extras never keep a dish back.
 */
export function shortDishes(venue: Venue, lines: readonly Ordered[]): MissingDish[] {
  if (!keepsStock(venue)) return []
  const free = freeGoods(venue)
  const ordered = new Map<string, number>()
  const short = new Map<string, MissingDish>()
  for (const { item, portions } of dishesIn(venue, lines)) {
    const { id, name } = item
    const portion = portionGoods(venue, item)
    const left = sellable(free, portion, item)
    const before = ordered.get(id) ?? 0
    if (left !== null && left < portions && !short.has(id)) {
      short.set(id, { menuItemId: id, name, left: Math.floor(left + before) })
    }
    ordered.set(id, before + portions)
    takeFrom(free, portion, portions)
  }
  return [...short.values()]
}
