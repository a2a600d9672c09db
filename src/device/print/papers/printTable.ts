/*
 * Prints a single table under its title; `openPrintable` gets neither style nor window, so the
 * base style and a new window apply.
 */
import { tableOf, titleLines, type Cell } from '../documentBody'
import { openPrintable } from '../openPrintable'

/** One table, such as an export of statistics. */
export function printTable(
  title: string,
  subtitle: string | undefined,
  headers: string[],
  rows: Cell[][],
  numericColumns: number[] = [],
) {
  const table = tableOf(
    headers,
    rows.map((cells) => ({ cells })),
    numericColumns,
  )
  openPrintable(title, titleLines(title, subtitle) + table)
}
