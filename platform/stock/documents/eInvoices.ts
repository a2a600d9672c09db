/*
 * Supplies the sample invoices that purchase documents can be booked from or settled by. A new
 * venue has none; elsewhere three share one seller and the venue's current day as issue date, and
 * differ in currency and type. Their lines carry net prices, from which the gross totals follow.
 */
import type { ReadLine } from '../../../src/stock/documents/records.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { venueDay } from '../../venue/clock.ts'

/** A purchase invoice in the state's system, as its seller sent it. */
export interface EInvoice {
  id: string
  invoiceNumber: string
  issueDate: string
  sellerName: string
  sellerNip: string
  /**
   * In the invoice's own currency. For złoty it is multiplied by the rate, which is missing on PLN
   * invoices and then counts as 1.
   */
  grossTotal: number
  currency: string
  /** Złoty for one unit of the currency. */
  fxRate?: number
  type: 'VAT' | 'KOR'
  lines: ReadLine[]
}

/** What the sample invoice's code says, for whoever scans it. */
export const invoiceCodeBase = 'https://ksef.example/invoice/'

export const eInvoicesOf = stateOf((venue: Venue): EInvoice[] => {
  if (venue.isNew) return []
  const issueDate = venueDay(venue)
  const seller = { sellerName: 'Hurtownia Smakosz', sellerNip: '9542583988', issueDate }
  // 2 × 182.50 + 10 × 12.40 = 489 net, and 5% on top makes the 513.45 of the first invoice.
  const lines = [
    { name: 'Oliwa z oliwek 5 l', qty: 2, unit: 'szt', unitPrice: 182.5, vatRate: '5' },
    { name: 'Ryż arborio', qty: 10, unit: 'kg', unitPrice: 12.4, vatRate: '5' },
  ]
  // The ids are fixed, not generated, so a document can refer to them. The totals of the other two
  // follow their lines as well: 20 × 4 = 80 makes 84 EUR, which is 357 zł at 4.25, and 12.40 makes
  // 13.02.
  return [
    {
      ...seller,
      id: 'ksef-1',
      invoiceNumber: 'FS/118/2027',
      grossTotal: 513.45,
      currency: 'PLN',
      type: 'VAT',
      lines,
    },
    {
      ...seller,
      id: 'ksef-2',
      invoiceNumber: 'INV-2027-044',
      grossTotal: 84,
      currency: 'EUR',
      fxRate: 4.25,
      type: 'VAT',
      lines: [{ name: 'Ryż arborio', qty: 20, unit: 'kg', unitPrice: 4, vatRate: '5' }],
    },
    {
      ...seller,
      id: 'ksef-3',
      invoiceNumber: 'KOR/7/2027',
      grossTotal: 13.02,
      currency: 'PLN',
      type: 'KOR',
      lines: [{ name: 'Ryż arborio', qty: 1, unit: 'kg', unitPrice: 12.4, vatRate: '5' }],
    },
  ]
})
