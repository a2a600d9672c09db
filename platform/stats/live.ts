/*
 * Gathers one snapshot of the running day for managers. Most figures start from the sessions now
 * seated, which are counted by table, channel, station queue or need of attention; sales,
 * bookings, menu, deliveries and losses come from their own sources. Nothing is stored here, so
 * every call reads the state afresh. Days are business days throughout, while waiting times are
 * measured against the clock.
 */
import type { LiveStats, StationQueue } from '../../src/stats/live/records.ts'
import type { StationKind } from '../../src/station/records.ts'
import { sumMoney } from '../../src/core/money.ts'
import { isOnRoad, openDeliveries } from '../courier/jobs.ts'
import { floorOf } from '../floor/plan.ts'
import { stationKind } from '../floor/stations.ts'
import { allItems } from '../menu/menu.ts'
import { bookingsOf } from '../reservations/bookings.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import type { TableSession } from '../service/records.ts'
import { serviceOf } from '../service/service.ts'
import { presentCount } from '../staff/roster.ts'
import { portionCounter } from '../stock/portions.ts'
import { writeOffsOf } from '../stock/writeOffs.ts'
import { businessDay, venueTime } from '../venue/clock.ts'
import { management } from '../venue/rights.ts'
import { forecastFor, usuallyToCome } from './forecast.ts'
import { salesToday } from './salesToday.ts'

const minute = 60_000

/**
 * Takeout sessions share the seated status, so the table id is what tells a table. Sessions are
 * counted, not distinct tables.
 */
export function seatedTables(venue: Venue): number {
  return inProgress(venue).filter(({ tableId }) => tableId).length
}

function inProgress(venue: Venue): TableSession[] {
  return serviceOf(venue).sessions.filter(({ status }) => status === 'seated')
}

/** For how long somebody has waited who came first; 0 when nobody waits. */
function longestWait(since: readonly string[]): number {
  if (!since.length) return 0
  const first = Math.min(...since.map((moment) => Date.parse(moment)))
  // Whole minutes, rounded down: 7 min 59 s is 7. A moment still ahead gives 0, not a negative
  // wait.
  return Math.max(0, Math.floor((Date.now() - first) / minute))
}

function queueFigures(venue: Venue) {
  // Lines that are ready or served no longer wait for a station.
  const waiting = inProgress(venue)
    .flatMap(({ lines }) => lines)
    .filter(({ status }) => status === 'new' || status === 'preparing')
  const queueAt = (kind: StationKind): StationQueue => {
    // A line whose station is neither kitchen nor bar falls into no queue, which is why the total
    // adds up the two and doesn't count the waiting lines.
    const own = waiting.filter(({ stationId }) => stationKind(venue, stationId) === kind)
    return { count: own.length, oldestMin: longestWait(own.map(({ createdAt }) => createdAt)) }
  }
  const queueByStation = { kitchen: queueAt('kitchen'), bar: queueAt('bar') }
  const { kitchen, bar } = queueByStation
  return {
    queue: kitchen.count + bar.count,
    queueOldestMin: Math.max(kitchen.oldestMin, bar.oldestMin),
    queueByStation,
  }
}

/**
 * A session may call, ask for the bill and have a refused payment at once. It then counts in each
 * figure, but repeating its moment can't change the longest wait.
 */
function guestFigures(venue: Venue) {
  const sessions = inProgress(venue)
  const calling = sessions.filter(({ callsWaiter }) => callsWaiter)
  const paying = sessions.filter(({ asksForBill }) => asksForBill)
  // Compared with undefined so that an empty note still counts as a refused payment.
  const refused = sessions.filter(({ payFailedNote }) => payFailedNote !== undefined)
  return {
    calls: calling.length,
    billRequests: paying.length,
    payFailed: refused.length,
    attentionOldestMin: longestWait(
      [...calling, ...paying, ...refused].flatMap(({ waitsSince }) => waitsSince ?? []),
    ),
  }
}

