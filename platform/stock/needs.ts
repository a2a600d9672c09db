import { buffetPurchases, type BuffetPurchase } from '../buffet/purchases.ts'
import { allItems } from '../menu/menu.ts'
import { ingredientsOf, ingredientStock } from '../recipes/ingredients.ts'
import type { Venue } from '../server/world.ts'
import { activeCards } from './cards.ts'
import { portionCounter } from './portions.ts'
import type { StockCard } from './records.ts'
import { missingFor, urgentDishes } from './restock.ts'

/** Something that the store lacks: an ingredient, or a good that no recipe takes. */
export interface Need {
  id: string
  name: string
  ingredientId: string | null
  card?: StockCard
  /** In the unit of the card, or else of the ingredient. */
  amount: number
  /** What the minimum alone lacks. */
  least: number
  isUrgent: boolean
  /** A coming buffet or event wants it. */
  meal?: Pick<BuffetPurchase, 'eventId' | 'eventName' | 'buyFrom' | 'buyBy'>
}

function lowCards(venue: Venue): Need[] {
  return activeCards(venue)
    .filter(({ minQuantity, quantity }) => minQuantity && quantity <= minQuantity)
    .map((card) => {
      const { id, name, ingredientId, quantity, minQuantity, parQuantity } = card
      const amount = (parQuantity || minQuantity) - quantity
      const least = minQuantity - quantity
      const need = { name, ingredientId, card, amount, least, isUrgent: false }
      return { ...need, id: `need-${ingredientId ?? id}` }
    })
}

/** So much of an ingredient, as its card is bought. */
function ingredientNeed(
  venue: Venue,
  ingredientId: string,
  { raw, rawLeast = raw, isUrgent = false }: { raw: number; rawLeast?: number; isUrgent?: boolean },
): Need {
  const feeds = (card: StockCard) => card.ingredientId === ingredientId && card.ingredientPerUnit
  const card = activeCards(venue).find(feeds)
  const perUnit = card?.ingredientPerUnit ?? 1
  const name = ingredientsOf(venue).get(ingredientId)?.name ?? ''
  const amounts = { amount: raw / perUnit, least: rawLeast / perUnit }
  return { id: `need-${ingredientId}`, name, ingredientId, card, ...amounts, isUrgent }
}

function lowIngredients(venue: Venue): Need[] {
  const stock = ingredientStock(venue)
  return [...ingredientsOf(venue).values()].flatMap((ingredient) => {
    const { id, minQuantity, parQuantity, isSemiFinished } = ingredient
    const onHand = stock.get(id) ?? 0
    if (isSemiFinished || !minQuantity || onHand > minQuantity) return []
    const raw = (parQuantity || minQuantity) - onHand
    return ingredientNeed(venue, id, { raw, rawLeast: minQuantity - onHand })
  })
}

/** What watched dishes lack to be back at their minimum. */
function goodsForDishes(venue: Venue): Need[] {
  const countPortions = portionCounter(venue)
  const urgent = urgentDishes(venue)
  const low = allItems(venue).filter((item) => {
    const portions = countPortions(item)
    const isWatched = item.stockMonitored && item.isAvailable && !item.productId
    return isWatched && portions !== null && portions <= item.minPortions
  })
  return low.flatMap((item) =>
    missingFor(venue, item)
      .filter(({ ingredientId }) => !ingredientsOf(venue).get(ingredientId)?.isSemiFinished)
      .map(({ ingredientId, needRaw: raw }) =>
        ingredientNeed(venue, ingredientId, { raw, isUrgent: urgent.includes(item.id) }),
      ),
  )
}

/** Goods for a meal are bought for themselves, by their own day. */
function goodsForMeals(venue: Venue): Need[] {
  return buffetPurchases(venue).map(({ id, ingredientId, missing: raw, ...meal }) => {
    return { ...ingredientNeed(venue, ingredientId, { raw }), id, meal }
  })
}

/** Everything that runs short. What is missing for several reasons is one need, the largest. */
export function needsOf(venue: Venue): Need[] {
  const needs = new Map<string, Need>()
  for (const need of [...lowCards(venue), ...lowIngredients(venue), ...goodsForDishes(venue)]) {
    const { amount = 0, least = 0, isUrgent = false } = needs.get(need.id) ?? {}
    needs.set(need.id, {
      ...need,
      amount: Math.max(need.amount, amount),
      least: Math.max(need.least, least),
      isUrgent: need.isUrgent || isUrgent,
    })
  }
  return [...needs.values(), ...goodsForMeals(venue)]
}
