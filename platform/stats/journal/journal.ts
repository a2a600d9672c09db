/*
 * Builds the journal of one business day: a row for each visit, with its dishes, receipts and
 * waits, and a summary above them. The endpoint settles the day, journal fetches the visits and
 * turns each into a row, and journalLine and receiptsOf fill in its details. The summary is
 * reckoned from the finished rows, so it can't disagree with what is listed. Moments become the
 * venue's local time only on the way out; durations are taken from the full timestamps.
 */
import type {
  DayJournal,
  JournalLine,
  JournalReceipt,
  JournalVisit,
} from '../../../src/stats/journal/records.ts'
import { sumMoney } from '../../../src/core/money.ts'
import { receiptsOfDay } from '../../fiscal/printer.ts'
import type { Receipt } from '../../fiscal/receiptRecord.ts'
import { receiptNumbered } from '../../fiscal/receipts.ts'
import { stationKind } from '../../floor/stations.ts'
import { findDish } from '../../menu/menu.ts'
import { Refusal, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { businessDay, venueTime } from '../../venue/clock.ts'
import { management } from '../../venue/rights.ts'
import type { Visit, VisitLine } from '../book/records.ts'
import { lineRevenue, visitTip, visitRevenue, visitsOn } from '../book/visits.ts'
import { guestCalls, minutesBetween } from './guestCalls.ts'

/** Guests who have waited longer than this (min) for something were served slowly. */
const patience = 40

/**
 * Unknown values are left out instead of counting as 0: 10, null and 20 make 15. With nothing
 * known the answer is null, which also avoids dividing by zero.
 */
function average(numbers: readonly (number | null)[]): number | null {
  const known = numbers.filter((one) => one !== null)
  return known.length ? known.reduce((sum, one) => sum + one, 0) / known.length : null
}

/**
 * A dish that hasn't been served has no serveMin and so isn't slow, however long ago it was
 * ordered. Minutes are rounded before they are compared: 40 is still in time, 41 is slow.
 */
function journalLine(venue: Venue, line: VisitLine): JournalLine {
  const { item } = findDish(venue, line.menuItemId)
  const time = (moment?: string) => (moment ? venueTime(venue, new Date(moment)) : null)
  const serveMin = minutesBetween(line.orderedAt, line.servedAt) ?? null
  return {
    name: item.name,
    portionName: line.portionName ?? null,
    qty: line.qty,
    note: line.note ?? null,
    station: stationKind(venue, item.prepStationId) ?? 'kitchen',
    orderedAt: time(line.orderedAt),
    readyAt: time(line.readyAt),
    servedAt: time(line.servedAt),
    serveMin,
    slow: (serveMin ?? 0) > patience,
    amount: lineRevenue(line),
    cancelled: line.cancelled ?? false,
  }
}

function receiptsOf(
  venue: Venue,
  { lines }: Visit,
  printed: ReadonlyMap<number, Receipt>,
): JournalReceipt[] {
  // Several lines often share a receipt, so each number is taken once; lines without a receipt add
  // nothing.
  const numbers = new Set(lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  return [...numbers].flatMap((number) => {
    // Guests who stayed until the morning paid on the next day.
    const receipt = printed.get(number) ?? receiptNumbered(venue, number)
    // A number that neither the day nor the venue's receipts know is passed over, and the row
    // simply shows fewer receipts.
    if (!receipt) return []
    const { id, total, isPicture = false } = receipt
    const billNo = lines.find((line) => line.receiptNo === number)?.billNo ?? null
    return { id, number: String(number), billNo, total, hasImage: isPicture }
  })
}

function journal({ world, venue }: StaffCall, day: string): DayJournal {
  // Keyed by number, so that the rows don't search the day's receipts again for each visit.
  const printed = new Map(receiptsOfDay(venue, day).map((receipt) => [receipt.number, receipt]))
  const nameOf = (userId?: string) => world.users.find(({ id }) => id === userId)?.firstName ?? null
  const time = (moment?: string) => (moment ? venueTime(venue, new Date(moment)) : null)

  // Made once for all rows, because it groups the whole service history by session first.
  const callsOf = guestCalls(venue)
  const rowOf = (visit: Visit): JournalVisit => {
    const { status, walkout = false, payFailed = 0, lines } = visit
    const { callUnanswered = false, callReactMin = null, billWaitMin = null } = callsOf(visit)
    const items = lines.map((line) => journalLine(venue, line))
    const slow = items.some((item) => item.slow)
    // Cancelled and missed visits count as problems by themselves, even with no lines that could
    // be slow.
    const isLost = status === 'cancelled' || status === 'noshow'
    // Only guests with a seat have a length of stay; for orders taken away or delivered it is null
    // and stays out of the average.
    const sits = visit.channel === 'table' || visit.channel === 'bar'
    // The first order is the time of the first line, so the lines must come in the order in which
    // they were ordered. A tip of 0 becomes null, while an unknown party size becomes 0.
    return {
      sessionId: visit.id,
      channel: visit.channel,
      tableName: visit.tableLabel ?? null,
      stoolNo: visit.stoolNo ?? null,
      pickupCode: visit.pickupCode ?? null,
      provider: visit.provider ?? null,
      partySize: visit.partySize ?? 0,
      staffName: nameOf(visit.staffId),
      courierName: nameOf(visit.courierId),
      status,
      walkout,
      slow,
      callUnanswered,
      problem: isLost || walkout || slow || callUnanswered || payFailed > 0,
      payFailed,
      startAt: time(visit.startAt),
      firstOrderAt: time(lines[0]?.orderedAt),
      paidAt: time(visit.paidAt),
      handedOverAt: time(visit.handedOverAt),
      stayMin: sits ? (minutesBetween(visit.startAt, visit.paidAt) ?? null) : null,
      billWaitMin,
      callReactMin,
      amount: visitRevenue(visit),
      tip: visitTip(visit) || null,
      splitCount: visit.splitCount ?? 0,
      items,
      receipts: receiptsOf(venue, visit, printed),
    }
  }

  // The latest visits come first. Comparing the start times as text works because they are ISO
  // timestamps of one form.
  const rows = visitsOn(venue, day)
    .toSorted((a, b) => b.startAt.localeCompare(a.startAt))
    .map(rowOf)
  // Cancelled visits and no-shows are counted among the visits too. Serving time is averaged over
  // dishes, not visits: a table with ten dishes weighs ten times as much as one with a single
  // dish.
  return {
    day,
    summary: {
      visits: rows.length,
      revenue: sumMoney(rows.map(({ amount }) => amount)),
      tips: sumMoney(rows.map(({ tip }) => tip ?? 0)),
      avgStayMin: average(rows.map(({ stayMin }) => stayMin)),
      avgServeMin: average(rows.flatMap(({ items }) => items.map(({ serveMin }) => serveMin))),
      problems: rows.filter(({ problem }) => problem).length,
    },
    rows,
  }
}

export const journalEndpoints: Endpoint[] = [
  management('GET', '/stats/journal', (call) => {
    // Without a date it is the current business day, which after midnight can still be yesterday's
    // date.
    const day = call.query.get('date') ?? businessDay(call.venue)
    // Days are compared as text further on, so they need this exact form: 2027-3-5 is refused with
    // a 400.
    if (!/^\d{4}-\d{2}-\d{2}$/.test(day)) throw new Refusal(400, 'DATE_RANGE_INVALID')
    return journal(call, day)
  }),
]
