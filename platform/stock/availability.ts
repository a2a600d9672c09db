/*
 * Tells staff how many portions of each dish can still be made. Stock is compared with what one
 * portion needs, and the good that runs out first is named as the limit. A second, shorter form of
 * the reply gives only the free portions and what is kept for the buffet.
 */
import type { MenuAvailability } from '../../src/stock/availability/records.ts'
import { stationKind } from '../floor/stations.ts'
import { allItems } from '../menu/menu.ts'
import type { MenuItem } from '../menu/records.ts'
import { ingredientsOf } from '../recipes/ingredients.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { goodsOnHand, portionGoods, type Goods } from './goods.ts'
import { portionCounter, portionsIn } from './portions.ts'

/** What keeps a dish from being cooked more often, as the availability list explains it. */
export function limitOf(venue: Venue, item: MenuItem, goods: Goods): MenuAvailability['limiting'] {
  const portion = portionGoods(venue, item)
  const { limit } = portionsIn(goods, portion)
  if (!limit) return null
  // Keys of goods are a kind and an id joined by a slash; kind "pot" stands for portions already
  // cooked, so one portion takes 1.
  const [kind, id = ''] = limit.split('/')
  // Stock on the books can be below zero, which is told as 0.
  const available = Math.max(0, goods.get(limit) ?? 0)
  if (kind === 'pot') {
    const { name } = item
    return { ingredientId: id, name, unit: 'porcja', available, perPortion: 1 }
  }
  const ingredient = ingredientsOf(venue).get(id)
  if (!ingredient) return null
  const { name, unit } = ingredient
  return { ingredientId: id, name, unit, available, perPortion: portion.get(limit) ?? 0 }
}

/** Every dish that goods are known of. */
function availability(venue: Venue, prepKind: string | null): MenuAvailability[] {
  // Read once and shared by the whole list, so every dish is measured against the same stock.
  const goods = goodsOnHand(venue)
  const countFree = portionCounter(venue)
  return allItems(venue).flatMap((item) => {
    const portion = portionGoods(venue, item)
    // Dishes with no known goods are left out, as are those tied to a product.
    if (portion.size === 0 || item.productId) return []
    if (prepKind && stationKind(venue, item.prepStationId) !== prepKind) return []
    const { portions } = portionsIn(goods, portion)
    return {
      menuItemId: item.id,
      name: item.name,
      isAvailable: item.isAvailable,
      portions,
      sellable: countFree(item),
      ...(item.prepMode === 'batch' && { potPortions: portions ?? 0 }),
      limiting: limitOf(venue, item, goods),
    }
  })
}

export const availabilityEndpoints: Endpoint[] = [
  staff('GET', '/menu/availability', ({ venue, query }) => {
    // With net=1 every dish is listed, even one without known goods, and prepKind has no effect.
    if (query.get('net') !== '1') return availability(venue, query.get('prepKind'))
    const countFree = portionCounter(venue)
    return allItems(venue).map((item) => ({
      menuItemId: item.id,
      portions: countFree(item),
      reservedForBuffet: item.reservedForBuffet ?? 0,
    }))
  }),
]
