/*
 * Keeps each venue's list of suppliers and serves it for reading, adding, changing and deleting.
 * Stock cards point to a supplier by supplierId, so product counts are worked out from the cards,
 * and a deletion also has to update them. The venue's own entry, flagged isSelfPurchase, is
 * protected from most changes.
 */
import type { Supplier, SupplierInput } from '../../src/stock/suppliers/records.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { stockKeepers } from '../venue/rights.ts'
import { activeCards, cardsOf, changeCard } from './cards.ts'
import { noSupplier, suppliers } from './seed/sources.ts'

/** Whom the venue buys from; itself first, for what it fetches from the market. */
export const suppliersOf = stateOf((venue: Venue): Supplier[] =>
  venue.isNew ? suppliers.slice(0, 1).map((own) => ({ ...own, notes: '' })) : [...suppliers],
)

/** From whom goods of a category come that have no supplier of their own. */
export const categorySuppliersOf = stateOf((_venue: Venue) => new Map<string, string | null>())

export function findSupplier(venue: Venue, id: unknown): Supplier {
  const supplier = suppliersOf(venue).find((one) => one.id === id)
  if (!supplier) throw new Refusal(404, 'NOT_FOUND')
  return supplier
}

export const supplierEndpoints: Endpoint[] = [
  stockKeepers('GET', '/suppliers', ({ venue }) => {
    const cards = activeCards(venue)
    return suppliersOf(venue).map((supplier) => ({
      ...supplier,
      productCount: cards.filter(({ supplierId }) => supplierId === supplier.id).length,
    }))
  }),

  stockKeepers<SupplierInput>('POST', '/suppliers', ({ body, venue }) => {
    // Defaults come first and the body overrides them; id and name come last, so a body cannot
    // choose its own id.
    const supplier = { ...noSupplier, ...body, id: newId(), name: textOf(body.name) }
    suppliersOf(venue).push(supplier)
    return supplier
  }),

  stockKeepers<SupplierInput>('PATCH', '/suppliers/:id', (call) => {
    const { body, venue } = call
    const supplier = findSupplier(venue, call.params.id)
    const { notes = supplier.notes } = body
    const name = body.name === undefined ? supplier.name : textOf(body.name)
    const all = suppliersOf(venue)
    // The entry is replaced in its old place, which keeps the order of the list. For the venue's
    // own entry only the notes are taken over, and other fields in the body are silently ignored.
    all[all.indexOf(supplier)] = supplier.isSelfPurchase
      ? { ...supplier, notes }
      : { ...supplier, ...body, id: supplier.id, name }
  }),

  stockKeepers('DELETE', '/suppliers/:id', (call) => {
    const { venue } = call
    const supplier = findSupplier(venue, call.params.id)
    if (supplier.isSelfPurchase) throw new Refusal(409, 'SUPPLIER_SELF_PURCHASE_LOCKED')
    suppliersOf(venue).splice(suppliersOf(venue).indexOf(supplier), 1)
    // This walks cardsOf rather than activeCards, so that cards outside the active ones do not
    // keep the id of a deleted supplier either.
    for (const { id, supplierId } of cardsOf(venue).values()) {
      if (supplierId === supplier.id) changeCard(venue, id, { supplierId: null })
    }
  }),
]
