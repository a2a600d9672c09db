/*
 * Works out the management's live figures anew on each request, from the venue's service sessions,
 * write-offs and tables. Money and items are counted for the current business day, while occupancy
 * is taken from whoever is seated now.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { LiveStats } from '../../src/home/owner/records.ts'
import { floorOf } from '../floor/plan.ts'
import type { Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'
import { sessionTotal } from '../service/payment/sessionTotal.ts'
import { writeOffsOf } from '../stock/writeOffs.ts'
import { businessDay } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'

const usualForecast = 4200

/** The day so far, read off the same orders and losses as its lists. What is ordered counts. */
export function liveFigures(venue: Venue): LiveStats {
  const forecast = venue.isNew ? 0 : usualForecast
  const all = serviceOf(venue).sessions
  const today = businessDay(venue)
  const isToday = (moment: string) => businessDay(venue, new Date(moment)) === today
  const lost = writeOffsOf(venue).filter(
    ({ type, createdAt }) => type !== 'supply' && isToday(createdAt),
  )
  const sessions = all.filter(({ status, openedAt }) => status !== 'cancelled' && isToday(openedAt))
  const lines = sessions.flatMap((session) => session.lines)
  const revenue = sumMoney(sessions.map((session) => sessionTotal(venue, session)))
  // A session opened without ordering anything is no bill and would pull the average down.
  const bills = sessions.filter((session) => session.lines.length).length
  // Taken from all sessions, not just today's: a party that stayed past the turn of the day still
  // holds its table. Sessions without a table don't count.
  const seated = all.filter(({ status, tableId }) => status === 'seated' && tableId).length
  const totalTables = floorOf(venue).tables.length
  // With a revenue of 2100, a forecast of 4200 and 4 bills, forecastPct is 50 and avgBill 525.
  return {
    revenue,
    forecast,
    forecastPct: percent(revenue, forecast),
    bills,
    avgBill: bills ? roundMoney(revenue / bills) : 0,
    items: lines.filter(({ status }) => status !== 'cancelled').length,
    seated,
    totalTables,
    occupancyPct: percent(seated, totalTables),
    lossesToday: sumMoney(lost.map(({ costValue }) => costValue)),
    tipsToday: sumMoney(sessions.map(({ tipsPaid, tipAmount = 0 }) => tipsPaid + tipAmount)),
  }
}

/**
 * Gives 0 when there is nothing to compare with, as for a new venue's forecast. 2 of 3 gives 67,
 * and the result may pass 100.
 */
function percent(part: number, whole: number): number {
  return whole ? Math.round((part / whole) * 100) : 0
}

export const liveFigureEndpoints: Endpoint[] = [
  management('GET', '/stats/live', ({ venue }) => liveFigures(venue)),
]
