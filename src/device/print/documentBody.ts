/*
 * Builds the HTML pieces that papers are put together from: titles, section headings and tables.
 * Text is escaped here, so callers pass it plain; text escaped beforehand would print its
 * entities.
 */
import { escapeHtml } from './documentText'

/** A text or number as it will print. */
export type Cell = string | number

export interface TableRow {
  cells: Cell[]
  /** Flags the row. */
  alarm?: boolean
}

export function titleLines(title: string, subtitle?: string): string {
  const sub = subtitle ? `<p class="sub">${escapeHtml(subtitle)}</p>` : ''
  return `<h1>${escapeHtml(title)}</h1>${sub}`
}

export function sectionHeading(heading: string, count?: number): string {
  // Only undefined leaves the count out: 0 prints as (0).
  const counted = count === undefined ? '' : ` <span class="cnt">(${escapeHtml(count)})</span>`
  return `<h2>${escapeHtml(heading)}${counted}</h2>`
}

/** `numeric` are the positions of the columns of numbers; `widths` may leave columns out. */
export function tableOf(
  headers: string[],
  rows: TableRow[],
  numeric: number[] = [],
  widths: string[] = [],
): string {
  const cells = (tag: 'th' | 'td', values: Cell[]) =>
    values
      .map((value, column) => {
        // Positions start at 0 and hold for headers and rows alike: [2] marks the third column.
        const style = numeric.includes(column) ? ' class="num"' : ''
        return `<${tag}${style}>${escapeHtml(value)}</${tag}>`
      })
      .join('')
  // An empty width still gives a `<col>`, or the widths after it would move one column to the
  // left.
  const columns = widths.map((width) =>
    width ? `<col style="width:${escapeHtml(width)}">` : '<col>',
  )
  const body = rows.map(
    ({ alarm, cells: values }) => `<tr${alarm ? ' class="alarm"' : ''}>${cells('td', values)}</tr>`,
  )
  return [
    '<table>',
    columns.length ? `<colgroup>${columns.join('')}</colgroup>` : '',
    `<thead><tr>${cells('th', headers)}</tr></thead>`,
    `<tbody>${body.join('')}</tbody></table>`,
  ].join('')
}
