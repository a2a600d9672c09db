/*
 * Finds bought ingredients that recipes use but no stock card feeds, and carries out the decision
 * made for each. The proposals offer likely cards to link and likely ingredients to merge with;
 * the answer comes back as a merge, a link or a new card. Reading changes nothing, and failures
 * are returned as codes instead of thrown.
 */
import type { StockAnswer, UnstockedIngredient } from '../../src/recipes/bulk/records.ts'
import { autoUnitFactor, stockUnitFor } from '../../src/stock/units.ts'
import type { Venue } from '../server/world.ts'
import { addCard } from '../stock/cardEditing.ts'
import { activeCards, cardsOf, changeCard, hasCard } from '../stock/cards.ts'
import { ingredientsOf } from './ingredients.ts'
import { alike } from './likeness.ts'
import { merge } from './merging.ts'
import { isUsed, usesOf } from './uses.ts'

/** So many of the likeliest are proposed. */
const fewest = 3

export function freeCards(venue: Venue) {
  return activeCards(venue)
    .filter(({ ingredientId }) => !ingredientId)
    .map(({ id, name, unit }) => ({ id, name, unit }))
}

/** What recipes use although the store doesn't know it. */
export function unstocked(venue: Venue): UnstockedIngredient[] {
  // Semi-finished products are made in the kitchen, so they are neither reported nor offered as
  // merge targets.
  const bought = [...ingredientsOf(venue).values()].filter(({ isSemiFinished }) => !isSemiFinished)
  const cards = freeCards(venue)
  return bought
    .filter(({ id }) => !hasCard(venue, id) && isUsed(venue, id))
    .map(({ id, name, unit }) => {
      // Merging is proposed only within one unit: quantities in grams can't stand for millilitres
      // or pieces.
      const others = bought.filter((one) => one.id !== id && one.unit === unit)
      return {
        id,
        name,
        unit,
        usedIn: usesOf(venue, id),
        linkOptions: alike(cards, name)
          .slice(0, fewest)
          .map((card) => {
            const perUnit = autoUnitFactor(card.unit, unit)
            // When no factor follows from the units, the field is absent, not null.
            return { ...card, ...(perUnit && { perUnit }) }
          }),
        mergeOptions: alike(others, name)
          .slice(0, fewest)
          .map((one) => ({ id: one.id, name: one.name })),
      }
    })
}

/** Does what was decided; gives the code of why it can't be done. */
export function settle(venue: Venue, answer: StockAnswer, mayMerge: boolean): string | null {
  // Looked up afresh, because an earlier answer may have merged this ingredient away.
  const ingredient = ingredientsOf(venue).get(answer.ingredientId)
  if (!ingredient) return 'NOT_FOUND'
  const { id, name, unit } = ingredient
  if (answer.action === 'merge') {
    return mayMerge ? merge(venue, id, answer.targetId) : 'MERGE_FORBIDDEN'
  }
  if (answer.action === 'link') {
    const card = cardsOf(venue).get(answer.productId)
    if (!card?.isActive) return 'NOT_FOUND'
    // A card of another ingredient is refused before anything changes; one already linked here may
    // be linked again.
    if (card.ingredientId && card.ingredientId !== id) return 'PRODUCT_ALREADY_LINKED'
    const ingredientPerUnit = answer.ingredientPerUnit ?? autoUnitFactor(card.unit, unit)
    changeCard(venue, card.id, { ingredientId: id, ingredientPerUnit })
  } else if (!hasCard(venue, id)) {
    // Reached for the remaining action; an ingredient that has a card by now gets no second one,
    // and the answer still counts as done.
    addCard(venue, { name, unit: stockUnitFor(unit), ingredientId: id })
  }
  return null
}
