/*
 * Turns the ready-made texts of an RR invoice into HTML and opens it as the farmer's original and
 * the buyer's copy. The body runs from the head through the parties, the goods and the sums to the
 * signatures. Between them stands either a reference to an earlier declaration or the framed
 * statement itself. Nothing is calculated here, so the amounts must agree before they arrive.
 */
import { tableOf } from '../../device/print/documentBody'
import { escapeHtml, isoDateToDotted } from '../../device/print/documentText'
import {
  boldDay,
  farmerParties,
  farmerSignature,
  framedStatement,
  openCopies,
  signatureLines,
  type BuyerParty,
  type FarmerParty,
} from './farmerDocument'

export interface RrInvoiceDoc {
  number: string
  /** YYYY-MM-DD */
  issueDate: string
  purchaseDate: string
  farmer: FarmerParty
  buyer: BuyerParty
  /**
   * Quantities and amounts come as text and are printed as given; rounding and number format are
   * the caller's business.
   */
  lines: { name: string; qty: string; unit: string; price: string; total: string }[]
  /** The produce without the refund. */
  net: string
  /** Such as "7%". */
  ratePct: string
  refund: string
  gross: string
  grossWords: string
  /** The farmer's one declaration for good; without it the invoice carries the statement. */
  declaration?: { date: string; agreementDate?: string | null } | null
}

/** The invoice that the venue writes for a farmer without VAT. */
export function printRrInvoice(
  doc: RrInvoiceDoc,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  const { number, lines, farmer, buyer, declaration } = doc
  // The order must match the cells built below. The indexes 0, 2, 4 and 5 given to tableOf count
  // along it: number, quantity, price and value.
  const columns = [
    'Lp.',
    'Nazwa produktu rolnego',
    'Ilość',
    'J.m.',
    'Cena jedn. bez zwrotu',
    'Wartość bez zwrotu',
  ]
  // Rows are numbered from 1 in the order of the lines, since the index starts at 0.
  const rows = lines.map(({ name, qty, unit, price, total }, index) => ({
    cells: [index + 1, name, qty, unit, price, total],
  }))
  const body = [
    headHtml(doc),
    farmerParties(farmer, buyer),
    tableOf(columns, rows, [0, 2, 4, 5]),
    sumsHtml(doc),
    `<p class="words">Słownie: <b>${escapeHtml(doc.grossWords)}</b></p>`,
    declaration ? referenceHtml(declaration) : framedStatement('Oświadczenie dostawcy'),
    signatureLines([
      farmerSignature,
      'czytelny podpis osoby uprawnionej do wystawienia faktury (nabywca)',
    ]),
  ]
  openCopies(
    `Faktura VAT RR ${number}`,
    ['Oryginał — dla dostawcy (rolnika)', 'Kopia — dla nabywcy'],
    body.join(''),
    printLabel,
    openedWindow,
  )
}

function headHtml({ number, issueDate, purchaseDate }: RrInvoiceDoc): string {
  // The last piece closes three elements: the line with the date, the meta block and the head.
  return [
    '<div class="head"><div><h1>Faktura VAT RR</h1>',
    '<p>nabycie produktów rolnych od rolnika ryczałtowego</p></div>',
    `<div class="meta"><b>Nr ${escapeHtml(number)}</b>`,
    `<div>Data wystawienia: ${boldDay(issueDate)}</div>`,
    `<div>Data nabycia: ${boldDay(purchaseDate)}</div></div></div>`,
  ].join('')
}

function sumsHtml({ net, ratePct, refund, gross }: RrInvoiceDoc): string {
  // The style goes into both tags unescaped and right behind the tag name, so it has to be a fixed
  // text that starts with a space, as ' class="due"' does.
  const sum = (label: string, value: string, style = '') =>
    `<span${style}>${escapeHtml(label)}</span><b${style}>${escapeHtml(value)}</b>`
  return [
    '<div class="sums">',
    sum('Wartość produktów bez kwoty zryczałtowanego zwrotu:', net),
    sum(`Zryczałtowany zwrot podatku (${ratePct}):`, refund),
    sum('Kwota należności ogółem:', gross, ' class="due"'),
    '</div>',
  ].join('')
}

function referenceHtml({ date, agreementDate }: NonNullable<RrInvoiceDoc['declaration']>): string {
  const agreement = agreementDate
    ? `, w związku z umową z dnia ${isoDateToDotted(agreementDate)}`
    : ''
  // The sentence is put together as plain text and escaped once at the end. Markup inside it would
  // be printed literally, which is why the dates aren't set with boldDay here.
  const text = `Oświadczenie dostawcy o statusie rolnika ryczałtowego (art. 116 ust. 3 ustawy o VAT) zostało złożone jednorazowo w odrębnym dokumencie z dnia ${isoDateToDotted(date)}${agreement} — art. 116 ust. 4 ustawy o VAT.`
  return `<p class="reference">${escapeHtml(text)}</p>`
}
