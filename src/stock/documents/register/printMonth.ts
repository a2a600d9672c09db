/*
 * Lays out a month's documents as one printed report: a section with a table for each document,
 * then a closing section with just the month's sum. Whether a document has a VAT split decides its
 * columns and its note, and all the documents together decide how the month is summed. The result
 * goes to `printReport` with the window that the caller has opened.
 */
import { dateLocale, formatMonth } from '@/core/i18n/dates'
import { dateFormat } from '@/core/i18n/formatters'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import { sumMoney } from '@/core/money'
import { printReport, type ReportSection } from '@/device/print/papers/printReport'
import { zlotyText } from '../../moneyTexts'
import { documentName, purchaseDocumentKinds } from '../documentKinds'
import { hasVatSplit, vatLabel, vatSumsText } from '../documentTexts'
import type { PurchaseDocument, PurchaseDocumentKind } from '../records'

/** Papers are read for years: their days bear the year. */
function paperDay(day: string): string {
  // Noon UTC, formatted in UTC, keeps the calendar day the same in whatever zone the device is.
  // "2027-01-03" stays the 3rd.
  const noon = new Date(`${day.slice(0, 10)}T12:00:00Z`)
  // A day that can't be parsed is printed as it came, since formatting an invalid date would
  // throw.
  if (Number.isNaN(noon.getTime())) return day
  return dateFormat(dateLocale(), { timeZone: 'UTC' }).format(noon)
}

/**
 * The first line that names a basis speaks for the whole column; if none does, the heading says
 * neither net nor gross.
 */
function priceHeading(labels: Labels, { lines }: PurchaseDocument): string {
  const basis = lines.find(({ priceBasis }) => priceBasis)?.priceBasis
  if (!basis) return labels.MARKET_UNIT_PRICE
  return basis === 'net' ? labels.INTAKE_UNIT_PRICE_NET : labels.INTAKE_UNIT_PRICE_GROSS
}

function sectionOf(labels: Labels, document: PurchaseDocument): ReportSection {
  const { purchasedAt, place, sellerName, lines, total } = document
  const heading = joined(documentName(labels, document), paperDay(purchasedAt), place, sellerName)
  const goods = [labels.MARKET_LINES, labels.MARKET_QTY, labels.UNIT_LABEL]
  // Without a split there are five columns. `numericCols` counts from zero, so 1, 3 and 4 are
  // quantity, unit price and value; a new column shifts them.
  if (!hasVatSplit(document)) {
    return {
      heading,
      columns: [...goods, labels.MARKET_UNIT_PRICE, labels.MARKET_VALUE],
      numericCols: [1, 3, 4],
      rows: lines.map(({ name, qty, unit, unitPrice, total: value }) => [
        name,
        formatNumber(qty),
        unit ?? '',
        zlotyText(unitPrice),
        zlotyText(value),
      ]),
      note: `${labels.MARKET_VALUE}: ${zlotyText(total)}`,
    }
  }
  // With a split there are eight columns. The rate, at index 4, is a text such as an exemption,
  // and so is not among the numeric ones.
  return {
    heading,
    columns: [
      ...goods,
      priceHeading(labels, document),
      labels.VAT_RATE_LABEL,
      labels.SUM_NET,
      labels.SUM_VAT,
      labels.SUM_GROSS,
    ],
    numericCols: [1, 3, 5, 6, 7],
    rows: lines.map((line) => [
      line.name,
      formatNumber(line.qty),
      line.unit ?? '',
      zlotyText(line.unitPrice),
      vatLabel(labels, line),
      zlotyText(line.lineNet),
      zlotyText(line.lineVat),
      zlotyText(line.lineGross),
    ]),
    note: vatSumsText(labels, document),
  }
}

function monthSum(labels: Labels, documents: readonly PurchaseDocument[]): string {
  // An amount that a document lacks counts as zero.
  const sum = (part: 'total' | 'netTotal' | 'vatTotal' | 'grossTotal') =>
    sumMoney(documents.map((document) => document[part] ?? 0))
  // One document without a split turns the whole month to plain totals, because net and VAT sums
  // would leave its money out. The length is checked too, as `every` is true of an empty list; an
  // empty month therefore comes to a plain zero.
  if (!documents.length || !documents.every(hasVatSplit)) return zlotyText(sum('total'))
  return vatSumsText(labels, {
    netTotal: sum('netTotal'),
    vatTotal: sum('vatTotal'),
    grossTotal: sum('grossTotal'),
  })
}

/** A month's documents on paper, with what they come to at the end. */
export function printMonth(
  labels: Labels,
  documents: readonly PurchaseDocument[],
  { kind, month }: { kind: PurchaseDocumentKind; month: string },
  openedWindow: Window | null,
) {
  const { title, list } = purchaseDocumentKinds[kind]
  const monthName = formatMonth(month)
  const sum = {
    columns: [],
    rows: [],
    note: `${labels[list]} — ${monthName}: ${monthSum(labels, documents)}`,
  }
  // Sections keep the order of the given documents; the sum is put after them.
  const sections = documents.map((document) => sectionOf(labels, document))
  printReport(
    `${labels[title]} — ${monthName}`,
    monthName,
    [...sections, sum],
    labels.PRINT_PDF,
    openedWindow,
  )
}
