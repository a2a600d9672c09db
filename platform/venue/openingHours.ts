/*
 * Answers when a venue is open, from a weekly plan, dated exceptions and the venue's own clock.
 * dayPlan settles which intervals hold on a day, and the status, the next opening and the day's
 * length are all derived from it. An interval belongs to the day on which it begins, even when it
 * ends after midnight. Input is checked and cut to "HH:MM" and "YYYY-MM-DD" before it is stored,
 * because the calculations compare times and dates as text. Changes go through changeHours, which
 * alters the stored hours and then publishes the event.
 */
import type {
  CourierHours,
  DayInterval,
  HoursException,
  HoursStatus,
  OpeningHours,
  OpeningInterval,
} from '../../src/venue/hours/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf } from '../server/inputs.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { businessDay, dayLater, venueDay, venueTime, weekdayOf } from './clock.ts'
import { management, owners } from './rights.ts'

interface StoredHours {
  weekly: OpeningInterval[]
  /**
   * Kept apart from the weekly plan: whether the venue is open doesn't depend on it.
   */
  courier: OpeningInterval[]
  exceptions: HoursException[]
  /** Stands in for the clock when a closed evening is to be tried at noon. */
  forcedStatus?: HoursStatus['status']
}

export const openingHoursOf = stateOf(seedOpeningHours)

/** The demo's week; a new venue has none until its owner sets one. */
export function seedOpeningHours({ isNew }: Venue): StoredHours {
  const days = isNew ? [] : [0, 1, 2, 3, 4, 5, 6]
  const weekly = days.map((dayOfWeek) => ({
    dayOfWeek,
    opensAt: '10:00',
    closesAt: dayOfWeek === 4 || dayOfWeek === 5 ? '01:00' : '23:00',
  }))
  return { weekly, courier: [], exceptions: [] }
}

/** What holds on one day: its exception, else its place in the week. */
function dayPlan({ weekly, exceptions }: StoredHours, day: string) {
  // The latest added exception wins where several cover one day. Without an endDate it lasts a
  // single day.
  const exception = exceptions.findLast(
    ({ startDate, endDate = startDate }) => startDate <= day && day <= endDate,
  )
  if (exception) {
    const { type, intervals = [] } = exception
    // Closed and reserved days both have no intervals; only the flag tells them apart.
    return { isReserved: type === 'reserved', intervals: type === 'custom' ? intervals : [] }
  }
  const weekday = weekdayOf(day)
  return { isReserved: false, intervals: weekly.filter(({ dayOfWeek }) => dayOfWeek === weekday) }
}

/** What the venue is open for at a moment: today's interval, or one that began last night. */
function intervalAt(venue: Venue, moment: Date, hours: StoredHours) {
  // Today's intervals are tried first, then those of yesterday that run past midnight.
  const today = venueDay(venue, moment)
  const time = venueTime(venue, moment)
  // An overnight interval has no upper bound here, as it lasts at least until midnight: 17:00 to
  // 02:00 holds at 23:00 although "23:00" is past "02:00".
  const running = dayPlan(hours, today).intervals.find(
    (interval) => time >= interval.opensAt && (isOvernight(interval) || time < interval.closesAt),
  )
  if (running) return { ...running, day: today }
  // Yesterday is planned by its own day, so a holiday that begins today doesn't cut last night
  // short.
  const yesterday = dayLater(today, -1)
  const lastNight = dayPlan(hours, yesterday).intervals.find(
    (interval) => isOvernight(interval) && time < interval.closesAt,
  )
  // The day is the one on which the interval began: at 00:30 on Saturday it is Friday. Without a
  // match the result is undefined.
  return lastNight && { ...lastNight, day: yesterday }
}

/** Whether guests can be expected at this moment. */
export function isOpenAt(venue: Venue, moment: Date, hours = openingHoursOf(venue)): boolean {
  // Looks at the intervals alone, so a forcedStatus doesn't change the answer.
  return intervalAt(venue, moment, hours) !== undefined
}

