/*
 * Serves purchase documents: lists and exports them, files and withdraws them, and ties them to
 * orders and invoices. Booking and taking back are done by the filing module, while the handlers
 * here filter and join the venue's books. Documents go out through documentView, so the fields
 * meant for the server stay behind. Withdrawn ones remain in the book, which is why several
 * queries have to leave them out themselves.
 */
import { roundMoney } from '../../../src/core/money.ts'
import { runsVenue } from '../../../src/core/session/roles.ts'
import type { PurchaseDocumentInput } from '../../../src/stock/documents/records.ts'
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { goodsReceivers } from '../../venue/rights.ts'
import { ordersOf } from '../orders/book.ts'
import { suppliersOf } from '../suppliers.ts'
import { documentsOf, documentView, findDocument } from './book.ts'
import { eInvoicesOf } from './eInvoices.ts'
import { farmerEndpoints } from './farmers.ts'
import { fileDocument, withdraw } from './filing.ts'
import { readingEndpoints } from './reading.ts'

const week = 7 * 24 * 3_600_000

export const documentEndpoints: Endpoint[] = [
  ...farmerEndpoints,
  ...readingEndpoints,

  goodsReceivers('GET', '/market-intake/months', ({ query, venue }) => {
    const kind = query.get('kind')
    const months = documentsOf(venue)
      .filter((document) => document.kind === kind)
      .map(({ purchasedAt }) => purchasedAt.slice(0, 7))
    // Each month once, the newest first. Sorting as text is sorting by time because the year
    // stands in front: 2026-12 comes before 2027-01.
    return [...new Set(months)].toSorted().toReversed()
  }),

  goodsReceivers('GET', '/market-intake/export', (call) => {
    const { venue, query } = call
    // Oldest first, the reverse of the book and of the list below. Withdrawn documents stay out,
    // with no option to include them.
    return documentsOf(venue)
      .filter(({ kind, withdrawnAt }) => kind === query.get('kind') && !withdrawnAt)
      .filter(({ purchasedAt }) => purchasedAt.startsWith(query.get('month') ?? ''))
      .toReversed()
      .map((document) => documentView(venue, document))
  }),

  /** Orders that came in lately: a delivery note may be about the same goods. */
  goodsReceivers('GET', '/market-intake/received-orders', (call) => {
    const { venue, query } = call
    const supplierId = query.get('supplierId')
    // ISO times in UTC have one fixed form, so comparing them as text with the time of receipt
    // compares the moments.
    const since = new Date(Date.now() - week).toISOString()
    // An order that a document already names isn't offered a second time. Withdrawing that
    // document makes it available again.
    const isBooked = (orderId: string) =>
      documentsOf(venue).some((one) => one.sameDeliveryAsOrderId === orderId && !one.withdrawnAt)
    return ordersOf(venue)
      .filter((order) => order.supplierId === supplierId && (order.receivedAt ?? '') > since)
      .filter(({ id }) => !isBooked(id))
      .map(({ id, receivedAt }) => {
        const supplier = suppliersOf(venue).find((one) => one.id === supplierId)
        return { id, supplierName: supplier?.name ?? null, receivedAt }
      })
  }),

  goodsReceivers('GET', '/market-intake/wz-suppliers', ({ venue }) =>
    suppliersOf(venue)
      .filter(({ isActive, isSelfPurchase }) => isActive && !isSelfPurchase)
      .map(({ id, name }) => ({ id, name })),
  ),

  goodsReceivers('GET', '/market-intake', (call) => {
    const { venue, query } = call
    // Withdrawn documents are left out unless the query asks for them with withdrawn=1; the order
    // is that of the book, newest first.
    return documentsOf(venue)
      .filter(({ kind }) => kind === query.get('kind'))
      .filter(({ withdrawnAt }) => !withdrawnAt || query.get('withdrawn') === '1')
      .filter(({ purchasedAt }) => purchasedAt.startsWith(query.get('month') ?? ''))
      .map((document) => documentView(venue, document))
  }),

  goodsReceivers<PurchaseDocumentInput>('POST', '/market-intake', (call) =>
    documentView(call.venue, fileDocument(call)),
  ),

  goodsReceivers('GET', '/market-intake/:id', ({ venue, params }) =>
    documentView(venue, findDocument(venue, params.id)),
  ),

  staff('DELETE', '/market-intake/:id', (call) => {
    const document = findDocument(call.venue, call.params.id)
    // Whoever runs the venue may withdraw documents of others too; the rest of the staff only what
    // they filed themselves.
    if (!runsVenue(call.role) && document.createdByUserId !== call.user.id) {
      throw new Refusal(403, 'INTAKE_NOT_YOURS')
    }
    // Without this, a second withdrawal would try to take the same goods off the stock again.
    if (document.withdrawnAt) throw new Refusal(409, 'INTAKE_WITHDRAWN')
    withdraw(call, document)
  }),

  goodsReceivers('GET', '/market-intake/:id/invoice-candidates', (call) => {
    const { venue, params } = call
    const { supplierId } = findDocument(venue, params.id)
    // The nip links a document's supplier to the sellers of invoices. A document whose supplier is
    // unknown or has none gets an empty list.
    const nip = suppliersOf(venue).find(({ id }) => id === supplierId)?.nip
    // Invoices held by a document that still stands aren't offered; a withdrawn document releases
    // its invoice.
    const taken = documentsOf(venue)
      .filter(({ withdrawnAt }) => !withdrawnAt)
      .map(({ ksefInvoiceId }) => ksefInvoiceId)
    return eInvoicesOf(venue)
      .filter(({ id, sellerNip }) => nip && sellerNip === nip && !taken.includes(id))
      .map(({ id, invoiceNumber, issueDate, grossTotal, fxRate = 1 }) => {
        // In złoty whatever the currency, so that candidates can be compared: 84 EUR at 4.25
        // becomes 357, and an invoice without a rate keeps its amount.
        return { id, invoiceNumber, issueDate, grossTotal: roundMoney(grossTotal * fxRate) }
      })
  }),

  goodsReceivers<{ ksefInvoiceId?: string }>('POST', '/market-intake/:id/settle', (call) => {
    const { venue, params, body } = call
    const document = findDocument(venue, params.id)
    const invoice = eInvoicesOf(venue).find(({ id }) => id === body.ksefInvoiceId)
    // Only a 'wz' can be settled; another kind gets the same 404 as an unknown invoice.
    if (!invoice || document.kind !== 'wz') throw new Refusal(404, 'NOT_FOUND')
    // Just the link is stored. The view looks up the invoice's number when it is read, and the
    // lines and sums of the document stay as they were.
    document.ksefInvoiceId = invoice.id
    return documentView(venue, document)
  }),

  goodsReceivers('POST', '/market-intake/:id/unsettle', ({ venue, params }) => {
    const document = findDocument(venue, params.id)
    // Takes away only the link, so the goods and prices booked with the document don't change.
    document.ksefInvoiceId = null
    return documentView(venue, document)
  }),
]
