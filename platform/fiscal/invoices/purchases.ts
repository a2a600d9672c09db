/*
 * Shows suppliers' e-invoices with amounts worked out from their lines, and keeps what the office
 * decided about each one. The invoices are read from eInvoicesOf on each request and aren't
 * changed here; the decisions sit in a map by invoice id, and listed joins the two. The endpoint
 * for one invoice adds the lines to that same summary, so its net total matches what the list
 * shows.
 */
import type { KsefInvoiceLine, KsefPurchaseInvoice } from '../../../src/fiscal/invoices/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import type { Endpoint } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import { choiceOf } from '../../server/inputs.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { eInvoicesOf, type EInvoice } from '../../stock/documents/eInvoices.ts'
import { dayLater } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'

type Status = KsefPurchaseInvoice['status']

/** What the office has made of the invoices; the others are new. */
const statusesOf = stateOf((_venue: Venue) => new Map<string, Status>())

const daysToPay = 14

function linesOf({ id, lines }: EInvoice): KsefInvoiceLine[] {
  // Ids come from the position, so the second line of invoice "x" is "x-2"; reordering the lines
  // would give them other ids. A line without a price counts as 0.
  return lines.map(({ name, qty, unit, unitPrice, vatRate }, index) => ({
    id: `${id}-${index + 1}`,
    lineNo: index + 1,
    name,
    qty,
    unit,
    netValue: roundMoney(qty * (unitPrice ?? 0)),
    vatRate,
  }))
}

function listed(venue: Venue, invoice: EInvoice): KsefPurchaseInvoice {
  const { id, invoiceNumber, sellerName, sellerNip, issueDate, grossTotal, currency } = invoice
  // Net is the sum of line values that are already rounded, and tax is what remains of the gross,
  // so the two add up to it: lines of 10.00 and 5.50 with a gross of 19.07 give 15.50 net and 3.57
  // tax.
  const netTotal = sumMoney(linesOf(invoice).map(({ netValue }) => netValue ?? 0))
  return {
    id,
    invoiceNumber,
    ksefNumber: `${sellerNip}-${issueDate.replaceAll('-', '')}-${id.toUpperCase()}`,
    sellerName,
    sellerNip,
    issueDate,
    paymentDue: dayLater(issueDate, daysToPay),
    netTotal,
    vatTotal: roundMoney(grossTotal - netTotal),
    grossTotal,
    currency,
    status: statusesOf(venue).get(id) ?? 'new',
  }
}

/** What suppliers have sent by the state's system. */
export const purchaseEndpoints: Endpoint[] = [
  management('GET', '/ksef/purchases', ({ venue, query }) =>
    eInvoicesOf(venue)
      .slice(0, Number(query.get('limit')) || 100)
      .map((invoice) => listed(venue, invoice)),
  ),

  management('GET', '/ksef/purchases/:id', ({ venue, params }): KsefPurchaseInvoice => {
    const invoice = findById(eInvoicesOf(venue), params.id)
    return { ...listed(venue, invoice), lines: linesOf(invoice) }
  }),

  management<{ status?: unknown }>('PATCH', '/ksef/purchases/:id/status', (call) => {
    // The id is taken from the invoice that was found, not from the path, so an unknown id can't
    // leave a status in the map.
    const { id } = findById(eInvoicesOf(call.venue), call.params.id)
    statusesOf(call.venue).set(id, choiceOf(call.body.status, ['received', 'ignored']))
  }),
]
