/*
 * Turns what a buyer typed, photographed or loaded into lines that can be filed as a purchase
 * document. Nothing is put on stock here: each path ends in a reading for the person to confirm,
 * with a stock card suggested where one is alike. Typed text is really parsed, while pictures give
 * a sample. Invoices come from the venue's e-invoices, either by the loaded file's name or by
 * number and total, and both ways meet in the same result.
 */
import { sumMoney } from '../../../src/core/money.ts'
import { lineValue } from '../../../src/stock/documents/lineVat.ts'
import type {
  InvoiceLoadResult,
  ReadLine,
  ReceiptReading,
} from '../../../src/stock/documents/records.ts'
import { mostAlike } from '../../recipes/likeness.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { filesOf, textOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'
import { goodsReceivers } from '../../venue/rights.ts'
import { settingsOf } from '../../venue/settings.ts'
import { activeCards } from '../cards.ts'
import { suppliersOf } from '../suppliers.ts'
import { documentOfInvoice, documentsOf } from './book.ts'
import { eInvoicesOf, invoiceCodeBase, type EInvoice } from './eInvoices.ts'

/**
 * When no card is alike the line comes back without a suggestion, and the choice is left open.
 */
function withCard(venue: Venue, line: ReadLine): ReadLine {
  const card = mostAlike(activeCards(venue), line.name)
  return { ...line, ...(card && { suggestedProductId: card.id }) }
}

/**
 * Reads one purchase: an optional verb, amount and unit, then the name, then an optional price.
 * The name takes as little as it can, so that "po 3 zł" at the end is read as the price and not as
 * part of the name.
 */
const said =
  /^(?:kupi\p{L}+\s+)?(?:(?<qty>\d+(?:[.,]\d+)?)\s*)?(?:(?<unit>kg|g|l|ml|szt\.?|opak\.?|pęcz\p{L}*|sztuk\p{L}*|kilo\p{L}*|litr\p{L}*|mililitr\p{L}*)\s+)?(?<name>.+?)(?:\s+(?<how>po|za)\s+(?<price>\d+(?:[.,]\d+)?)\s*(?:zł\p{L}*)?)?$/iu

const number = (text: string) => Number(text.replace(',', '.'))

/** "5 kg ziemniaków po 3 zł, koperek za 4 zł" */
export function readPurchases(text: string): ReadLine[] {
  // A comma before a digit is a decimal comma and doesn't split, so "1,5 kg cebuli, koperek" makes
  // two parts and not three.
  const parts = text.split(/\n|;|,(?!\d)|\si\s/).map((part) => part.trim())
  return parts.flatMap((part) => {
    // Without an amount one piece is meant. The example above gives 5 kg with a unit price of 3,
    // and one koperek with a total of 4.
    const { qty = '1', unit, name, how, price } = said.exec(part)?.groups ?? {}
    if (!name) return []
    const cost =
      price === undefined ? {} : { [how === 'po' ? 'unitPrice' : 'total']: number(price) }
    // Any form of the word for a bunch becomes "pęczek"; other units are kept as written, in lower
    // case.
    const counted = unit?.toLowerCase().replace(/^pęcz.*/, 'pęczek')
    return { name, qty: number(qty), ...(counted && { unit: counted }), ...cost }
  })
}

/** Pictures aren't read here: every one shows the same receipt, or the same delivery note. */
function sampleReading(venue: Venue, isDelivery: boolean): ReceiptReading {
  const firms = suppliersOf(venue).filter((one) => one.isActive && !one.isSelfPurchase)
  const supplierOptions = firms.map(({ id, name }) => ({ id, name }))
  const lines: ReadLine[] = [
    { name: 'Ziemniaki worek', qty: 2, unit: 'szt', unitPrice: 42, vatRate: '5%' },
    { name: 'Masło extra 200 g', qty: 10, unit: 'szt', unitPrice: 7.49, vatRate: '5%' },
    { name: 'Gin 0,5 l', qty: 1, unit: 'szt', unitPrice: 52, vatRate: '23%' },
    { name: 'Świece zapachowe', qty: 3, unit: 'szt', total: 29.97, vatRate: 'A' },
  ]
  const read = lines.map((line) => withCard(venue, line))
  // The venue keeps larger bottles than the one that was bought.
  const [, , gin] = read
  // The gin is found by its place as the third line, so the sample lines can't be reordered
  // without changing this. The mismatch makes sense only next to a suggested card.
  if (gin?.suggestedProductId) {
    gin.packMismatch = { cardPer: 700, cardUnit: 'ml', docPer: 500, docUnit: 'ml' }
  }
  const total = sumMoney(lines.map((line) => lineValue(line)))
  const date = venueDay(venue)
  return {
    receipt: isDelivery
      ? { store: 'Zielony Targ', date, total, docNumber: 'WZ 311/2027', supplierOptions }
      : { store: 'Targ przy Polnej', date, total, supplierOptions },
    lines: read,
    rawText: lines.map(({ name, qty }) => `${name} ${qty}`).join('\n'),
  }
}

