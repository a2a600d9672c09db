/*
 * Creates, edits, hides and restores stock cards and brings a card's quantity and its batches into
 * line. Edits are merged into a new card object and saved first; a changed quantity is then booked
 * through bringIn or takeOut, so that the batches move with it. Cards are replaced in the venue's
 * map, not altered in place, so a card read before a change is out of date after it. The bulk
 * board and other callers can reuse editedCard, which saves nothing itself.
 */
import { round3, roundMoney } from '../../src/core/money.ts'
import type { StockProduct, StockProductInput } from '../../src/stock/records.ts'
import { autoUnitFactor, packageUnits } from '../../src/stock/units.ts'
import { findIngredient } from '../recipes/ingredients.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { checkVersion, nextEdit } from '../server/staleEdit.ts'
import { without } from '../server/without.ts'
import { newId, type Venue } from '../server/world.ts'
import { management, stockKeepers, goodsReceivers } from '../venue/rights.ts'
import { bringIn, cardsOf, changeCard, findCard, takeOut } from './cards.ts'
import { batchSum, shownCard } from './cardLists.ts'
import { findPlace } from './places.ts'
import { purchaseVat } from './purchaseVat.ts'
import type { StockCard } from './records.ts'
import { stockChanged } from './stockChanges.ts'
import { findSupplier } from './suppliers.ts'

/**
 * All new cards start with this one batches array. bringIn and takeOut build new arrays; code that
 * pushed into it would give its goods to other new cards too.
 */
const newCard: Omit<StockCard, 'id' | 'name'> = {
  receiptName: null,
  unit: 'szt',
  quantity: 0,
  minQuantity: 0,
  parQuantity: 0,
  packSize: 1,
  packLabel: '',
  unitPrice: null,
  lastGrossPrice: null,
  purchaseVatRate: null,
  salePiecesPerUnit: 1,
  servedDirect: false,
  purchaseDate: null,
  expiryDate: null,
  warehouseId: null,
  groupSlug: null,
  categorySlug: null,
  supplier: null,
  supplierId: null,
  notes: null,
  barcode: null,
  ingredientId: null,
  ingredientPerUnit: null,
  isActive: true,
  editVersion: 1,
  batches: [],
}

/** The card with what its editor sent; its stock is moved on its own. */
export function editedCard(venue: Venue, old: StockCard, input: StockProductInput): StockCard {
  const { grossPrice, unit, categorySlug, warehouseId, supplierId, ingredientId } = input
  const card: StockCard = {
    ...old,
    ...without(input, 'quantity', 'editVersion', 'grossPrice', 'ingredientPerUnit'),
    unit: unit === undefined ? old.unit : choiceOf(unit, packageUnits),
    categorySlug: categorySlug === undefined ? old.categorySlug : categorySlug || null,
  }
  // Nothing uses the results: the lookups stand here as checks on the ids, before the caller saves
  // the card. Null and empty ids skip them.
  if (warehouseId) findPlace(venue, warehouseId)
  if (supplierId) findSupplier(venue, supplierId)
  if (ingredientId) findIngredient(venue, ingredientId)
  // Works on the merged card, so a category or VAT rate sent along with the price already counts.
  // A new category without a price leaves the stored net price alone.
  const price = priceOf(card, grossPrice)
  return { ...card, ...price, ingredientPerUnit: contentOfUnit(venue, old, card, input) }
}

/** Net by the card's own rate, else by that of its category. */
function priceOf({ purchaseVatRate, categorySlug }: StockCard, gross?: number | null) {
  // Undefined means the price was not touched, while null clears gross and net together.
  if (gross === undefined) return {}
  const told = { unitPriceEstimated: false }
  if (gross === null) return { ...told, lastGrossPrice: null, unitPrice: null }
  // A rate of 0 on the card is kept and does not fall back to the category. A gross price of 10.80
  // at 8% gives 10.00 net.
  const vatRate = purchaseVatRate ?? purchaseVat(categorySlug)
  return { ...told, lastGrossPrice: gross, unitPrice: roundMoney(gross / (1 + vatRate / 100)) }
}

