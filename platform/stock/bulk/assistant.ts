/*
 * Answers four requests for proposals on stock cards: a pack size, what one unit holds, a gross
 * price and a matching ingredient. The handlers look up the asked cards, work out values by fixed
 * rules or from the card's name, and return them without changing a card. Pack, weight and link
 * leave out a card they find nothing for, so a reply may be shorter than the list of ids.
 */
import type {
  LinkProposal,
  PackProposal,
  PriceProposal,
  WeightProposal,
} from '../../../src/stock/bulk/records.ts'
import { unitFactor } from '../../../src/stock/units.ts'
import { ingredientsOf } from '../../recipes/ingredients.ts'
import { mostAlike } from '../../recipes/likeness.ts'
import { Refusal, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { textsOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { stockKeepers } from '../../venue/rights.ts'
import { activeCards, findCard } from '../cards.ts'
import type { StockCard } from '../records.ts'

interface Asked {
  productIds?: unknown
}

function askedCards(call: StaffCall<Asked>): StockCard[] {
  // findCard throws a 404 for an unknown id, so one wrong id fails the whole request.
  return textsOf(call.body.productIds).map((id) => findCard(call.venue, id))
}

/** What a unit holds, as the good's name says it: "Mąka 25 kg". */
function contentInName(venue: Venue, { name, ingredientId }: StockCard): number | null {
  // Takes the first number directly followed by a unit, with a decimal comma or point: "1,5 L" is
  // read as 1.5 l. With a factor of 1000, "Mąka 25 kg" gives 25000.
  const [, number, unit] = /(\d+(?:[.,]\d+)?)\s*(kg|g|l|ml)\b/i.exec(name) ?? []
  const ingredient = ingredientsOf(venue).get(ingredientId ?? '')
  if (!number || !unit || !ingredient) return null
  const factor = unitFactor(unit.toLowerCase(), ingredient.unit)
  return factor && factor * Number(number.replace(',', '.'))
}

const dearCategories = ['meat', 'fish-seafood', 'nuts-dried-fruit']

export const bulkAssistantEndpoints: Endpoint[] = [
  stockKeepers<Asked>('POST', '/products/bulk/ai/pack', (call): PackProposal => ({
    packs: askedCards(call).flatMap(({ id: productId, unit }) => {
      if (unit === 'l') return { productId, packSize: 6, packLabelKey: 'PACK_SHRINK' }
      return unit === 'kg' ? { productId, packSize: 5, packLabelKey: 'PACK_SACK' } : []
    }),
    note: 'Napoje i oleje w zgrzewkach, sypkie i warzywa w workach.',
  })),

  stockKeepers<Asked>('POST', '/products/bulk/ai/weight', (call): WeightProposal => ({
    weights: askedCards(call).flatMap((card) => {
      const ingredientPerUnit = contentInName(call.venue, card)
      return ingredientPerUnit ? { productId: card.id, ingredientPerUnit } : []
    }),
  })),

  stockKeepers<Asked>('POST', '/products/bulk/ai/price', (call): PriceProposal => ({
    prices: askedCards(call).map(({ id, categorySlug }) => ({
      productId: id,
      grossPrice: dearCategories.includes(categorySlug ?? '') ? 40 : 10,
    })),
  })),

  stockKeepers<Asked>('POST', '/products/bulk/ai/link', (call): LinkProposal => {
    const { venue } = call
    const asked = askedCards(call)
    const ingredients = ingredientsOf(venue)
    if (!ingredients.size) throw new Refusal(409, 'STOCK_NO_INGREDIENTS')
    // Looks at the whole venue, not just at the asked cards. It also holds for an empty list, so a
    // venue without active cards is refused too.
    if (activeCards(venue).every(({ ingredientId }) => ingredientId)) {
      throw new Refusal(409, 'STOCK_NOTHING_TO_LINK')
    }
    const links = asked.flatMap(({ id, name }) => {
      const ingredient = mostAlike(ingredients.values(), name)
      return ingredient ? { productId: id, ingredientId: ingredient.id } : []
    })
    return { links }
  }),
]
