/*
 * Checks the seeded books of visits against what other modules derive from them: receipts, cash
 * reports, opening hours and attendance. Venues are seeded anew for each reading, so no test sees
 * changes that another made to its venues. Repeatability is tested on the real clock, the rest at
 * three fixed moments, because the book is counted back from today.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { sumMoney } from '../../../src/core/money.ts'
import { cashReport } from '../../fiscal/cashReport.ts'
import { receiptsOfDay } from '../../fiscal/printer.ts'
import { demoSeed } from '../../seed/demoSeed.ts'
import type { Venue } from '../../server/world.ts'
import { attendanceOf } from '../../staff/attendance.ts'
import { isOpenAt } from '../../venue/openingHours.ts'
import { lastDays } from '../period.ts'
import type { Visit } from './records.ts'
import { bookOf, daysKept, visitRevenue, visitsBetween } from './visits.ts'

function seededVenues(): Venue[] {
  return demoSeed().venues
}

test('the same seed gives the same book, whoever opens it', () => {
  const read = () =>
    seededVenues().map((venue) =>
      bookOf(venue).map((visit) => [visit.id, visit.lines[0]?.receiptNo, visitRevenue(visit)]),
    )
  expect(read()).toEqual(read())
})

/** At night, on a summer evening, and soon after the clocks have changed. */
const moments = ['2027-01-02T00:30:00Z', '2027-07-04T18:00:00Z', '2027-11-03T11:00:00Z']

// In Warsaw these are 01:30, 20:00 and 12:00. The last comes three days after summer time ends, so
// the days kept span both offsets from UTC.
describe.each(moments)('read at %s', (now) => {
  // The date must be set before a test seeds its venues. Timers other than Date stay real.
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) })
  })
  afterEach(() => {
    vi.useRealTimers()
  })

  test('what every day sold is on its receipts and in its cash report, apart from what is unpaid', () => {
    for (const venue of seededVenues()) {
      const { from, to } = lastDays(venue, daysKept)
      const all = visitsBetween(venue, from, to)
      const days = new Set(all.map(({ day }) => day))
      // The days are gathered from the visits, so without this check a day with no visits would
      // drop out of the loop unnoticed.
      expect(days.size).toBe(daysKept)
      // Begun anew for each venue: two venues may use the same number, but one venue may not
      // repeat it within the days kept.
      const numbers = new Set<number>()
      for (const day of days) {
        const visits = all.filter((visit) => visit.day === day)
        // One numbered line is enough for the whole visit to count. A walkout counts too, as its
        // receipt came out.
        const hasReceipt = ({ lines }: Visit) => lines.some(({ receiptNo }) => receiptNo)
        const sold = sumMoney(visits.filter(hasReceipt).map(visitRevenue))
        const receipts = receiptsOfDay(venue, day)
        expect([day, sumMoney(receipts.map(({ total }) => total))]).toEqual([day, sold])
        expect([day, cashReport(venue, day).totals.amount]).toEqual([day, sold])
        for (const { number } of receipts) {
          expect(numbers).not.toContain(number)
          numbers.add(number)
        }
      }
    }
  })

  test('guests only came while the venue was open', () => {
    for (const venue of seededVenues()) {
      const tooEarlyOrLate = bookOf(venue).filter((one) => !isOpenAt(venue, new Date(one.startAt)))
      expect(tooEarlyOrLate).toEqual([])
    }
  })

  test('whoever served or delivered was at work then', () => {
    for (const venue of seededVenues()) {
      const { records } = attendanceOf(venue)
      const wasThere = (userId: string, day: string, moment: string) =>
        records.some((record) => {
          // ISO moments of the same form sort as text. Without an end the shift still runs, so the
          // moment is compared with itself.
          const isMeant = record.userId === userId && record.day === day
          return isMeant && record.inAt <= moment && moment <= (record.outAt ?? moment)
        })
      const absent = bookOf(venue).flatMap(({ day, startAt, staffId, courierId }) =>
        [staffId, courierId]
          // Nobody writes down the hours of owners.
          .filter((userId) => userId && userId !== venue.founderId)
          .filter((userId) => !wasThere(userId ?? '', day, startAt))
          .map((userId) => [venue.name, day, startAt, userId]),
      )
      expect(absent).toEqual([])
    }
  })
})
