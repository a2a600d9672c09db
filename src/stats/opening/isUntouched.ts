/*
 * Tells for each tab whether its report is still empty, judged by the few counts, sums or lists
 * that would show activity. Where several are checked, all must be empty: a single cancellation is
 * enough for the control tab to count as touched.
 */
import type { TabReport } from '../tabReports'

/** Nothing has happened yet that this tab could tell of: its sums would all be sums of nothing. */
export function isUntouched(shown: TabReport): boolean {
  // Without a default, a new tab that lacks a case fails the strict type check, as the function
  // could then end without an answer.
  switch (shown.tab) {
    case 'sales':
      return !shown.report.totals.bills
    case 'menu':
      return !shown.report.items.length
    case 'network':
      return !shown.report.totals.revenue
    case 'variance':
      return !shown.report.losses.totalCost && !shown.report.variance.stocktakeCount
    case 'control': {
      const { discounts, payments, pots } = shown.report
      return !payments.receipts && !discounts.cancellations.count && !pots.byDish.length
    }
    case 'buffet':
      return !shown.report.services.length
    case 'kds':
      return !shown.report.overall.count
    case 'labor':
      return !shown.report.laborHours
    case 'reservations':
      return !shown.report.bookings.total && !shown.report.mix.total
    case 'waiter':
      return !shown.report.usage.requests && !shown.report.talks.total
  }
}