/** What the units themselves don't say waits for somebody to say it. */
function contentOfUnit(
  venue: Venue,
  old: StockCard,
  { unit, ingredientId }: StockCard,
  { ingredientPerUnit }: StockProductInput,
): number | null {
  if (!ingredientId) return null
  if (ingredientPerUnit) return ingredientPerUnit
  // An earlier answer holds only for the same ingredient and unit. After a change of either, the
  // factor between the units is used, or null if there is none. A null in the input doesn't clear
  // the value here; it is treated like no answer.
  const isSame = old.ingredientId === ingredientId && old.unit === unit
  if (isSame && old.ingredientPerUnit) return old.ingredientPerUnit
  return autoUnitFactor(unit, findIngredient(venue, ingredientId).unit)
}

/** A new quantity is a movement like any other. */
function correctQuantity(venue: Venue, id: string, quantity: number | undefined) {
  if (quantity === undefined) return
  const { quantity: before, expiryDate } = findCard(venue, id)
  // From 2.5 to 4 brings in 1.5, from 2.5 to 1 takes out 1.5, and an equal quantity books nothing.
  const more = round3(numberOf(quantity) - before)
  if (more > 0) bringIn(venue, id, more, { sourceKind: 'initial', expiryDate })
  if (more < 0) takeOut(venue, id, -more)
}

type CardCall = StaffCall<StockProductInput>

export function addCard(venue: Venue, input: StockProductInput): StockCard {
  const card = { ...newCard, id: newId(), name: textOf(input.name) }
  // The card must be in the map before its quantity is booked: bringIn finds it there by id and
  // copies its prices to the new batch.
  cardsOf(venue).set(card.id, editedCard(venue, card, input))
  correctQuantity(venue, card.id, input.quantity)
  return findCard(venue, card.id)
}

function updateCard(call: CardCall): StockProduct {
  const { venue, user, body } = call
  const card = findCard(venue, call.params.id)
  // Whoever edits a card that a colleague has just taken off the lists must hear of it; a purchase
  // that only brings it up to date goes on.
  if (!card.isActive && body.editVersion !== undefined) throw new Refusal(404, 'NOT_FOUND')
  checkVersion(body.editVersion, card, () => shownCard(venue, card))
  if (body.name !== undefined) textOf(body.name)
  changeCard(venue, card.id, { ...editedCard(venue, card, body), ...nextEdit(card, user) })
  correctQuantity(venue, card.id, body.quantity)
  stockChanged(call)
  // Read again, because the card held above is the one from before the edit.
  return shownCard(venue, findCard(venue, card.id))
}

/** Makes card and batches agree, on the side that somebody says is true. */
function align(call: StaffCall<{ to?: unknown }>) {
  const { venue } = call
  const card = findCard(venue, call.params.id)
  const to = choiceOf(call.body.to, ['card', 'batches'], 'PRODUCT_ALIGN_TARGET_INVALID')
  const { id, quantity } = card
  const sum = batchSum(card)
  // When the batches are right, the card just takes their sum. When the card is right, the
  // difference is added as a batch or taken from the oldest ones.
  if (to === 'batches') changeCard(venue, id, { quantity: sum })
  else if (quantity > sum) bringIn(venue, id, round3(quantity - sum), { sourceKind: 'stocktake' })
  else takeOut(venue, id, round3(sum - quantity))
  // The booking has moved the card's quantity as well, so it is set back. With 5 on the card and 3
  // in batches, bringing in 2 makes 7 and 5; this line restores the 5.
  if (to === 'card') changeCard(venue, id, { quantity })
  stockChanged(call)
}

export const cardEditingEndpoints: Endpoint[] = [
  /** Cooks who read a purchase document need a card for what is new on it. */
  goodsReceivers<StockProductInput>('POST', '/products', (call) => {
    const card = addCard(call.venue, call.body)
    stockChanged(call)
    return shownCard(call.venue, card)
  }),

  stockKeepers('PATCH', '/products/:id', updateCard),

  stockKeepers('DELETE', '/products/:id', (call) => {
    // Deleting just hides the card, so it can be restored. One with stock left needs confirm=true,
    // or the refusal tells the quantity; at zero or below no confirmation is asked.
    const { id, quantity } = findCard(call.venue, call.params.id)
    if (quantity > 0 && call.query.get('confirm') !== 'true') {
      throw new Refusal(409, 'PRODUCT_HAS_STOCK', { quantity })
    }
    changeCard(call.venue, id, { isActive: false })
    stockChanged(call)
  }),

  stockKeepers('POST', '/products/:id/restore', (call) => {
    changeCard(call.venue, findCard(call.venue, call.params.id).id, { isActive: true })
    stockChanged(call)
  }),

  management('POST', '/products/:id/align', align),
]