/** Whether the venue is open by its plan alone, whatever anybody has decided for today. */
export function hoursStatus(venue: Venue): HoursStatus {
  const now = new Date()
  const hours = openingHoursOf(venue)
  const today = venueDay(venue, now)
  const { isReserved, intervals } = dayPlan(hours, today)
  const running = intervalAt(venue, now, hours)
  const weekday = weekdayOf(running?.day ?? today)

  const planned = isReserved ? 'reserved' : 'closed'
  // A forced status comes first. Then a running interval outweighs a reservation, so last night's
  // guests can finish after midnight on a reserved day.
  const status = hours.forcedStatus ?? (running ? 'open' : planned)
  // When open is forced outside the hours, nothing is running and today's first interval gives the
  // end; on a day without intervals it is undefined.
  if (status === 'open') return { status, until: (running ?? intervals[0])?.closesAt, weekday }
  if (status === 'reserved') return { status, weekday }
  return { status, nextOpen: nextOpening(hours, today, venueTime(venue, now)), weekday }
}

/** No guest comes on that day; a venue that hasn't set its hours yet never is. */
export function isClosedOn(venue: Venue, day: string): boolean {
  const hours = openingHoursOf(venue)
  // The weekly plan decides whether hours are set at all: while it is empty, even a closed
  // exception doesn't make the day closed.
  return hours.weekly.length > 0 && dayPlan(hours, day).intervals.length === 0
}

/** How long guests can come today; null when nobody has set the hours. */
export function openMinutesToday(venue: Venue): number | null {
  const hours = openingHoursOf(venue)
  if (hours.weekly.length === 0) return null
  const minutes = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))
  return dayPlan(hours, businessDay(venue))
    .intervals.map((interval) => {
      const length = minutes(interval.closesAt) - minutes(interval.opensAt)
      // From 17:00 to 02:00 the difference is 120 - 1020 = -900 minutes, and a day of 1440 more
      // makes it 540.
      return isOvernight(interval) ? length + 24 * 60 : length
    })
    .reduce((sum, length) => sum + length, 0)
}

/** When the doors open on a business day; null when they don't. */
export function opensAt(venue: Venue, day = businessDay(venue)): string | null {
  const { intervals } = dayPlan(openingHoursOf(venue), day)
  // Intervals may be stored in any order; sorted as text, the earliest "HH:MM" comes first.
  return intervals.map((interval) => interval.opensAt).sort()[0] ?? null
}

/** Such as "10:00" today or tomorrow, "14.08 10:00" later. */
function nextOpening(hours: StoredHours, today: string, time: string): string | undefined {
  // Looks at sixty days, today included, so the search ends even when no day has an opening.
  for (let ahead = 0; ahead < 60; ahead++) {
    const day = dayLater(today, ahead)
    const openings = dayPlan(hours, day).intervals.map(({ opensAt }) => opensAt)
    // Today only openings still to come count; on later days the time of day no longer matters.
    const [next] = openings.filter((opensAt) => ahead > 0 || opensAt > time).sort()
    // From the third day on the date is added: 2026-03-09 becomes "09.03 10:00".
    if (next) return ahead < 2 ? next : `${day.slice(8)}.${day.slice(5, 7)} ${next}`
  }
  return undefined
}

function isOvernight({ opensAt, closesAt }: DayInterval): boolean {
  // Equal times count as overnight too, so 10:00 to 10:00 is a full 24 hours.
  return closesAt <= opensAt
}

function timeOf(value: unknown): string {
  // The pattern is tied to the start only, so "10:00:00" is accepted and cut to "10:00", while
  // "24:00" and "9:00" are refused.
  const [time] = /^([01]\d|2[0-3]):[0-5]\d/.exec(String(value)) ?? []
  if (!time) throw new Refusal(400, 'HOURS_INTERVAL_INVALID')
  return time
}

