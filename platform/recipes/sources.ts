/*
 * Shows which stock cards feed an ingredient and lets stock keepers link an existing card or open
 * a new one. A card holds the link itself, through its ingredientId, so the list is found by
 * filtering active cards. Both changes alter the card first, then report the change of stock, and
 * answer with the fresh list.
 */
import { round3 } from '../../src/core/money.ts'
import type { FreeStockCard, IngredientSource } from '../../src/recipes/records.ts'
import { autoUnitFactor, stockUnitFor } from '../../src/stock/units.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { addCard } from '../stock/cardEditing.ts'
import { activeCards, changeCard, findCard } from '../stock/cards.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { stockKeepers } from '../venue/rights.ts'
import { contentOf, findIngredient } from './ingredients.ts'

/** The stock cards that feed an ingredient. */
function sources(venue: Venue, id: string | undefined): { cards: IngredientSource[] } {
  const cards = activeCards(venue).filter(({ ingredientId }) => ingredientId === id)
  return {
    cards: cards.map((card) => {
      const { id, name, unit, ingredientPerUnit, quantity } = card
      // The content is worked out from the card on each request; rounding touches the answer, not
      // the card.
      return { id, name, unit, ingredientPerUnit, quantity, onHand: round3(contentOf(card)) }
    }),
  }
}

interface Link {
  productId?: unknown
  ingredientPerUnit?: number
}

function linkCard(call: StaffCall<Link>) {
  const { venue, body } = call
  const ingredient = findIngredient(venue, call.params.id)
  const { id, ingredientId, unit } = findCard(venue, body.productId)
  // A card feeds one ingredient at a time. Linking it again to the same ingredient passes, which
  // is how its factor can be changed.
  if (ingredientId && ingredientId !== ingredient.id) {
    throw new Refusal(409, 'PRODUCT_ALREADY_LINKED')
  }
  // A missing factor and a zero both fall back to the one derived from the two units.
  const ingredientPerUnit = body.ingredientPerUnit || autoUnitFactor(unit, ingredient.unit)
  changeCard(venue, id, { ingredientId: ingredient.id, ingredientPerUnit })
  stockChanged(call)
  return sources(venue, ingredient.id)
}

export const sourceEndpoints: Endpoint[] = [
  staff('GET', '/ingredients/bulk/sources/:id', ({ venue, params }) =>
    sources(venue, findIngredient(venue, params.id).id),
  ),

  staff('GET', '/ingredients/bulk/free-cards/:id', ({ venue, params }): FreeStockCard[] => {
    const ingredient = findIngredient(venue, params.id)
    // Cards already linked to some ingredient are left out, since linking them elsewhere would be
    // refused.
    return activeCards(venue)
      .filter(({ ingredientId }) => !ingredientId)
      .map(({ id, name, unit }) => {
        return { id, name, unit, perUnit: autoUnitFactor(unit, ingredient.unit) }
      })
  }),

  stockKeepers('POST', '/ingredients/bulk/link/:id', linkCard),

  stockKeepers('POST', '/ingredients/bulk/card/:id', (call) => {
    const { id, name, unit } = findIngredient(call.venue, call.params.id)
    addCard(call.venue, { name, unit: stockUnitFor(unit), ingredientId: id })
    stockChanged(call)
    return sources(call.venue, id)
  }),
]
