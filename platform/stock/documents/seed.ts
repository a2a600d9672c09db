/*
 * Gives a venue that isn't new a few past purchase documents. They are made from stock that is
 * already there: for each named good the card's last batch is turned back into a document line,
 * and the document points at that batch. The cards must therefore be seeded first, and nothing is
 * added to the stock.
 */
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { splitVat } from '../../../src/stock/documents/lineVat.ts'
import type {
  PriceBasis,
  PurchaseDocumentKind,
  PurchaseDocumentLine,
} from '../../../src/stock/documents/records.ts'
import { cardIdOf, idOf } from '../../seed/idOf.ts'
import { newId, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'
import { cardsOf } from '../cards.ts'
import type { StoredDocument } from './book.ts'

interface Told {
  kind: PurchaseDocumentKind
  basis: PriceBasis
  seller: string
  /** Where it was bought, or the seller's own number. */
  place?: string
  /** Their last delivery came with this document. */
  goods: string[]
  /**
   * Laid over the finished document last, so it replaces defaults such as the empty supplier.
   */
  more?: Partial<StoredDocument>
}

/** The newest first. The delivery waits for its invoice. */
const told: Told[] = [
  {
    kind: 'wz',
    basis: 'net',
    seller: 'Zielony Targ',
    place: 'WZ 87/2027',
    goods: ['Cebula', 'Ziemniaki'],
    more: { supplierId: idOf('Zielony Targ') },
  },
  { kind: 'receipt', basis: 'gross', seller: 'Hala Targowa', goods: ['Imbir'] },
  {
    kind: 'internal',
    basis: 'gross',
    seller: 'Pani Zosia',
    place: 'Bazar na Polnej',
    goods: ['Koperek', 'Mięta'],
  },
]

/** What came lately without an order. */
export function seedDocuments(venue: Venue): StoredDocument[] {
  if (venue.isNew) return []
  return told.map(({ kind, basis, seller, place = null, goods, more }) => {
    // A good that can't be found gives no piece, so lines and batches are left out together and
    // stay in step.
    const pieces = goods.flatMap((good) => piece(venue, kind, basis, good))
    const lines = pieces.map(({ line }) => line)
    // Two days back from now, so the documents look recent whenever the venue is made.
    const at = new Date(Date.now() - 2 * 24 * 3_600_000)
    return {
      id: newId(),
      number: '1',
      kind,
      purchasedAt: venueDay(venue, at),
      place,
      sellerName: seller,
      supplierId: null,
      farmerId: null,
      ksefInvoiceId: null,
      rawText: '',
      total: sumMoney(lines.map(({ total }) => total ?? 0)),
      createdAt: at.toISOString(),
      createdByUserId: '',
      lines,
      batches: pieces.map(({ batch }) => batch),
      ...more,
    }
  })
}

/** A line with the batch that it put on stock. */
function piece(venue: Venue, kind: PurchaseDocumentKind, priceBasis: PriceBasis, good: string) {
  const card = cardsOf(venue).get(cardIdOf(good))
  const last = card?.batches.at(-1)
  if (!card || !last) return []
  const { name, unit, id: productId } = card
  // The amount that first arrived, not what is left, because a document tells what was bought.
  const { initialQty: qty, unitNet, unitGross, vatRate = null } = last
  const unitPrice = (priceBasis === 'net' ? unitNet : unitGross) ?? 0
  // Calculated back from the batch: 5 kg at 3.20 makes a line of 16.00.
  const total = roundMoney(qty * unitPrice)
  // As with filed documents, an internal proof carries no rate and no split amounts.
  const isPlain = kind === 'internal'
  const split = splitVat(total, priceBasis, vatRate)
  const line: PurchaseDocumentLine = {
    id: newId(),
    name,
    qty,
    unit,
    unitPrice,
    total,
    productId,
    vatCode: isPlain ? 'none' : 'A',
    vatRate: isPlain ? null : vatRate,
    priceBasis,
    lineNet: isPlain ? null : split.net,
    lineVat: isPlain ? null : split.vat,
    lineGross: isPlain ? null : split.gross,
  }
  // The id of the real batch lets a seeded document be withdrawn like a filed one.
  return [{ line, batch: { productId, batchId: last.id, qty } }]
}
