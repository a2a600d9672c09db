/*
 * Serves the bulk board and takes its changes: one request saves answers for categories and single
 * cards, another hides cards nobody needs. An answer is first turned into the input of the
 * ordinary card editor, so prices, links and unit contents follow the same rules as there; what
 * that input can't express is laid over the result. Both changing requests end with stockChanged
 * and reply with a fresh board.
 */
import type {
  StockBulkPatch,
  StockCardAnswer,
  StockHideReply,
} from '../../../src/stock/bulk/records.ts'
import type { StockProductInput } from '../../../src/stock/records.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { textsOf } from '../../server/inputs.ts'
import { nextEdit } from '../../server/staleEdit.ts'
import type { User, Venue } from '../../server/world.ts'
import { stockKeepers } from '../../venue/rights.ts'
import { editedCard } from '../cardEditing.ts'
import { changeCard, findCard } from '../cards.ts'
import { stockChanged } from '../stockChanges.ts'
import { categorySuppliersOf } from '../suppliers.ts'
import { bulkAssistantEndpoints } from './assistant.ts'
import { isSpare, isUnused, stockBulkBoard } from './board.ts'

/** As the card's own editor would send it; a null takes the value away. */
function inputOf(answer: StockCardAnswer): StockProductInput {
  const { minQuantity, parQuantity, packSize, unitPrice, ingredientPerUnit } = answer
  const { packLabel, supplierId, warehouseId, ingredientId } = answer
  // An undefined field stays out, so the card keeps its value. A null becomes 0 for the two
  // quantities and 1 for packSize. The answer's unitPrice is a gross price, hence the new name. A
  // null ingredientPerUnit is left to saveAnswer.
  return {
    ...(minQuantity !== undefined && { minQuantity: minQuantity ?? 0 }),
    ...(parQuantity !== undefined && { parQuantity: parQuantity ?? 0 }),
    ...(packSize !== undefined && { packSize: packSize ?? 1 }),
    ...(unitPrice !== undefined && { grossPrice: unitPrice }),
    ...(packLabel !== undefined && { packLabel }),
    ...(supplierId !== undefined && { supplierId }),
    ...(warehouseId !== undefined && { warehouseId }),
    ...(ingredientId !== undefined && { ingredientId }),
    ...(ingredientPerUnit && { ingredientPerUnit }),
  }
}

function saveAnswer(venue: Venue, id: string, answer: StockCardAnswer, user: User) {
  const { decidedNone, unitPriceEstimated, ingredientPerUnit } = answer
  const card = findCard(venue, id)
  // The order of the spreads matters. editedCard keeps the old content of a unit when none is
  // given, so a null must be written after it. It also marks a newly given price as not estimated,
  // which the answer's own unitPriceEstimated may then override.
  changeCard(venue, id, {
    ...editedCard(venue, card, inputOf(answer)),
    ...(ingredientPerUnit === null && { ingredientPerUnit }),
    ...(decidedNone !== undefined && { ingredientDecided: decidedNone }),
    ...(unitPriceEstimated !== undefined && { unitPriceEstimated }),
    ...nextEdit(card, user),
  })
}

/** Hides what nobody would miss. */
function hide(venue: Venue, ids: readonly string[]): StockHideReply {
  if (!ids.length) throw new Refusal(400, 'STOCK_NOTHING_TO_HIDE')
  // Cards are judged one after another, each against what is still active. Of two unused cards
  // that alone feed one ingredient, the first is hidden and the second is kept.
  const kept = ids.flatMap((id) => {
    const card = findCard(venue, id)
    if (!isUnused(venue, card) || !isSpare(venue, card)) return { name: card.name }
    changeCard(venue, id, { isActive: false })
    return []
  })
  return { hidden: ids.length - kept.length, kept, board: stockBulkBoard(venue) }
}

export const stockBulkEndpoints: Endpoint[] = [
  ...bulkAssistantEndpoints,

  stockKeepers('GET', '/products/bulk', ({ venue }) => stockBulkBoard(venue)),

  stockKeepers<Partial<StockBulkPatch>>('PATCH', '/products/bulk', (call) => {
    const { venue, user, body } = call
    const { groups = [], items = [] } = body
    // Looks up every card before the first write, so an unknown id is refused with nothing
    // changed.
    for (const { productId } of items) findCard(venue, productId)
    for (const { categorySlug, supplierId } of groups) {
      // Undefined leaves the category's supplier as it is; null or an empty text clears it.
      if (supplierId !== undefined) {
        categorySuppliersOf(venue).set(categorySlug, supplierId || null)
      }
    }
    for (const { productId, ...answer } of items) saveAnswer(venue, productId, answer, user)
    stockChanged(call)
    return stockBulkBoard(venue)
  }),

  stockKeepers<{ productIds?: unknown }>('POST', '/products/bulk/hide', (call) => {
    const reply = hide(call.venue, textsOf(call.body.productIds))
    stockChanged(call)
    return reply
  }),
]
