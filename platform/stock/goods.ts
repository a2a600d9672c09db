import type { OrderLineInput } from '../../src/ordering/records.ts'
import { findDish } from '../menu/menu.ts'
import { packagingOf } from '../menu/packaging.ts'
import type { MenuItem } from '../menu/records.ts'
import { ingredientStock, takeIngredient } from '../recipes/ingredients.ts'
import { portionOf } from '../recipes/recipes.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { settingsOf } from '../venue/settings.ts'
import { cardsOf, takeOut } from './cards.ts'

/** Something that dishes use up: an ingredient, a good sold as it was bought, or a pot cooked ahead. */
export type Good = `${'ingredient' | 'card' | 'pot'}/${string}`

/** How much of each, in its own unit; a pot in portions. */
export type Goods = Map<Good, number>

/** The portions left in the pots that were cooked ahead, by dish. */
export const potsOf = stateOf((_venue: Venue) => {
  return new Map([
    ['bigos-staropolski', 26],
    ['zupa-rybna', 0],
  ])
})

export type Ordered = Pick<OrderLineInput, 'menuItemId' | 'qty' | 'optionIds' | 'portionFactor'>

/** What one standard portion takes. Empty when nobody has said it: such a dish never runs out. */
export function portionGoods(venue: Venue, item: MenuItem): Goods {
  if (item.prepMode === 'batch') return new Map<Good, number>([[`pot/${item.id}`, 1]])
  if (item.productId) {
    const pieces = cardsOf(venue).get(item.productId)?.salePiecesPerUnit ?? 1
    return new Map<Good, number>([[`card/${item.productId}`, 1 / pieces]])
  }
  const lines = portionOf(venue, item.id)
  const goods: Goods = new Map()
  for (const { ingredientId, quantity } of lines) goods.set(`ingredient/${ingredientId}`, quantity)
  return goods
}

/** The dishes in an order with their portions; a set menu is served as those chosen in it. */
export function dishesIn(venue: Venue, lines: readonly Ordered[]) {
  return lines.flatMap(({ menuItemId, qty, optionIds = [], portionFactor = 1 }) => {
    const { category, item } = findDish(venue, menuItemId)
    const chosen = [...item.optionGroups, ...category.optionGroups]
      .flatMap(({ options }) => options)
      .filter(({ id }) => optionIds.includes(id))
    const courses = chosen.flatMap(({ menuItemRefId }) => menuItemRefId ?? [])
    return [
      { item, qty, portions: qty * portionFactor, chosen },
      ...courses.map((id) => ({ item: findDish(venue, id).item, qty, portions: qty, chosen: [] })),
    ]
  })
}

/** Everything that these lines take, with what was asked for on top and without what was left out. */
export function goodsIn(venue: Venue, lines: readonly Ordered[]): Goods {
  const goods: Goods = new Map()
  for (const { item, qty, portions, chosen } of dishesIn(venue, lines)) {
    const left = new Set(chosen.map(({ removesIngredientId: id }) => `ingredient/${id}`))
    const dish: Goods = new Map()
    for (const [good, amount] of portionGoods(venue, item)) {
      if (!left.has(good)) dish.set(good, amount * portions)
    }
    for (const { ingredientId, quantity } of chosen.flatMap(
      ({ ingredients = [] }) => ingredients,
    )) {
      const good: Good = `ingredient/${ingredientId}`
      dish.set(good, Math.max(0, (dish.get(good) ?? 0) + quantity * qty))
    }
    for (const [good, amount] of dish) goods.set(good, (goods.get(good) ?? 0) + amount)
  }
  return goods
}

/** What these dishes leave the house in, with the bag for all of them. */
export function packagingFor(venue: Venue, lines: readonly Ordered[]): Goods {
  const goods: Goods = new Map()
  const add = (productId: string, pieces: number) => {
    const good: Good = `card/${productId}`
    goods.set(good, (goods.get(good) ?? 0) + pieces)
  }
  for (const { menuItemId, qty } of lines) {
    for (const box of packagingOf(findDish(venue, menuItemId))) add(box.productId, box.qty * qty)
  }
  const { packagingBagProductId: bag, packagingBagQty } = settingsOf(venue)
  if (bag && lines.length) add(bag, packagingBagQty ?? 1)
  return goods
}

/** What is in the store and in the pots. */
export function goodsOnHand(venue: Venue): Goods {
  const goods: Goods = new Map()
  for (const [id, amount] of ingredientStock(venue)) goods.set(`ingredient/${id}`, amount)
  for (const { id, quantity } of cardsOf(venue).values()) goods.set(`card/${id}`, quantity)
  for (const [id, portions] of potsOf(venue)) goods.set(`pot/${id}`, portions)
  return goods
}

/** Takes goods out of store and pots. */
export function useUp(venue: Venue, goods: Goods, isSale = false) {
  for (const [good, amount] of goods) {
    const [kind, id = ''] = good.split('/')
    if (kind === 'ingredient') takeIngredient(venue, id, amount, isSale)
    if (kind === 'card') takeOut(venue, id, amount, isSale)
    if (kind === 'pot') {
      const pots = potsOf(venue)
      pots.set(id, Math.max(0, (pots.get(id) ?? 0) - amount))
    }
  }
}
