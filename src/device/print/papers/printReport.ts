import { sectionHeading, tableOf, titleLines, type Cell } from '../documentBody'
import { escapeHtml } from '../documentText'
import { baseDocumentStyle } from '../documentStyle'
import { openPrintable } from '../openPrintable'
import reportStyle from './report.css?inline'

export interface ReportSection {
  heading?: string
  /** False leaves out the number of rows after the heading. */
  count?: boolean
  columns: string[]
  /** Positions of the columns of numbers. */
  numericCols?: number[]
  rows: Cell[][]
  /** Printed in bold under the table. */
  note?: string
  /** Who signs: a line for each. */
  signs?: string[]
}

/** A paper of sections, with notes and places to sign: time sheets, cash reports, protocols. */
export function printReport(
  title: string,
  subtitle: string | undefined,
  sections: ReportSection[],
  printLabel?: string,
  openedWindow?: Window | null,
) {
  openPrintable(
    title,
    titleLines(title, subtitle) + sections.map(sectionHtml).join(''),
    baseDocumentStyle + reportStyle,
    printLabel,
    openedWindow,
  )
}

function sectionHtml(section: ReportSection): string {
  const { heading, count, columns, numericCols, rows, note, signs = [] } = section
  if (!rows.length && !note && !signs.length) return ''
  const lines = signs.map((caption) => `<div>${escapeHtml(caption)}</div>`)
  return [
    heading ? sectionHeading(heading, count === false ? undefined : rows.length) : '',
    rows.length
      ? tableOf(
          columns,
          rows.map((cells) => ({ cells })),
          numericCols,
        )
      : '',
    note ? `<p class="note">${escapeHtml(note)}</p>` : '',
    lines.length ? `<div class="signs">${lines.join('')}</div>` : '',
  ].join('')
}
