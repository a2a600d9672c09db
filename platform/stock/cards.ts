import { round3 } from '../../src/core/money.ts'
import type { StockBatch } from '../../src/stock/records.ts'
import { Refusal } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { venueDay } from '../venue/clock.ts'
import type { StockCard } from './records.ts'
import { seedCards } from './seed/cards.ts'

/** The venue's stock cards by their ids, hidden ones too. */
export const cardsOf = stateOf((venue: Venue) => {
  const cards = venue.isNew ? [] : seedCards()
  return new Map(cards.map((card) => [card.id, card]))
})

export function activeCards(venue: Venue): StockCard[] {
  return [...cardsOf(venue).values()].filter(({ isActive }) => isActive)
}

/** Whether the store keeps anything of an ingredient. */
export function hasCard(venue: Venue, ingredientId: string): boolean {
  return activeCards(venue).some((card) => card.ingredientId === ingredientId)
}

export function findCard(venue: Venue, id: unknown): StockCard {
  const card = cardsOf(venue).get(String(id))
  if (!card) throw new Refusal(404, 'NOT_FOUND')
  return card
}

export function changeCard(venue: Venue, id: string, change: Partial<StockCard>): StockCard {
  const card = { ...findCard(venue, id), ...change, id }
  cardsOf(venue).set(id, card)
  return card
}

/** Where goods come from, with what a document says of them. */
type Arrival = Partial<StockBatch> & Pick<StockBatch, 'sourceKind'>

/**
 * Books a movement in thousandths, as people read them. What is left of one waits for the next
 * movement: a hundred beers take as much out of the keg as they hold.
 */
function booked({ crumbs = 0 }: StockCard, taken: number) {
  const exact = taken + crumbs
  const moved = round3(exact)
  return { moved, crumbs: Number((exact - moved).toFixed(9)) }
}

/** Puts goods on stock, as a batch of their own. It makes good first what was sold beyond it. */
export function bringIn(venue: Venue, id: string, arrived: number, arrival: Arrival): StockCard {
  const card = findCard(venue, id)
  const { quantity, batches, lastGrossPrice, unitPrice } = card
  const { moved, crumbs } = booked(card, -arrived)
  const qty = -moved
  const batch: StockBatch = {
    id: newId(),
    purchaseDate: venueDay(venue),
    qty: Math.max(0, round3(qty + Math.min(0, quantity))),
    initialQty: qty,
    unitGross: lastGrossPrice,
    unitNet: unitPrice,
    unitPrice: null,
    vatCode: null,
    vatRate: null,
    vatAssumed: false,
    expiryDate: null,
    sourceName: null,
    ...arrival,
  }
  return changeCard(venue, id, {
    quantity: round3(quantity + qty),
    crumbs,
    batches: [...batches, batch],
  })
}

/** Takes goods off stock, the oldest first. Only a sale may leave less than nothing. */
export function takeOut(venue: Venue, id: string, qty: number, isSale = false): StockCard {
  const card = findCard(venue, id)
  const { quantity, batches } = card
  const { moved, crumbs } = booked(card, qty)
  let open = moved
  const left = batches.map((batch) => {
    const taken = Math.min(batch.qty, open)
    open -= taken
    return taken ? { ...batch, qty: round3(batch.qty - taken) } : batch
  })
  const rest = round3(quantity - moved)
  return changeCard(venue, id, {
    quantity: isSale ? rest : Math.max(Math.min(0, quantity), rest),
    crumbs,
    // What is gone goes off no more, and what comes next has a date of its own.
    ...(rest <= 0 && { expiryDate: null }),
    batches: left.filter((batch) => batch.qty > 0),
  })
}
