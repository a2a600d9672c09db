/*
 * Turns a tab and a range into requests and hands the answer back tagged with that tab. Checking
 * `tab` on a TabReport therefore tells the compiler which `report` it holds. Most tabs need one
 * request, while control and waiter gather several at once. Nothing is caught here, so a failed
 * request rejects the whole read and the caller deals with it.
 */
import { apiCall } from '@/core/api/client'
import { addDays } from '@/core/time/days'
import type {
  AiUsageReport,
  BuffetStatsReport,
  DiscountsReport,
  KdsReport,
  LaborReport,
  MenuReport,
  NetworkReport,
  PaymentMixReport,
  PrepReconciliation,
  PriceBasis,
  ReservationsReport,
  SalesReport,
  VarianceReport,
  WaiterStats,
} from './records'

export interface ControlReport {
  discounts: DiscountsReport
  payments: PaymentMixReport
  pots: PrepReconciliation
}

export interface AiReport {
  talks: WaiterStats
  usage: AiUsageReport
}

/** What a tab shows. */
export type TabReport =
  | { tab: 'sales'; report: SalesReport }
  | { tab: 'menu'; report: MenuReport }
  | { tab: 'network'; report: NetworkReport }
  | { tab: 'variance'; report: VarianceReport }
  | { tab: 'control'; report: ControlReport }
  | { tab: 'buffet'; report: BuffetStatsReport }
  | { tab: 'kds'; report: KdsReport }
  | { tab: 'labor'; report: LaborReport }
  | { tab: 'reservations'; report: ReservationsReport }
  | { tab: 'waiter'; report: AiReport }

/** What a report is about: so many days, today the last of them, and how its amounts were wanted. */
export interface ReportRange {
  days: number
  basis?: PriceBasis
}

export async function readReport(
  tab: TabReport['tab'],
  { days, basis }: ReportRange,
): Promise<TabReport> {
  const ask = <Report>(path: string) => apiCall<Report>(path, { query: { days } })
  // Five reports are sent the basis of the range; those read through `ask` aren't, whatever the
  // range says.
  const askPriced = <Report>(path: string) => apiCall<Report>(path, { query: { days, basis } })
  // With strict null checks, a tab without a case here doesn't compile, because the function would
  // end without a value.
  switch (tab) {
    case 'sales':
      return { tab, report: await askPriced('/stats/sales') }
    case 'menu':
      return { tab, report: await askPriced('/stats/menu') }
    case 'network':
      return { tab, report: await askPriced('/stats/network') }
    case 'variance':
      return { tab, report: await askPriced('/stats/variance') }
    case 'labor':
      return { tab, report: await askPriced('/stats/labor') }
    case 'kds':
      return { tab, report: await ask('/stats/kds') }
    case 'reservations':
      return { tab, report: await ask('/stats/reservations') }
    case 'buffet': {
      const to = new Date().toISOString().slice(0, 10)
      // Today is one of the days, hence the 1: for 7 days up to the 10th, `addDays` gets -6 and
      // `from` is the 4th.
      const query = { from: addDays(to, 1 - days), to }
      return { tab, report: await apiCall('/buffet/stats', { query }) }
    }
    case 'control': {
      // These go by the basis that is stored for the person.
      const [discounts, payments, pots] = await Promise.all([
        ask<DiscountsReport>('/stats/discounts'),
        ask<PaymentMixReport>('/stats/payment-mix'),
        ask<PrepReconciliation>('/stats/prep-reconciliation'),
      ])
      return { tab, report: { discounts, payments, pots } }
    }
    case 'waiter': {
      // If either request fails, so does the tab: a report with only one half is never returned.
      const [talks, usage] = await Promise.all([
        ask<WaiterStats>('/waiter/stats'),
        ask<AiUsageReport>('/ai/usage/venue'),
      ])
      return { tab, report: { talks, usage } }
    }
  }
}
