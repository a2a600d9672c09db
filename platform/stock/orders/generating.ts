/*
 * Turns the open entries of the shopping radar into lines on draft orders, grouped by supplier.
 * The card of each entry decides who supplies it, and a draft that this supplier already has is
 * extended before a new one is begun. Entries that stand on a draft are left as they are, so a
 * repeated run does not order them twice, and the counts tell the caller what became of the
 * entries.
 */
import { round3 } from '../../../src/core/money.ts'
import { newId, type Venue } from '../../server/world.ts'
import { cardsOf } from '../cards.ts'
import { shoppingRadar } from '../shopping.ts'
import type { StockCard } from '../records.ts'
import { categorySuppliersOf, suppliersOf } from '../suppliers.ts'
import { nextRef, ordersOf, type StoredLine, type StoredOrder } from './book.ts'

/** Who gets the order: the card's supplier, its category's, or whoever goes to the market. */
function supplierFor(venue: Venue, card: StockCard): string | null {
  const supplierId = card.supplierId ?? categorySuppliersOf(venue).get(card.categorySlug ?? '')
  const suppliers = suppliersOf(venue)
  // An inactive supplier counts as none, and the order falls to the self-purchase one. If there is
  // none of those either, the draft has a null supplier.
  const named = suppliers.find(({ id, isActive }) => id === supplierId && isActive)
  return (named ?? suppliers.find(({ isSelfPurchase }) => isSelfPurchase))?.id ?? null
}

function draftFor(venue: Venue, supplierId: string | null): StoredOrder {
  const known = ordersOf(venue).find(
    (order) => order.status === 'draft' && order.supplierId === supplierId,
  )
  if (known) return known
  const draft: StoredOrder = {
    id: newId(),
    ref: nextRef(venue),
    status: 'draft',
    supplierId,
    lines: [],
  }
  ordersOf(venue).unshift(draft)
  return draft
}

/** Puts what runs short on the drafts of its suppliers; each need once. */
export function fillDrafts(venue: Venue, replaceDrafts: boolean) {
  const orders = ordersOf(venue)
  if (replaceDrafts) {
    // The stored array is changed in place, because draftFor reads the same book again later.
    orders.splice(0, Infinity, ...orders.filter(({ status }) => status !== 'draft'))
  }
  // Lines without a needId are known by their card, which is why the loop asks for both the
  // entry's id and the card's.
  const standing = new Set(
    orders
      .filter(({ status }) => status === 'draft')
      .flatMap(({ lines }) => lines.map(({ needId, productId }) => needId ?? productId)),
  )
  const counts = { created: 0, kept: 0, skippedNoCard: 0 }
  for (const entry of shoppingRadar(venue)) {
    const card = cardsOf(venue).get(entry.productId ?? '')
    if (entry.status !== 'todo') continue
    if (!card) {
      counts.skippedNoCard += 1
    } else if (standing.has(entry.id) || standing.has(card.id)) {
      counts.kept += 1
    } else {
      const line: StoredLine = {
        id: newId(),
        needId: entry.id,
        name: entry.name,
        productId: card.id,
        ingredientId: entry.ingredientId,
        unit: card.unit,
        orderAmount: round3(entry.buyAmount ?? 0),
        unitPrice: card.unitPrice ?? null,
        splits: [],
      }
      draftFor(venue, supplierFor(venue, card)).lines.push(line)
      counts.created += 1
    }
  }
  return counts
}
