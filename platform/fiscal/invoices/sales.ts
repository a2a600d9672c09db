/*
 * Issues invoices for receipts that carry a buyer's tax number, and plays the state's answer to
 * them. The venue's Sales holds the invoices, the receipts marked as external and the decision in
 * force. issue stores a pending invoice, and decide settles it later, from the timer or from the
 * simulation, whichever comes first. An invoice doesn't hold the receipt's lines, so its XML is
 * built by looking the receipt up again.
 */
import type {
  KsefReceiptCandidate,
  KsefSalesInvoice,
} from '../../../src/fiscal/invoices/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { Refusal, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import { sim, type Simulation } from '../../server/simulation.ts'
import { newId, stateOf, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'
import { settingsOf } from '../../venue/settings.ts'
import { printerOf } from '../printer.ts'
import type { Receipt } from '../receiptRecord.ts'
import { findReceipt } from '../receipts.ts'
import { grossByLetter, taxIn } from '../vat.ts'
import { sendsInvoices } from './access.ts'
import { confirmationXml, invoiceXml } from './xml.ts'

interface StoredInvoice extends KsefSalesInvoice {
  receiptId: string
}

/**
 * decide copies these fields over the invoice as they are, so whatever is added here overwrites
 * the invoice's own value.
 */
type Decision = Pick<KsefSalesInvoice, 'status' | 'statusDescription'>

interface Sales {
  invoices: StoredInvoice[]
  /** Receipts whose invoice comes from elsewhere. */
  external: Set<string>
  /** What the state makes of invoices. */
  decision: Decision
}

/**
 * Milliseconds that an invoice stays pending unless the simulation decides sooner.
 */
const decidedAfter = 3000

export const salesOf = stateOf((_venue: Venue): Sales => {
  return { invoices: [], external: new Set(), decision: { status: 'accepted' } }
})

/** An invoice that never got through leaves its receipt without one. */
function hasInvoice(venue: Venue, receiptId: string): boolean {
  // A pending invoice counts too, which keeps a second one from being issued while the first
  // waits. With status 'error' the receipt is free again and returns to the candidates.
  return salesOf(venue).invoices.some(
    (invoice) => invoice.receiptId === receiptId && invoice.status !== 'error',
  )
}

function listed({ id, number, createdAt, buyerNip = '', total }: Receipt): KsefReceiptCandidate {
  // Rounding is needed because 19.99 * 100 comes to slightly less than 1999 in floating point.
  return { receiptId: id, number, createdAt, buyerNip, totalGrosze: Math.round(total * 100) }
}

/** Those with a buyer's tax number, newest first. */
function companyReceipts(venue: Venue, isWanted: (id: string) => boolean) {
  // New receipts are pushed to the end of the printer's list, so it is turned round; toReversed
  // works on a copy. Receipts from the book of visits aren't offered here, though findReceipt
  // would find them.
  return printerOf(venue)
    .receipts.filter(({ id, buyerNip }) => buyerNip && isWanted(id))
    .toReversed()
    .map(listed)
}

function decide(venue: Venue, invoice: StoredInvoice) {
  const { decision } = salesOf(venue)
  // The first answer stands: when the simulation has already settled an invoice, the timer finds
  // it no longer pending and leaves it alone.
  if (invoice.status !== 'pending') return
  Object.assign(invoice, decision)
  if (decision.status !== 'accepted') return
  // The number carries the venue's day on which the invoice was made, not the day of the decision:
  // 2024-05-07 becomes 20240507.
  const day = venueDay(venue, new Date(invoice.createdAt)).replaceAll('-', '')
  invoice.ksefNumber = `${settingsOf(venue).nip}-${day}-${invoice.id.slice(0, 6).toUpperCase()}`
}

function checkIssuable(venue: Venue, receipt: Receipt) {
  // sendsInvoices is also false when the token belongs to another tax number, so choosing
  // 'morenta' as issuer isn't enough by itself.
  if (settingsOf(venue).invoiceIssuer !== 'morenta' || !sendsInvoices(venue)) {
    throw new Refusal(409, 'KSEF_NOT_CONFIGURED')
  }
  if (!receipt.buyerNip) throw new Refusal(409, 'KSEF_RECEIPT_NO_NIP')
  // Only 'waiting' is refused here; receipts with status 'plu' or 'emerg' may have an invoice.
  if (receipt.status === 'waiting') throw new Refusal(409, 'KSEF_RECEIPT_NOT_OK')
  if (hasInvoice(venue, receipt.id)) throw new Refusal(409, 'KSEF_ALREADY_ISSUED')
  if (salesOf(venue).external.has(receipt.id)) throw new Refusal(409, 'KSEF_MARKED_EXTERNAL')
}

function issue({ world, venue, body, publish }: StaffCall<{ receiptId?: unknown }>) {
  const receipt = findReceipt(venue, body.receiptId)
  // Throws before anything is stored or published, so a refused call leaves no trace in the list
  // or its numbering.
  checkIssuable(venue, receipt)
  const { invoices } = salesOf(venue)
  const { id: receiptId, total, buyerNip = '', buyerName = '' } = receipt
  // Tax is worked out for each letter and then summed. Net is the rest of the total, so both add
  // up to the gross: a total of 123 with 23 of tax leaves 100.
  const vatTotal = sumMoney(
    grossByLetter([receipt]).map(({ letter, gross }) => taxIn(gross, letter)),
  )
  // "2024-05" becomes "2024/05", so with two invoices stored the next is FV/2024/05/3. The count
  // runs over the venue's invoices of all months and doesn't start again with a new one.
  const month = venueDay(venue).slice(0, 7).replace('-', '/')
  const invoice: StoredInvoice = {
    id: newId(),
    receiptId,
    invoiceNumber: `FV/${month}/${invoices.length + 1}`,
    status: 'pending',
    buyerName,
    buyerNip,
    netTotal: roundMoney(total - vatTotal),
    vatTotal,
    grossTotal: total,
    currency: 'PLN',
    createdAt: new Date().toISOString(),
  }
  // Goes to the front, because the sales list is sent in stored order. decide later changes this
  // same object, which is how the answer reaches the list.
  invoices.unshift(invoice)
  publish('invoice.changed')
  // The answer comes when this call is long over.
  setTimeout(() => {
    decide(venue, invoice)
    world.events.publish('invoice.changed', undefined, { venueId: venue.id })
  }, decidedAfter).unref()
  // A copy, so that the later decision doesn't change what the caller was given. The timer is
  // unreferenced and doesn't keep the process alive by itself.
  return { ...invoice }
}

export const salesEndpoints: Endpoint[] = [
  management('GET', '/ksef/sales', ({ venue }) => salesOf(venue).invoices),

  management('GET', '/ksef/sales/candidates', ({ venue }) => {
    const { external } = salesOf(venue)
    return companyReceipts(venue, (id) => !external.has(id) && !hasInvoice(venue, id))
  }),

  management('GET', '/ksef/sales/external', ({ venue }) =>
    companyReceipts(venue, (id) => salesOf(venue).external.has(id)),
  ),

  management<{ receiptId?: unknown }>('POST', '/ksef/sales/issue', issue),

  management<{ receiptId?: unknown }>('POST', '/ksef/sales/external', (call) => {
    const { id } = findReceipt(call.venue, call.body.receiptId)
    // Together with the check in checkIssuable, this keeps a receipt from having both an invoice
    // here and one from elsewhere. Marking it twice changes nothing, as the marks are a set.
    if (hasInvoice(call.venue, id)) throw new Refusal(409, 'KSEF_ALREADY_ISSUED')
    salesOf(call.venue).external.add(id)
    call.publish('invoice.changed')
  }),

  management('DELETE', '/ksef/sales/external/:receiptId', ({ venue, params, publish }) => {
    // Once the mark is gone, the receipt is a candidate again if it has a buyer's tax number and
    // no invoice.
    salesOf(venue).external.delete(String(params.receiptId))
    publish('invoice.changed')
  }),

  management('GET', '/ksef/sales/:id/xml', ({ venue, params }) => {
    const invoice = findById(salesOf(venue).invoices, params.id)
    const { items } = findReceipt(venue, invoice.receiptId)
    return { xml: invoiceXml(settingsOf(venue), invoice, items) }
  }),

  management('GET', '/ksef/sales/:id/upo', ({ venue, params }) => {
    const invoice = findById(salesOf(venue).invoices, params.id)
    // decide gives a ksefNumber to accepted invoices alone, and the confirmation needs it.
    return { upo: invoice.status === 'accepted' ? confirmationXml(invoice) : '' }
  }),
]

export const invoiceSimulations: Simulation[] = [
  /** The state decides now on every invoice that waits, and so on those that follow. */
  sim<Partial<Decision> & { description?: string }>('/ksef/decide', ({ venue, body, publish }) => {
    const { status = 'accepted', description } = body
    const sales = salesOf(venue)
    // Must be set before the loop, since decide reads the decision from the venue's state.
    // Invoices that are already settled keep theirs.
    sales.decision = { status, statusDescription: description }
    for (const invoice of sales.invoices) decide(venue, invoice)
    publish('invoice.changed')
  }),
]
