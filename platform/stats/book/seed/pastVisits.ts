import { groupBy } from '../../../../src/core/groupBy.ts'
import { seedMenu } from '../../../menu/seed/menu.ts'
import { dayLater, momentAt, weekdayOf } from '../../../venue/clock.ts'
import { chanceOf, type Chance } from '../chance.ts'
import type { Visit } from '../records.ts'
import { crewOfDay } from './crew.ts'
import { partyOf, type PastDay } from './parties.ts'
import { guestTaste } from './taste.ts'

/** How many days the book goes back, today included. */
export const daysKept = 90

/** How many parties come on each day of the week, Monday first. */
const partiesOn = [28, 29, 31, 33, 38, 38, 35]

/** The smaller venues have so many for one of the first. */
const sizes: Record<string, number> = { 'Demo nad Wisłą': 0.75, 'Demo w parku': 0.6 }

/** When guests come: of a hundred, so many in each span. */
const spans = [
  { from: 10 * 60 + 15, to: 12 * 60, share: 5 },
  { from: 12 * 60, to: 15 * 60, share: 26 },
  { from: 15 * 60, to: 17 * 60 + 30, share: 13 },
  { from: 17 * 60 + 30, to: 20 * 60 + 30, share: 48 },
  { from: 20 * 60 + 30, to: 21 * 60 + 15, share: 8 },
]
/** On Fridays and Saturdays the doors close two hours later. */
const longSpans = [...spans, { from: 21 * 60 + 15, to: 23 * 60, share: 12 }]

function arrivalsOn(venue: string, weekday: number, chance: Chance): number[] {
  const usual = (partiesOn[weekday] ?? 0) * (sizes[venue] ?? 1)
  const count = Math.round(usual) + chance.between(-2, 2)
  const open = weekday === 4 || weekday === 5 ? longSpans : spans
  return Array.from({ length: count }, () => {
    const span = chance.pick(open, ({ share }) => share)
    return span ? chance.between(span.from, span.to - 1) : 0
  }).sort((a, b) => a - b)
}

const timeZone = 'Europe/Warsaw'
const twoDigits = (number: number) => String(number).padStart(2, '0')
const clock = Array.from(
  { length: 24 * 60 },
  (_, minute) => `T${twoDigits(Math.floor(minute / 60))}:${twoDigits(minute % 60)}:00.000Z`,
)

/** Minutes of a day in the venue as moments. There are tens of thousands: dates would take too long. */
function momentsOf(day: string): PastDay['at'] {
  const days = [dayLater(day, -1), day, dayLater(day, 1)]
  const noon = momentAt({ timeZone }, day, '12:00')
  // The clocks change before anybody is at work.
  const ahead = 12 * 60 - noon.getUTCHours() * 60
  return (minute) => {
    const since = minute - ahead + clock.length
    return `${days[Math.floor(since / clock.length)]}${clock[since % clock.length]}`
  }
}

/** The parties of a day in the order in which they came. People stand in it by their first names. */
function visitsOf(venue: string, day: PastDay): Visit[] {
  const minutes = arrivalsOn(venue, day.weekday, day.chance)
  return minutes.map((minute, index) => {
    const untilFull = (minutes[index + 3] ?? Infinity) - minute
    return partyOf(day, { minute, number: index + 1, rush: 10 / (10 + untilFull) })
  })
}

/** Reads the visits of any day before `today`, or of today itself. */
function daysOf(venue: string, today: string): (daysAgo: number) => Visit[] {
  const orderOf = guestTaste()
  const categories = new Map(
    seedMenu().flatMap(({ id: category, items }) => items.map(({ id }) => [id, category] as const)),
  )
  return (daysAgo) => {
    const day = dayLater(today, -daysAgo)
    return visitsOf(venue, {
      day,
      daysAgo,
      weekday: weekdayOf(day),
      at: momentsOf(day),
      crew: crewOfDay(venue, daysAgo),
      chance: chanceOf(`${venue} ${day}`),
      orderOf,
      categories,
    })
  }
}

/** A receipt that is known already, up to which others are to be numbered. */
interface NextReceipt {
  receiptNo: number
  paidAt: string
}

/** The days before `today`, up to the first receipt that the service still knows by itself. */
export function pastVisits(venue: string, today: string, next: NextReceipt): Visit[] {
  const visitsOn = daysOf(venue, today)
  const visits: Visit[] = []
  for (let daysAgo = daysKept - 1; daysAgo > 0; daysAgo--) visits.push(...visitsOn(daysAgo))
  const before = visits.filter(({ paidAt, startAt }) => (paidAt ?? startAt) < next.paidAt)
  numberReceipts(before, next.receiptNo)
  return before
}

/** Who has come today, paid and left before that receipt. */
export function firstVisits(venue: string, today: string, next: NextReceipt): Visit[] {
  const gone = daysOf(venue, today)(0).filter(({ paidAt }) => paidAt && paidAt < next.paidAt)
  numberReceipts(gone, next.receiptNo)
  return gone
}

/** Receipts are numbered with four digits: after the last number comes the first one again. */
const lastNumber = 9999

function numberReceipts(visits: readonly Visit[], next: number) {
  const papers = visits.flatMap(({ method, paidAt, startAt, lines }) => {
    const sold = method ? lines.filter(({ cancelled }) => !cancelled) : []
    const bills = groupBy(sold, ({ billNo }) => billNo)
    return [...bills.values()].map((bill) => ({ bill, at: paidAt ?? startAt }))
  })
  papers.sort((a, b) => (a.at < b.at ? -1 : 1))
  papers.forEach(({ bill }, index) => {
    const number = next - papers.length + index
    for (const line of bill) line.receiptNo = number > 0 ? number : number + lastNumber
  })
}
