import { byName } from '@/core/i18n/nameOrder'
import { round3, sumMoney } from '@/core/money'
import type { GroupSupplier, PurchaseOrderLine } from '../records'

/** One good that the venues order from the same supplier, with each venue's line of it. */
export interface GroupRow {
  key: string
  name: string
  /** What the stock card calls it, where that is another name. */
  sku: string
  unit: string
  cells: ReadonlyMap<string, PurchaseOrderLine>
}

/** Equal names in different units stay apart: nobody adds crates to kilograms. */
export function groupOrderRows({ parts }: Pick<GroupSupplier, 'parts'>): GroupRow[] {
  const rows = new Map<string, GroupRow & { cells: Map<string, PurchaseOrderLine> }>()
  for (const { venueId, items } of parts) {
    for (const line of items) {
      const { name, productName, unit } = line
      const key = `${name.trim().toLocaleLowerCase('pl')}|${unit}`
      const sku = productName && productName !== name ? productName : ''
      const row = rows.get(key) ?? { key, name, sku, unit, cells: new Map() }
      row.cells.set(venueId, line)
      rows.set(key, row)
    }
  }
  return [...rows.values()].sort(byName)
}

/** Sums over what is on the screen, typed or stored. */
export function groupSums(
  rows: readonly GroupRow[],
  quantityOf: (line: PurchaseOrderLine) => number,
  isIncluded: (venueId: string) => boolean,
) {
  const value = (line: PurchaseOrderLine) => quantityOf(line) * (line.unitPrice ?? 0)
  const included = ({ cells }: GroupRow) =>
    [...cells].filter(([venueId]) => isIncluded(venueId)).map(([, line]) => line)
  return {
    quantity: (row: GroupRow) =>
      round3(included(row).reduce((sum, line) => sum + quantityOf(line), 0)),
    value: (row: GroupRow) => sumMoney(included(row).map(value)),
    /** Also of a venue that doesn't take part: it may be what decides whether it should. */
    venue: (venueId: string) =>
      sumMoney(
        rows.flatMap(({ cells }) => {
          const line = cells.get(venueId)
          return line ? value(line) : []
        }),
      ),
    /** Something stays on a shopping list. */
    hasZero: rows.some((row) => included(row).some((line) => quantityOf(line) <= 0)),
  }
}
