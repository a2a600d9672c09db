import { daysBetween } from '../../../schedule/shiftClock.ts'
import { dayLater, momentAt, weekdayOf } from '../../../venue/clock.ts'
import { chanceOf, type Chance } from '../chance.ts'
import type { Visit } from '../records.ts'
import { partyOf, type Arrival } from './parties.ts'
import { guestTaste } from './taste.ts'

/** So many days are remembered, today included. */
export const daysKept = 90

/** Monday first. */
const partiesOn = [24, 25, 27, 29, 37, 39, 32]

/** From which minute to which so many of a hundred guests come. */
const arrivals = [
  { from: 10 * 60 + 15, to: 12 * 60, share: 5 },
  { from: 12 * 60, to: 15 * 60, share: 27 },
  { from: 15 * 60, to: 17 * 60 + 30, share: 12 },
  { from: 17 * 60 + 30, to: 20 * 60 + 30, share: 48 },
  { from: 20 * 60 + 30, to: 21 * 60 + 15, share: 8 },
]
/** On Fridays and Saturdays the doors close two hours later. */
const lateArrivals = [...arrivals, { from: 21 * 60 + 15, to: 23 * 60, share: 12 }]

function arrivalMinutes(weekday: number, chance: Chance): number[] {
  const count = (partiesOn[weekday] ?? 25) + chance.between(-3, 3)
  const spans = weekday === 4 || weekday === 5 ? lateArrivals : arrivals
  return Array.from({ length: count }, () => {
    const span = chance.pick(spans, ({ share }) => share)
    return span ? chance.between(span.from, span.to - 1) : 12 * 60
  }).sort((a, b) => a - b)
}

const timeZone = 'Europe/Warsaw'

/** One day as the venue had it. People stand in it by their first names. */
function dayOf(book: Pick<Arrival, 'venue' | 'today' | 'orderOf'>, day: string): Visit[] {
  const chance = chanceOf(`${book.venue} ${day}`)
  // Clocks change before anybody is at work.
  const midnight = momentAt({ timeZone }, day, '12:00').getTime() - 12 * 3_600_000
  const at = (minute: number) => new Date(midnight + minute * 60_000).toISOString()
  const weekday = weekdayOf(day)
  const minutes = arrivalMinutes(weekday, chance)
  return minutes.map((minute, index) => {
    const near = minutes.filter((other) => Math.abs(other - minute) < 30).length
    const arrival = { ...book, day, minute, at, rush: Math.min(1.5, near / 8), chance }
    return partyOf(arrival, `${day}-${index + 1}`)
  })
}

/** Receipts are numbered with four digits: after the last number comes the first one. */
const numbers = 9999

/** The days before `today`, the latest receipt being followed by `nextReceipt`. */
export function pastVisits(venue: string, today: string, nextReceipt: number): Visit[] {
  const first = dayLater(today, 1 - daysKept)
  const days = Array.from({ length: daysBetween(first, today) }, (_, index) =>
    dayLater(first, index),
  )
  const orderOf = guestTaste()
  const visits = days.flatMap((day) => dayOf({ venue, today, orderOf }, day))
  const printed = visits
    .filter(({ method }) => method)
    .map((visit) => ({ visit, at: visit.paidAt ?? visit.startAt }))
    .sort((a, b) => (a.at < b.at ? -1 : 1))
  printed.forEach(({ visit: { lines } }, index) => {
    const number = nextReceipt - printed.length + index
    const receiptNo = number > 0 ? number : number + numbers
    for (const line of lines) if (!line.cancelled) line.receiptNo = receiptNo
  })
  return visits
}
