/*
 * Prints one table for each group that has rows, with the same headers, number columns and widths
 * in all, so that the columns line up from group to group. The heading counts the group's rows.
 */
import { sectionHeading, tableOf, titleLines, type TableRow } from '../documentBody'
import { baseDocumentStyle } from '../documentStyle'
import groupedTablesStyle from './groupedTables.css?inline'
import { openPrintable } from '../openPrintable'

export interface TableGroup {
  heading: string
  rows: TableRow[]
}

/** Tables with the same columns under their groups' headings, such as the products of a store. */
export function printGroupedTables(
  title: string,
  subtitle: string | undefined,
  headers: string[],
  groups: TableGroup[],
  numericColumns: number[] = [],
  printLabel?: string,
  openedWindow?: Window | null,
  columnWidths: string[] = [],
) {
  const tables = groups
    .filter(({ rows }) => rows.length)
    .map(
      ({ heading, rows }) =>
        sectionHeading(heading, rows.length) + tableOf(headers, rows, numericColumns, columnWidths),
    )
  // The added rules come after the base style, so they win where selectors weigh the same.
  openPrintable(
    title,
    titleLines(title, subtitle) + tables.join(''),
    baseDocumentStyle + groupedTablesStyle,
    printLabel,
    openedWindow,
  )
}
