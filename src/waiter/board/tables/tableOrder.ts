import { compareNames } from '@/core/i18n/nameOrder'
import type { TableState, TableStatus } from '@/floor/records'

/** How urgently each state wants somebody, the most urgent first. */
const byUrgency: readonly TableStatus[] = [
  'pay_failed',
  'call',
  'payment',
  'pending',
  'receipt_out',
  'cleanup',
  'soon',
  'reserved',
  'seated_soon',
  'seated',
  'free',
]

/** A state that this version doesn't know yet stands with the guests who are served. */
function urgencyOf({ status }: TableState): number {
  return byUrgency.indexOf(byUrgency.includes(status) ? status : 'seated')
}

/** The tables of a list: the urgent ones first, then by their booking, then by label. */
export function sortTables(tables: readonly TableState[]): TableState[] {
  return [...tables].sort(
    (a, b) =>
      urgencyOf(a) - urgencyOf(b) ||
      (a.bookingStartAt ?? '').localeCompare(b.bookingStartAt ?? '') ||
      compareNames(a.label, b.label),
  )
}
