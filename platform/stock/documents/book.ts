/*
 * Stores a venue's purchase documents and turns them into the records that clients get. Sums,
 * farmer, buyer and invoice number aren't stored but worked out at each reading from the lines and
 * the neighbouring books. Batches and the link to an order are left out of the view. Withdrawn
 * documents can stay in the list with a mark, so a lookup by invoice has to pass over them.
 */
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { rrRate } from '../../../src/stock/documents/lineVat.ts'
import type {
  PurchaseDocument,
  PurchaseDocumentKind,
} from '../../../src/stock/documents/records.ts'
import { Refusal } from '../../server/endpoint.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { eInvoicesOf } from './eInvoices.ts'
import { buyerOf, findFarmer } from './farmers.ts'
import { seedDocuments } from './seed.ts'

type Computed =
  | 'farmer'
  | 'buyer'
  | 'ksefInvoiceNumber'
  | 'netTotal'
  | 'vatTotal'
  | 'grossTotal'
  | 'totalDue'
  | 'rrRefund'

export interface StoredDocument extends Omit<PurchaseDocument, Computed> {
  /** What it put on stock: the card's batch, by the line's id. */
  batches: { productId: string; batchId: string; qty: number }[]
  /**
   * While a document that isn't withdrawn names an order here, that order is no longer offered
   * among the received ones.
   */
  sameDeliveryAsOrderId?: string | null
}

/** The newest first. */
export const documentsOf = stateOf((venue: Venue) => seedDocuments(venue))

export function findDocument(venue: Venue, id: unknown): StoredDocument {
  const document = documentsOf(venue).find((one) => one.id === id)
  if (!document) throw new Refusal(404, 'NOT_FOUND')
  return document
}

/** The document that came with an invoice, or was settled by it. */
export function documentOfInvoice(venue: Venue, invoiceId: string) {
  return documentsOf(venue).find(
    ({ ksefInvoiceId, withdrawnAt }) => ksefInvoiceId === invoiceId && !withdrawnAt,
  )
}

/**
 * Counts within one kind and includes withdrawn documents, so a withdrawn 2 is still followed by 3
 * and its number isn't given out again.
 */
export function nextNumber(venue: Venue, kind: PurchaseDocumentKind): string {
  return String(documentsOf(venue).filter((one) => one.kind === kind).length + 1)
}

export function documentView(venue: Venue, document: StoredDocument): PurchaseDocument {
  const { batches: _batches, sameDeliveryAsOrderId: _order, ...record } = document
  const { kind, lines, total, farmerId, ksefInvoiceId } = record
  // An internal document reports null for its three sums, which is not the same as 0. For the
  // other kinds, a line that lacks a figure adds 0.
  const hasVat = kind !== 'internal'
  const sum = (part: 'lineNet' | 'lineVat' | 'lineGross') =>
    hasVat ? sumMoney(lines.map((line) => line[part] ?? 0)) : null
  // Rounded before it is added, so that the total and the refund shown make up exactly the amount
  // due. Only the 'rr' kind passes it on.
  const rrRefund = roundMoney(total * rrRate)
  const invoice = eInvoicesOf(venue).find(({ id }) => id === ksefInvoiceId)
  return {
    ...record,
    netTotal: sum('lineNet'),
    vatTotal: sum('lineVat'),
    grossTotal: sum('lineGross'),
    ...(kind === 'rr' && { rrRefund, totalDue: roundMoney(total + rrRefund) }),
    ...(farmerId && { farmer: findFarmer(venue, farmerId), buyer: buyerOf(venue) }),
    ...(kind === 'wz' && invoice && { ksefInvoiceNumber: invoice.invoiceNumber }),
  }
}
