/*
 * Turns a purchase from a farmer into the ready-made texts of an RR invoice and prints it. The
 * line totals are summed as numbers first, refund and due follow from that one sum, and formatting
 * comes last, so no figure is worked out from a rounded text. The builder is kept apart from the
 * printing, which lets it be checked without a window.
 */
import { numberFormat } from '@/core/i18n/formatters'
import type { Labels } from '@/core/i18n/labels'
import { sumMoney } from '@/core/money'
import { venueDay } from '@/core/time/venueTime'
import { printRrInvoice, type RrInvoiceDoc } from '@/stock/farmers/printRrInvoice'
import { farmerParty } from '../../farmers/farmerPapers'
import { polishMoney } from '../../moneyTexts'
import { amountInWords } from '../amountInWords'
import { rrAmounts } from '../lineVat'
import type { Farmer, FarmerBuyer, PurchaseDocument } from '../records'

interface Parties {
  farmer: Farmer
  buyer: FarmerBuyer
  /** In which the day of its writing is told. */
  timeZone: string
}

/** A purchase from a farmer as the invoice that the venue writes for them: in Polish, by law. */
export function rrInvoiceOf(
  document: PurchaseDocument,
  { farmer, buyer, timeZone }: Parties,
): RrInvoiceDoc {
  const { number, purchasedAt, issueDate, createdAt, lines } = document
  const { declarationSigned, declarationDate: date, agreementDate } = farmer
  // A line without a total counts as zero here and is printed as zero below, so the rows still add
  // up to the net.
  const net = sumMoney(lines.map(({ total }) => total ?? 0))
  const { refund, due } = rrAmounts(net)
  // The year in the number is that of the purchase, not of the issue: number 3 bought on
  // 2026-03-15 gives 3/RR/2026. An empty issue date falls through to the venue's day of creation.
  return {
    number: `${number}/RR/${purchasedAt.slice(0, 4)}`,
    issueDate: issueDate?.slice(0, 10) || venueDay(createdAt || new Date(), timeZone),
    purchaseDate: purchasedAt.slice(0, 10),
    farmer: farmerParty(farmer),
    buyer,
    lines: lines.map(({ name, qty, unit, unitPrice, total }) => ({
      name,
      qty: numberFormat('pl-PL', { maximumFractionDigits: 3 }).format(qty),
      unit: unit ?? '',
      price: polishMoney(unitPrice),
      total: polishMoney(total ?? 0),
    })),
    net: polishMoney(net),
    ratePct: '7%',
    refund: polishMoney(refund),
    gross: polishMoney(due),
    grossWords: amountInWords(due),
    declaration: declarationSigned && date ? { date, agreementDate } : null,
  }
}

export function printRrDocument(labels: Labels, document: PurchaseDocument, parties: Parties) {
  printRrInvoice(rrInvoiceOf(document, parties), labels.PRINT_PDF)
}
