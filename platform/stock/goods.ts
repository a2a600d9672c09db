import { round3 } from '../../src/core/money.ts'
import type { OrderLineInput } from '../../src/ordering/records.ts'
import type { RecipeLineInput } from '../../src/recipes/records.ts'
import { allItems, findDish } from '../menu/menu.ts'
import { packagingOf } from '../menu/packaging.ts'
import type { MenuItem } from '../menu/records.ts'
import { ingredientStock, returnIngredient, takeIngredient } from '../recipes/ingredients.ts'
import { portionOf } from '../recipes/recipes.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { settingsOf } from '../venue/settings.ts'
import { bringIn, cardsOf, takeOut } from './cards.ts'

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
  return recipeGoods(portionOf(venue, item.id))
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

/** What is in the store and in the pots. Of goods that aren't kept there nobody knows how much there is. */
export function goodsOnHand(venue: Venue): Goods {
  const goods: Goods = new Map()
  for (const { id, prepMode } of allItems(venue))
    if (prepMode === 'batch') goods.set(`pot/${id}`, 0)
  for (const [id, amount] of ingredientStock(venue)) goods.set(`ingredient/${id}`, amount)
  for (const { id, quantity } of cardsOf(venue).values()) goods.set(`card/${id}`, quantity)
  for (const [id, portions] of potsOf(venue)) goods.set(`pot/${id}`, portions)
  return goods
}

function take(venue: Venue, good: Good, amount: number, isSale = false): number {
  const [kind, id = ''] = good.split('/')
  if (kind === 'ingredient') return takeIngredient(venue, id, amount, isSale)
  const pots = potsOf(venue)
  const there = kind === 'pot' ? pots.get(id) : cardsOf(venue).get(id)?.quantity
  if (kind === 'pot') pots.set(id, Math.max(0, round3((there ?? 0) - amount)))
  else takeOut(venue, id, amount, isSale)
  return Math.min(amount, Math.max(0, there ?? 0))
}

/** Takes goods out of store and pots, and says how much of each was there. */
export function useUp(venue: Venue, goods: Goods, isSale = false): Goods {
  return new Map([...goods].map(([good, amount]) => [good, take(venue, good, amount, isSale)]))
}

/** Puts back what was taken for something that wasn't made after all. */
export function putBack(venue: Venue, goods: Goods) {
  for (const [good, amount] of goods) {
    if (!amount) continue
    const [kind, id = ''] = good.split('/')
    if (kind === 'ingredient') returnIngredient(venue, id, amount)
    if (kind === 'card') bringIn(venue, id, amount, { sourceKind: 'internal' })
    if (kind === 'pot') {
      const pots = potsOf(venue)
      pots.set(id, Math.max(0, round3((pots.get(id) ?? 0) + amount)))
    }
  }
}

/** Takes goods in place of those that were used before, and says how much is used now. */
export function useInstead(venue: Venue, before: Goods, needed: Goods): Goods {
  const used = new Map(before)
  for (const good of addGoods(before, needed).keys()) {
    const had = before.get(good) ?? 0
    const more = (needed.get(good) ?? 0) - had
    if (more < 0) putBack(venue, new Map([[good, -more]]))
    used.set(good, had + (more > 0 ? take(venue, good, more) : more))
  }
  return used
}

export function addGoods(some: Goods, more: Goods): Goods {
  const sum = new Map(some)
  for (const [good, amount] of more) sum.set(good, (sum.get(good) ?? 0) + amount)
  return sum
}

export function recipeGoods(lines: readonly RecipeLineInput[]): Goods {
  const goods: Goods = new Map()
  for (const { ingredientId, quantity } of lines) {
    const good: Good = `ingredient/${ingredientId}`
    goods.set(good, (goods.get(good) ?? 0) + quantity)
  }
  return goods
}