function loaded(venue: Venue, invoice: EInvoice): InvoiceLoadResult {
  const { sellerName, sellerNip, issueDate, invoiceNumber, grossTotal, currency, type } = invoice
  // Matched by nip, not by name. An unknown seller still loads, under the name on the invoice and
  // with no supplier id.
  const supplier = suppliersOf(venue).find(({ nip }) => nip === sellerNip)
  const receipt = {
    store: sellerName,
    supplierName: supplier?.name ?? sellerName,
    supplierId: supplier?.id ?? null,
    nip: sellerNip,
    date: issueDate,
    docNumber: invoiceNumber,
    grossTotal,
    currency,
    ksefId: invoice.id,
    invoiceType: type,
  }
  const booked = documentOfInvoice(venue, invoice.id)
  // An invoice that is already in the book comes back with its document instead of lines, so it
  // isn't offered for filing again.
  if (booked) {
    const { kind, number: no, purchasedAt } = booked
    return { status: 'already', receipt, already: { kind, number: no, purchasedAt } }
  }
  // Delivery notes of this supplier that still wait for an invoice. For an unknown supplier the id
  // is undefined, which doesn't equal the null of documents without a supplier, so none are
  // offered.
  const openWz = documentsOf(venue).filter(
    ({ kind, ksefInvoiceId, supplierId, withdrawnAt }) =>
      kind === 'wz' && !ksefInvoiceId && !withdrawnAt && supplierId === supplier?.id,
  )
  return {
    status: 'loaded',
    receipt,
    lines: invoice.lines.map((line) => withCard(venue, line)),
    openWz: openWz.map(({ id, number: no, place, purchasedAt }) => {
      return { id, number: no, place, purchasedAt }
    }),
  }
}

/** After three wrong numbers the state's system gives no more answers. */
const wrongTriesOf = stateOf((_venue: Venue) => ({ count: 0 }))

function checkHasNip(venue: Venue) {
  if (!settingsOf(venue).nip) throw new Refusal(409, 'KSEF_QR_VENUE_NO_NIP')
}

interface Verification {
  qrUrl?: string
  invoiceNumber?: string | null
  grossTotal?: number | null
}

function verify(venue: Venue, { qrUrl, invoiceNumber, grossTotal }: Verification) {
  const draft = { qrUrl, invoiceNumber, grossTotal }
  // Missing data asks for more without counting as a wrong try. A total of 0 counts as missing.
  if (!invoiceNumber || !grossTotal) return { status: 'needs', reason: 'DATA', draft }
  const tries = wrongTriesOf(venue)
  // Checked before the search, so once three tries have failed even the right number is refused.
  if (tries.count >= 3) throw new Refusal(409, 'KSEF_QR_LOCKED')
  const invoice = eInvoicesOf(venue).find(
    (one) => one.invoiceNumber === invoiceNumber && one.grossTotal === grossTotal,
  )
  if (invoice) {
    // A hit clears the count: two misses and then a hit leave three new tries.
    tries.count = 0
    return loaded(venue, invoice)
  }
  tries.count += 1
  return { status: 'needs', reason: 'REJECTED', draft }
}

async function loadInvoice(venue: Venue, files: readonly File[]): Promise<InvoiceLoadResult> {
  // Only the first file is looked at.
  const [file] = files
  if (!file) throw new Refusal(400, 'BAD_REQUEST')
  const name = file.name.toLowerCase()
  if (name.endsWith('.xml')) {
    if (!(await file.text()).includes('Faktura')) throw new Refusal(422, 'KSEF_QR_BAD_XML')
    // Goes by position: the venue's first three e-invoices must stay in this order. The file's
    // name picks one, with "eur" tested before "kor", and any other XML gets the first.
    const [usual, foreign, correcting] = eInvoicesOf(venue)
    const invoice = name.includes('eur') ? foreign : name.includes('kor') ? correcting : usual
    if (invoice) return loaded(venue, invoice)
  }
  if (name.endsWith('.pdf')) {
    // A PDF gives only the code's address; number and total stay null, and the person has to fill
    // them in for verify.
    const draft = { qrUrl: `${invoiceCodeBase}ksef-1`, invoiceNumber: null, grossTotal: null }
    return { status: 'needs', reason: 'DATA', draft }
  }
  return { status: 'needs', reason: 'NO_QR', draft: {} }
}

export const readingEndpoints: Endpoint[] = [
  goodsReceivers<{ text?: string }>('POST', '/market-intake/parse', ({ body, venue }) => {
    const lines = readPurchases(textOf(body.text))
    return { lines: lines.map((line) => withCard(venue, line)) }
  }),

  goodsReceivers<{ files?: unknown }>('POST', '/market-intake/receipt-parse', ({ body, venue }) => {
    const names = filesOf(body.files).map(({ name }) => name.toLowerCase())
    if (!names.length) throw new Refusal(400, 'BAD_REQUEST')
    // One unreadable picture refuses the whole set.
    if (names.some((name) => name.includes('nieczytelne'))) {
      throw new Refusal(422, 'RECEIPT_UNREADABLE')
    }
    const isDelivery = names.some((name) => name.includes('wz'))
    return sampleReading(venue, isDelivery)
  }),

  goodsReceivers<{ files?: unknown }>('POST', '/market-intake/invoice-load', ({ venue, body }) => {
    checkHasNip(venue)
    return loadInvoice(venue, filesOf(body.files))
  }),

  goodsReceivers<Verification>('POST', '/market-intake/invoice-verify', ({ venue, body }) => {
    checkHasNip(venue)
    return verify(venue, body)
  }),
]
