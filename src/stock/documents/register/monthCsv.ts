/*
 * Turns documents into semicolon-separated text, headings first, repeating a document's number,
 * day, place and seller on the row of each of its lines.
 */
import type { Labels } from '@/core/i18n/labels'
import { amountCell, csvText, decimalComma, textCell } from '@/core/csv'
import { vatCsvText } from '../documentTexts'
import type { PurchaseDocument } from '../records'

/** A month's documents for the accountant's program: a row for each line. */
export function monthCsv(labels: Labels, documents: readonly PurchaseDocument[]): string {
  // The order must match the cells below, as nothing else ties a heading to its column.
  const headings = [
    labels.DOC_NUMBER_LABEL,
    labels.DATE_LABEL,
    labels.MARKET_PLACE,
    labels.MARKET_SELLER,
    labels.MARKET_LINES,
    labels.MARKET_QTY,
    labels.UNIT_LABEL,
    labels.MARKET_UNIT_PRICE,
    labels.MARKET_VALUE,
    labels.SUM_NET,
    labels.VAT_RATE_LABEL,
    labels.SUM_VAT,
    labels.SUM_GROSS,
  ]
  // A document without lines yields no row. Names and units go through `textCell`, which defuses
  // formulas; amounts don't, so a correction's minus survives. The rate is written just where the
  // line has a net amount.
  const rows = documents.flatMap(({ number, purchasedAt, place, sellerName, lines }) =>
    lines.map((line) => [
      textCell(number),
      textCell(purchasedAt),
      textCell(place),
      textCell(sellerName),
      textCell(line.name),
      decimalComma(String(line.qty)),
      textCell(line.unit),
      amountCell(line.unitPrice),
      amountCell(line.total),
      amountCell(line.lineNet),
      typeof line.lineNet === 'number' ? textCell(vatCsvText(line)) : '',
      amountCell(line.lineVat),
      amountCell(line.lineGross),
    ]),
  )
  // A month without documents still gives a file with its headings.
  return csvText([headings, ...rows])
}