function intervalsOf(value: unknown): DayInterval[] {
  if (!Array.isArray(value)) throw new Refusal(400, 'HOURS_INTERVAL_INVALID')
  return value.map(({ opensAt, closesAt }: Partial<DayInterval>) => ({
    opensAt: timeOf(opensAt),
    closesAt: timeOf(closesAt),
  }))
}

function weeklyOf(value: unknown): OpeningInterval[] {
  const days = value as Partial<OpeningInterval>[]
  // intervalsOf keeps order and length, so the same index finds the day that belongs to each
  // interval. It also refuses anything but an array before the days are read.
  return intervalsOf(value).map((interval, index) => ({
    dayOfWeek: numberOf(days[index]?.dayOfWeek, 0, 6),
    ...interval,
  }))
}

const exceptionTypes = ['closed', 'reserved', 'custom'] as const

function exceptionOf({ startDate, endDate, type, note, intervals }: Partial<HoursException>) {
  const first = dateOf(startDate)
  const last = endDate ? dateOf(endDate) : undefined
  if (last && last < first) throw new Refusal(400, 'DATE_RANGE_INVALID')
  const kind = choiceOf(type, exceptionTypes)
  // Intervals sent with a closed or reserved day are dropped, not stored.
  const hours = kind === 'custom' ? intervalsOf(intervals ?? []) : undefined
  // Other hours than usual, but none: that would close the venue without anybody meaning it.
  if (hours && !hours.length) throw new Refusal(400, 'HOURS_EXCEPTION_EMPTY')
  return { id: newId(), startDate: first, endDate: last, type: kind, note, intervals: hours }
}

function dateOf(value: unknown): string {
  const day = String(value)
  // The fixed width matters: dates written this way sort as text in calendar order.
  if (!/^\d{4}-\d{2}-\d{2}$/.test(day)) throw new Refusal(400, 'DATE_RANGE_INVALID')
  return day
}

function hoursRecord(venue: Venue): OpeningHours {
  const { weekly, exceptions } = openingHoursOf(venue)
  return { timezone: venue.timeZone, weekly, exceptions }
}

/**
 * Publishes only after the change has gone through; if it throws on bad input, nobody is told of
 * new hours.
 */
function changeHours<Body>(call: StaffCall<Body>, change: (hours: StoredHours) => void) {
  change(openingHoursOf(call.venue))
  call.publish('hours.changed')
}

export const openingHoursEndpoints: Endpoint[] = [
  staff('GET', '/venue/hours/status', ({ venue }) => hoursStatus(venue)),

  management('GET', '/venue/hours', ({ venue }) => hoursRecord(venue)),

  owners<Partial<OpeningHours>>('PUT', '/venue/hours', (call) => {
    // The body is checked in full before the assignment, so a refused week leaves the old one in
    // place.
    changeHours(call, (hours) => (hours.weekly = weeklyOf(call.body.weekly)))
    return hoursRecord(call.venue)
  }),

  management('GET', '/venue/hours/courier', ({ venue }): CourierHours => ({
    weekly: openingHoursOf(venue).courier,
  })),

  owners<Partial<CourierHours>>('PUT', '/venue/hours/courier', (call) =>
    changeHours(call, (hours) => (hours.courier = weeklyOf(call.body.weekly))),
  ),

  owners<Partial<HoursException>>('POST', '/venue/hours/exceptions', (call) => {
    const exception = exceptionOf(call.body)
    // Added at the end, which is what lets the newest exception win in dayPlan.
    changeHours(call, (hours) => (hours.exceptions = [...hours.exceptions, exception]))
    return exception
  }),

  owners('DELETE', '/venue/hours/exceptions/:id', (call) =>
    changeHours(call, (hours) => {
      hours.exceptions = hours.exceptions.filter(({ id }) => id !== call.params.id)
    }),
  ),
]