function channelFigures(venue: Venue): LiveStats['channels'] {
  const sessions = inProgress(venue)
  const called = (channel: 'counter' | 'pickup' | 'delivery') =>
    sessions.filter(({ takeout }) => takeout?.channel === channel).length
  // A session without takeout is a table; the others are told apart by their channel.
  return {
    tables: sessions.filter(({ takeout }) => !takeout).length,
    counter: called('counter'),
    pickup: called('pickup'),
    delivery: called('delivery'),
  }
}

function reservationFigures(venue: Venue) {
  // Read once, so that the filter and the two-hour limit share the same moment.
  const now = Date.now()
  // A booking that starts this very moment is no longer ahead. The order matters, because the
  // first one is shown as the next.
  const ahead = bookingsOf(venue)
    .filter(({ status }) => status === 'reserved' || status === 'pending')
    .map(({ startAt }) => new Date(startAt))
    .filter((start) => +start > now && businessDay(venue, start) === businessDay(venue))
    .sort((a, b) => +a - +b)
  const [next] = ahead
  // The two hours end with the business day: a booking 90 minutes away on the next one isn't
  // counted. One exactly 120 minutes away is.
  return {
    reservations2h: ahead.filter((start) => +start <= now + 120 * minute).length,
    reservationsNextAt: next ? venueTime(venue, next) : null,
  }
}

function menuFigures(venue: Venue) {
  const items = allItems(venue)
  const portions = portionCounter(venue)
  const offered = items.filter(({ isAvailable }) => isAvailable)
  // Dishes switched off aren't also out of stock. Of 20 dishes with 3 off, the 17 offered are
  // checked, and only a count of exactly 0 marks one as out.
  return {
    menuOutOfStock: offered.filter((item) => portions(item) === 0).length,
    menuOff: items.length - offered.length,
    menuTotal: items.length,
  }
}

function lossesToday(venue: Venue): number {
  // Write-offs are matched by business day and not by calendar date, so late losses stay with
  // their evening. Those of type supply are left out.
  const today = businessDay(venue)
  const lost = writeOffsOf(venue).filter(
    ({ type, createdAt }) => type !== 'supply' && businessDay(venue, new Date(createdAt)) === today,
  )
  return sumMoney(lost.map(({ costValue }) => costValue))
}

/** The day so far, read off the same orders, calls and losses as the boards and lists. */
function liveStats({ world, venue }: StaffCall): LiveStats {
  const sales = salesToday(venue)
  // The percentage adds what usually still comes to what is sold: 2,000 sold and 7,000 to come
  // against a forecast of 10,000 make 90.
  const forecast = forecastFor(venue)
  const seated = seatedTables(venue)
  const totalTables = floorOf(venue).tables.length
  // A courier with two orders on the road counts once among couriers and twice among orders. An
  // order without a courier counts only among the orders.
  const riding = openDeliveries(venue).filter(isOnRoad)
  return {
    ...sales,
    today: businessDay(venue).split('-').toReversed().join('.'),
    forecast,
    // What is sold at noon is little of a day, and says nothing bad about it.
    forecastPct: percent(sales.revenue + usuallyToCome(venue), forecast),
    seated,
    totalTables,
    occupancyPct: percent(seated, totalTables),
    ...queueFigures(venue),
    channels: channelFigures(venue),
    ...guestFigures(venue),
    ...reservationFigures(venue),
    couriersOnRoute: new Set(riding.flatMap(({ takeout }) => takeout.delivery?.courierUserId ?? []))
      .size,
    ordersOnRoute: riding.length,
    staffOnShift: presentCount(world, venue),
    ...menuFigures(venue),
    lossesToday: lossesToday(venue),
  }
}

/**
 * Without a whole, as in a venue with no tables, the answer is 0 and not a division by zero. 3 of
 * 8 gives 38, and results above 100 are possible.
 */
function percent(part: number, whole: number): number {
  return whole ? Math.round((part / whole) * 100) : 0
}

export const liveEndpoints: Endpoint[] = [management('GET', '/stats/live', liveStats)]
