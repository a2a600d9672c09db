/*
 * Turns a protocol record into a printable report. Each service becomes a table section whose note
 * holds its totals, followed where needed by sections that consist of a note alone: one for what
 * is still open, one for the names that sign. The sections of all services reach printReport as
 * one flat list, in the order of the record. Amounts and totals arrive ready in the record and are
 * only put into words here.
 */
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPercent } from '@/core/i18n/numbers'
import { printReport, type ReportSection } from '@/device/print/papers/printReport'
import type { BuffetProtocol, ProtocolLine, ProtocolService } from '../records'
import { dayText } from '../../dayTexts'
import { money, portionsText } from '../dishTexts'

function lineCells(labels: Labels, line: ProtocolLine): string[] {
  const { name, unit: portionUnit, portionPerCover, producedValue, closed } = line
  const amounts = [line.produced, line.eaten, line.returned, line.staff, line.waste]
  // The cells must keep the order of the columns in protocolSections: name, five amounts, cost,
  // tick. A null amount prints as a dash, which keeps it apart from a counted 0.
  return [
    name,
    ...amounts.map((amount) =>
      amount === null ? '—' : portionsText(labels, amount, { portionPerCover, portionUnit }),
    ),
    money(producedValue),
    closed ? '✓' : '—',
  ]
}

function totalsText(labels: Labels, { totals }: ProtocolService): string {
  const { producedValue, returnedValue, staffValue, wasteValue, wastePct } = totals
  return joined(
    `${labels.BUFFET_PRODUCED}: ${money(producedValue)}`,
    `${labels.BUFFET_RETURNED}: ${money(returnedValue)}`,
    `${labels.BUFFET_STAFF_MEAL}: ${money(staffValue)}`,
    `${labels.BUFFET_WASTE}: ${money(wasteValue)} (${formatPercent(wastePct)})`,
    `${labels.BUFFET_REAL_COST_TOTAL}: ${money(totals.realCost)}`,
    `${labels.BUFFET_COST_PER_COVER}: ${money(totals.costPerCover)}`,
  )
}

const noteOnly = (note: string): ReportSection => ({ columns: [], rows: [], note })

/** Each service with its dishes, then what nobody has said, and who signs for the rest. */
function protocolSections(labels: Labels, service: ProtocolService): ReportSection[] {
  const { name, covers, lines, totals } = service
  // A missing or empty name becomes an empty array, which flatMap drops, and the Set keeps each
  // name once, in order of first appearance: Ala, null, Jan, Ala gives Ala, Jan.
  const signers = [...new Set(lines.flatMap(({ closedByName }) => closedByName || []))]
  const open = fillText(labels.BUFFET_PROTOCOL_OPEN, {
    '%n': String(totals.openCount),
    '%v': money(totals.openValue),
  })
  return [
    {
      heading: joined(name, `${labels.BUFFET_COVERS}: ${covers}`),
      columns: [
        labels.NAME,
        labels.BUFFET_PRODUCED,
        labels.BUFFET_EATEN,
        labels.BUFFET_RETURNED,
        labels.BUFFET_STAFF_MEAL,
        labels.BUFFET_WASTE,
        labels.STATS_COST,
        labels.BUFFET_SETTLED_COL,
      ],
      numericCols: [1, 2, 3, 4, 5, 6],
      rows: lines.map((line) => lineCells(labels, line)),
      note: totalsText(labels, service),
    },
    ...(totals.openCount > 0 ? [noteOnly(`⚠️ ${open}`)] : []),
    ...(signers.length ? [noteOnly(`${labels.BUFFET_PROTOCOL_SIGN}: ${signers.join(', ')}`)] : []),
  ]
}

export function printProtocol(
  labels: Labels,
  { venueName, businessDay, services }: BuffetProtocol,
  /** The one service that was asked for, or all of them. */
  which: string,
  target: Window | null,
) {
  printReport(
    `${labels.BUFFET_PROTOCOL} — ${venueName}`,
    joined(dayText(businessDay, 'whole'), which),
    services.flatMap((service) => protocolSections(labels, service)),
    labels.PRINT_PDF,
    target,
  )
}
