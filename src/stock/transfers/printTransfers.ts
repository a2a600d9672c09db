import { formatMonth } from '@/core/i18n/dates'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { printReport, type ReportSection } from '@/device/print/papers/printReport'
import { zlotyText } from '../moneyTexts'
import type { StockTransfer } from './records'
import {
  directionText,
  lineQuantity,
  newCardText,
  transferDetails,
  transferTotals,
} from './transferTexts'

/** A month's transfers on paper, in the order in which they were made. */
export function printTransfers(
  labels: Labels,
  transfers: readonly StockTransfer[],
  { month, venueName }: { month: string; venueName: string | null | undefined },
) {
  const monthName = formatMonth(month)
  // The list comes newest first. `toReversed` makes a copy, so the caller's list keeps its order.
  const sections = transfers.toReversed().map((transfer): ReportSection => ({
    heading: transferDetails(labels, transfer, directionText(labels, transfer)),
    count: false,
    columns: [labels.PROD_NAME, labels.MARKET_QTY, labels.MARKET_VALUE],
    numericCols: [1, 2],
    rows: transfer.lines.map((line) => {
      // Empty unless the transfer made a new card at the receiving venue; then the name gets a
      // note in brackets.
      const newCard = newCardText(labels, transfer, line)
      // The cells follow the order of `columns`, and `numericCols` counts on the last two being
      // quantity and value.
      return [
        newCard ? `${line.name} (${newCard})` : line.name,
        lineQuantity(labels, transfer, line),
        zlotyText(line.value),
      ]
    }),
    note: `${labels.MARKET_VALUE}: ${zlotyText(transfer.totalValue)}`,
  }))
  // A section without columns or rows carries just its note, so the month's totals close the paper
  // after the last transfer.
  const totals = { columns: [], rows: [], note: joined(...transferTotals(labels, transfers)) }
  printReport(
    `${labels.TRANSFER_TITLE} — ${monthName}`,
    joined(venueName, monthName),
    [...sections, totals],
    labels.PRINT_PDF,
  )
}
