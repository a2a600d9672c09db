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

/** How many portions there are goods for, and what runs out first. */
export function portionsIn(goods: Goods, portion: Goods) {
  let portions: number | null = null
  let limit: Good | null = null
  for (const [good, amount] of portion) {
    if (amount <= 0) continue
    const possible = Math.max(0, Math.floor((goods.get(good) ?? 0) / amount + crumb))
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
  for (const [good, amount] of goodsIn(venue, waiting)) {
    free.set(good, (free.get(good) ?? 0) - amount)
  }
  return free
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

/** The dishes of which these lines need more than there is. Extras never keep a dish back. */
export function shortDishes(venue: Venue, lines: readonly Ordered[]): MenuItem[] {
  if (!keepsStock(venue)) return []
  const free = freeGoods(venue)
  const short = dishesIn(venue, lines).filter(({ item, portions }) => {
    const portion = portionGoods(venue, item)
    const left = sellable(free, portion, item)
    for (const [good, amount] of portion) free.set(good, (free.get(good) ?? 0) - amount * portions)
    return left !== null && left < portions
  })
  return [...new Set(short.map(({ item }) => item))]
}
