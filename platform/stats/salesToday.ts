import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { sessionTotal } from '../service/payment/sessionTotal.ts'
import { serviceOf } from '../service/service.ts'
import { businessDay } from '../venue/clock.ts'

const usualForecast = 4200

/** What was ordered since the business day began, paid or not. */
export function salesToday(venue: Venue) {
  const today = businessDay(venue)
  const sessions = serviceOf(venue).sessions.filter(
    ({ status, openedAt }) =>
      status !== 'cancelled' && businessDay(venue, new Date(openedAt)) === today,
  )
  const lines = sessions
    .flatMap((session) => session.lines)
    .filter(({ status }) => status !== 'cancelled')
  const prepTimes = lines.flatMap(({ createdAt, readyAt }) =>
    readyAt ? (Date.parse(readyAt) - Date.parse(createdAt)) / 60_000 : [],
  )
  const revenue = sumMoney(sessions.map((session) => sessionTotal(venue, session)))
  const bills = sessions.filter((session) => session.lines.length).length
  return {
    revenue,
    forecast: venue.isNew ? 0 : usualForecast,
    bills,
    avgBill: bills ? roundMoney(revenue / bills) : 0,
    items: lines.length,
    avgPrepMin: prepTimes.length
      ? Math.round(prepTimes.reduce((sum, time) => sum + time, 0) / prepTimes.length)
      : 0,
    tipsToday: sumMoney(sessions.map(({ tipsPaid, tipAmount = 0 }) => tipsPaid + tipAmount)),
  }
}
