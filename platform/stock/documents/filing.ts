/*
 * Files a purchase document and can take it back again. Filing checks the input, turns each line
 * into a priced line with its VAT, puts the goods on stock as batches and stores the document with
 * the ids of those batches. Withdrawing follows these ids back to the cards, so the batches kept
 * on a document are the only link between it and the stock. Both ways end by telling the rest of
 * the program that the stock changed.
 */
import { round3, roundMoney, sumMoney } from '../../../src/core/money.ts'
import { lineValue, readVatRate, splitVat } from '../../../src/stock/documents/lineVat.ts'
import type {
  IntakeWarning,
  PriceBasis,
  PurchaseDocumentInput,
  PurchaseDocumentKind,
  PurchaseDocumentLine,
  PurchaseLineInput,
} from '../../../src/stock/documents/records.ts'
import { Refusal, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../../server/inputs.ts'
import { newId, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'
import { bringIn, changeCard, findCard } from '../cards.ts'
import { ordersOf } from '../orders/book.ts'
import { purchaseVat } from '../purchaseVat.ts'
import { stockChanged } from '../stockChanges.ts'
import { noSupplier } from '../seed/sources.ts'
import { suppliersOf } from '../suppliers.ts'
import { documentOfInvoice, documentsOf, nextNumber, type StoredDocument } from './book.ts'
import { eInvoicesOf } from './eInvoices.ts'
import { findFarmer } from './farmers.ts'

const kinds = ['internal', 'rr', 'receipt', 'wz', 'invoice'] as const

/**
 * Only a wz may say for itself whether its prices are net or gross, and it counts as net when it
 * doesn't. For the other kinds the basis is fixed, whatever the input says.
 */
function basisOf(kind: PurchaseDocumentKind, marked: PriceBasis = 'net'): PriceBasis {
  if (kind === 'wz') return marked
  return kind === 'receipt' || kind === 'internal' ? 'gross' : 'net'
}

/** What a line's rate is called; flat-rate farmers and proofs of purchase have none of their own. */
function vatOf(venue: Venue, kind: PurchaseDocumentKind, line: PurchaseLineInput) {
  if (kind === 'internal') return { vatCode: 'none', vatRate: null, vatAssumed: false }
  if (kind === 'rr') return { vatCode: 'rr7', vatRate: 7, vatAssumed: false }
  const [code] = /^(zw|np|oo)/.exec(String(line.vatRate ?? '').toLowerCase()) ?? []
  const read = readVatRate(line.vatRate)
  // What never comes on stock has no card whose rate could be assumed.
  if (read !== null || !line.productId) {
    return { vatCode: code ?? 'A', vatRate: read, vatAssumed: false }
  }
  // The card's own rate comes first, then that of its category; a card rate of 0 counts as a rate.
  // vatAssumed tells later readers that the document itself didn't give it.
  const { purchaseVatRate, categorySlug } = findCard(venue, line.productId)
  return { vatCode: 'A', vatRate: purchaseVatRate ?? purchaseVat(categorySlug), vatAssumed: true }
}

function lineOf(
  venue: Venue,
  { kind, pricesAre }: PurchaseDocumentInput,
  line: PurchaseLineInput,
  fxRate: number,
): PurchaseDocumentLine {
  const { name, qty, unit, unitPrice, total, productId } = line
  const priceBasis = basisOf(kind, pricesAre)
  const vat = vatOf(venue, kind, line)
  // The value is turned into the venue's currency before VAT is split off, so net, VAT and gross
  // all come from the same rounded amount. A line worth 10.00 at a rate of 4.25 is kept as 42.50.
  const value = roundMoney(lineValue({ qty, unitPrice, total }) * fxRate)
  const split = splitVat(value, priceBasis, vat.vatRate)
  // An internal proof has no VAT to show, so its three amounts stay null and store falls back to
  // the line's total.
  const hasVat = kind !== 'internal'
  return {
    id: newId(),
    name: textOf(name),
    qty: numberOf(qty, 0),
    unit,
    unitPrice: unitPrice === null ? null : roundMoney(unitPrice * fxRate),
    total: value,
    productId,
    ...vat,
    priceBasis,
    lineNet: hasVat ? split.net : null,
    lineVat: hasVat ? split.vat : null,
    lineGross: hasVat ? split.gross : null,
  }
}

/**
 * How much goes on stock, in the card's unit. Two sacks of 25 kg can come as qty 2 with stockQty
 * 50, and then 50 counts. A stockQty of 0 stands, and such a line puts nothing on stock.
 */
function arriving({ qty, stockQty }: PurchaseLineInput): number {
  return round3(stockQty ?? qty)
}

/** Quantities and prices far from those of the last purchase: often a comma in the wrong place. */
function warningsOf(venue: Venue, lines: readonly PurchaseLineInput[]): IntakeWarning[] {
  return lines.flatMap((line, lineIndex): IntakeWarning[] => {
    const { name, productId, qty, unit } = line
    if (!productId) return []
    const card = findCard(venue, productId)
    const { batches, lastGrossPrice } = card
    // A card without batches gives 0, which switches the quantity warning off: there is nothing to
    // compare with.
    const usualQty = batches.at(-1)?.initialQty ?? 0
    const value = arriving(line)
    // The price is per stock unit, and the check for 0 avoids dividing by nothing. 100 zł for 4 kg
    // gives 25.
    const price = value ? roundMoney(lineValue(line) / value) : 0
    const common = { lineIndex, name, unit: card.unit }
    const count = `${qty} ${unit ?? ''}`.trim().replace('.', ',')
    const cost = `${lineValue(line).toFixed(2).replace('.', ',')} zł za ${count}`
    // Both limits are exclusive. After a usual 5 kg, 25 kg passes and 26 kg warns; after a last
    // price of 12, a price of 24 passes and 25 warns.
    const isMuch = usualQty > 0 && value > usualQty * 5
    const isDear = !!lastGrossPrice && price > lastGrossPrice * 2
    return [
      ...(isMuch ? [{ ...common, kind: 'qty' as const, value, usual: usualQty, doc: count }] : []),
      ...(isDear
        ? [
            {
              ...common,
              kind: 'price' as const,
              value: price,
              usual: lastGrossPrice ?? 0,
              doc: cost,
            },
          ]
        : []),
    ]
  })
}

/**
 * Picks the supplier's id, adding the supplier if need be. A new one that has a nip is matched by
 * nip alone, one without by its exact name, so filing twice for the same firm doesn't make two of
 * it.
 */
function supplierFor({ venue, body }: StaffCall<PurchaseDocumentInput>): string | null {
  const { newSupplier, supplierId = null } = body
  if (!newSupplier?.name) return supplierId
  const known = suppliersOf(venue).find(({ nip, name }) =>
    newSupplier.nip ? nip === newSupplier.nip : name === newSupplier.name,
  )
  if (known) return known.id
  const supplier = {
    ...noSupplier,
    id: newId(),
    name: newSupplier.name,
    nip: newSupplier.nip ?? '',
  }
  suppliersOf(venue).push(supplier)
  return supplier.id
}

/** Puts one line on stock, and remembers what it cost. */
function store(
  venue: Venue,
  document: StoredDocument,
  line: PurchaseDocumentLine,
  qty: number,
): StoredDocument['batches'] {
  const { productId, lineNet, lineGross, total } = line
  // A line without a card, or with nothing arriving, leaves no batch. This also keeps the
  // divisions below from dividing by 0.
  if (!productId || !qty) return []
  // Batch prices are per stock unit, not per unit on the document: 42.00 net for 50 kg makes 0.84.
  const unitNet = roundMoney((lineNet ?? total ?? 0) / qty)
  const unitGross = roundMoney((lineGross ?? total ?? 0) / qty)
  const card = bringIn(venue, productId, qty, {
    purchaseDate: document.purchasedAt.slice(0, 10),
    priceBasis: line.priceBasis,
    unitNet,
    unitGross,
    vatCode: line.vatCode,
    vatRate: line.vatRate,
    vatAssumed: line.vatAssumed ?? false,
    sourceKind: document.kind,
    sourceName: document.sellerName,
  })
  // Goods that came for nothing leave the card's remembered price alone.
  if (unitNet) {
    const price = { unitPrice: unitNet, lastGrossPrice: unitGross }
    changeCard(venue, productId, { ...price, unitPriceEstimated: false })
  }
  // Relies on bringIn putting the new batch last on the card. Withdrawing later looks for exactly
  // this id.
  return [{ productId, batchId: card.batches.at(-1)?.id ?? '', qty }]
}

export function fileDocument(call: StaffCall<PurchaseDocumentInput>): StoredDocument {
  const { venue, user, body } = call
  const kind = choiceOf(body.kind, kinds)
  const inputs = body.lines ?? []
  if (!inputs.length) throw new Refusal(400, 'BAD_REQUEST')
  if (kind === 'rr') {
    if (!body.farmerId) throw new Refusal(400, 'RR_NEEDS_FARMER')
    findFarmer(venue, body.farmerId)
  }
  // Two people may have loaded the same invoice.
  if (body.ksefInvoiceId && documentOfInvoice(venue, body.ksefInvoiceId)) {
    throw new Refusal(409, 'KSEF_QR_ALREADY')
  }
  // The first try is refused with the list of warnings. Sending the same document again with
  // confirmWarnings skips the comparison.
  const warnings = body.confirmWarnings ? [] : warningsOf(venue, inputs)
  if (warnings.length) throw new Refusal(409, 'INTAKE_WARNINGS', { warnings })

  // Only an e-invoice brings a currency rate. For any other document nothing is found and the rate
  // is 1.
  const invoice = eInvoicesOf(venue).find(({ id }) => id === body.ksefInvoiceId)
  const { fxRate, currency } = invoice ?? {}
  const lines = inputs.map((line) => lineOf(venue, body, line, fxRate ?? 1))
  // Built after the checks above because building it can add a supplier: a document refused by
  // them leaves no new supplier behind.
  const document: StoredDocument = {
    id: newId(),
    number: nextNumber(venue, kind),
    kind,
    purchasedAt: body.purchasedAt || venueDay(venue),
    place: body.place || null,
    sellerName: body.sellerName || (body.farmerId ? findFarmer(venue, body.farmerId).name : null),
    supplierId: supplierFor(call),
    farmerId: body.farmerId ?? null,
    ksefInvoiceId: body.ksefInvoiceId ?? null,
    rawText: body.rawText ?? '',
    total: sumMoney(lines.map(({ total }) => total ?? 0)),
    ...(fxRate && { currency, fxRate }),
    createdAt: new Date().toISOString(),
    createdByUserId: user.id,
    lines,
    batches: [],
    sameDeliveryAsOrderId: body.sameDeliveryAsOrderId,
  }
  // Goods that already came with an order must not be counted a second time. The document then
  // keeps an empty list of batches, and withdrawing it takes nothing off the stock.
  if (!body.sameDeliveryAsOrderId) {
    document.batches = lines.flatMap((line, index) => {
      // Lines were made from inputs one for one, so the index matches. The input is needed because
      // stockQty isn't kept on the finished line.
      const input = inputs[index]
      return input ? store(venue, document, line, arriving(input)) : []
    })
  }
  documentsOf(venue).unshift(document)
  stockChanged(call)
  // Whoever waits for the supplier's order sees that its goods may have come.
  const isAwaited = ordersOf(venue).some(
    ({ status, supplierId }) => status === 'sent' && supplierId === document.supplierId,
  )
  if (isAwaited) call.publish('orders.changed')
  return document
}

/** Takes a document back with its goods, unless some of them are eaten. */
export function withdraw(call: StaffCall, document: StoredDocument) {
  const { venue, user } = call
  const pieces = document.batches.map(({ productId, batchId, qty }) => {
    const card = findCard(venue, productId)
    return { card, qty, batch: card.batches.find(({ id }) => id === batchId) }
  })
  const consumed = pieces.flatMap(({ card, qty, batch }) => {
    // A batch that is no longer on the card counts as used up. With 5 kg filed and 3.8 kg left,
    // 1.2 kg was used.
    const used = round3(qty - (batch?.qty ?? 0))
    return used > 0 ? { name: card.name, used, unit: card.unit } : []
  })
  // Everything is checked before the first card is changed, so a document is taken back whole or
  // not at all.
  if (consumed.length) throw new Refusal(409, 'INTAKE_BATCH_USED', { consumed })
  for (const { card, batch } of pieces) {
    // Read afresh for each piece: when two lines went to the same card, the second must start from
    // what the first left.
    const { quantity, batches } = findCard(venue, card.id)
    changeCard(venue, card.id, {
      quantity: round3(quantity - (batch?.qty ?? 0)),
      batches: batches.filter(({ id }) => id !== batch?.id),
    })
  }
  // The document stays in the book and is only marked.
  document.withdrawnAt = new Date().toISOString()
  document.withdrawnByName = user.firstName
  stockChanged(call)
}
