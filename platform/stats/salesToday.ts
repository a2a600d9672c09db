/*
 * Sums up the venue's current business day from its visits, with cancelled visits and cancelled
 * lines left out.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { isBill, visitTip, visitRevenue, visitsOn } from './book/visits.ts'

/** What was ordered since the business day began, paid or not. */
export function salesToday(venue: Venue) {
  const visits = visitsOn(venue, businessDay(venue)).filter(({ status }) => status !== 'cancelled')
  const lines = visits.flatMap((visit) => visit.lines).filter(({ cancelled }) => !cancelled)
  // A line that isn't ready yet gives no time, so the average covers finished ones only. Times of
  // 7 and 10 minutes average 8.5, told as 9.
  const prepTimes = lines.flatMap(({ orderedAt, readyAt }) =>
    readyAt ? (Date.parse(readyAt) - Date.parse(orderedAt)) / 60_000 : [],
  )
  const revenue = sumMoney(visits.map(visitRevenue))
  const bills = visits.filter(isBill).length
  return {
    revenue,
    bills,
    avgBill: bills ? roundMoney(revenue / bills) : 0,
    items: lines.reduce((sum, { qty }) => sum + qty, 0),
    avgPrepMin: prepTimes.length
      ? Math.round(prepTimes.reduce((sum, time) => sum + time, 0) / prepTimes.length)
      : 0,
    tipsToday: sumMoney(visits.map(visitTip)),
  }
}
