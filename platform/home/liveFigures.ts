import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { LiveStats } from '../../src/home/owner/records.ts'
import { orderTotal } from '../../src/waiter/orderLines.ts'
import { floorOf } from '../floor/plan.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { serviceOf } from '../service/service.ts'
import { writeOffsOf } from '../stock/writeOffs.ts'
import { checkRunsVenue } from '../venue/access.ts'
import { businessDay } from '../venue/clock.ts'

/** What lunch brought in, before the sessions that the evening still knows. */
const usualLunch = { revenue: 2140.5, bills: 31, items: 84, losses: 64.2, tips: 187 }
const noLunch: typeof usualLunch = { revenue: 0, bills: 0, items: 0, losses: 0, tips: 0 }
const usualForecast = 7900

/** The day so far. What is ordered counts, paid or not. */
export function liveFigures(venue: Venue): LiveStats {
  const lunch = venue.isNew ? noLunch : usualLunch
  const forecast = venue.isNew ? 0 : usualForecast
  const all = serviceOf(venue).sessions
  const lost = writeOffsOf(venue).filter(
    ({ type, createdAt }) =>
      type !== 'supply' && businessDay(venue, new Date(createdAt)) === businessDay(venue),
  )
  const sessions = all.filter(({ status }) => status !== 'cancelled')
  const lines = sessions.flatMap((session) => session.lines)
  const revenue = sumMoney([lunch.revenue, orderTotal(lines)])
  const bills = lunch.bills + sessions.filter((session) => session.lines.length).length
  const seated = sessions.filter(({ status, tableId }) => status === 'seated' && tableId).length
  const totalTables = floorOf(venue).tables.length
  return {
    revenue,
    forecast,
    forecastPct: percent(revenue, forecast),
    bills,
    avgBill: bills ? roundMoney(revenue / bills) : 0,
    items: lunch.items + lines.filter(({ status }) => status !== 'cancelled').length,
    seated,
    totalTables,
    occupancyPct: percent(seated, totalTables),
    lossesToday: sumMoney([
      lunch.losses,
      ...lost.map(({ saleValue, costValue }) => saleValue || costValue),
    ]),
    tipsToday: sumMoney([
      lunch.tips,
      ...sessions.map(({ tipsPaid, tipAmount = 0 }) => tipsPaid + tipAmount),
    ]),
  }
}

function percent(part: number, whole: number): number {
  return whole ? Math.round((part / whole) * 100) : 0
}

export const liveFigureEndpoints: Endpoint[] = [
  staff('GET', '/stats/live', (call) => {
    checkRunsVenue(call)
    return liveFigures(call.venue)
  }),
]
