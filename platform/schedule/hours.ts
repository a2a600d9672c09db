import { isAway, type ScheduleFact, type SchedulePay } from '../../src/schedule/records.ts'
import { roundMoney } from '../../src/core/money.ts'
import type { Venue } from '../server/world.ts'
import { attendanceOf, type WorkRecord } from '../staff/attendance.ts'
import type { CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { fullTime, labourFigures, minutesOf, type WorkedSpan } from './labour.ts'
import { markOn, plannedTimeOf, shiftsOn, type StoredShift } from './plannedTime.ts'
import { minutesBetween, minutesSince, venueNow } from './shiftClock.ts'

/** As late everybody comes, in minutes, and leaves so much earlier or later than planned. */
export const usualLate = 5
const usualLeaving = 15

interface Period {
  from: string
  to: string
}

/** Recorded work in the minutes of its business day; what still runs lasts until now. */
export function workedSpan(venue: Venue, { day, inAt, outAt }: WorkRecord): WorkedSpan {
  const start = minutesSince(day, venueNow(venue, new Date(inAt)))
  return { day, start, end: start + minutesBetween(inAt, outAt ?? new Date()) }
}

/** A day's work in its parts, without the time between two shifts. */
export function partsOf({ away = [], ...record }: WorkRecord): WorkRecord[] {
  const { inAt: first, outAt: last } = record
  // The first arrival and the last departure may have been set right since.
  const starts = [first, ...away.map(({ to }) => (to > first ? to : first))]
  const ends = [...away.map(({ from }) => (last && last < from ? last : from)), last]
  return starts
    .map((inAt, part) => ({ ...record, inAt, outAt: ends[part] }))
    .filter(({ inAt, outAt }) => !outAt || outAt >= inAt)
}

export function workedParts(venue: Venue, record: WorkRecord): WorkedSpan[] {
  return partsOf(record).map((part) => workedSpan(venue, part))
}

/** What attendance says of a person's past days in a period. */
export function factsOf(venue: Venue, userId: string, { from, to }: Period): ScheduleFact[] {
  const today = businessDay(venue)
  const isMeant = (one: { userId?: string | null; day: string }) =>
    one.userId === userId && from <= one.day && one.day <= to && one.day < today
  const planned = plannedTimeOf(venue).shifts.filter((shift) => isMeant(shift) && shift.published)
  const recorded = new Map(
    attendanceOf(venue)
      .records.filter(isMeant)
      .map((record) => [record.day, workedSpan(venue, record)]),
  )
  const days = new Set([...planned, ...recorded.values()].map(({ day }) => day))
  return [...days].map((day): ScheduleFact => {
    const shifts = planned.filter((shift) => shift.day === day)
    const work = recorded.get(day)
    if (!work) {
      const status = isAway(markOn(venue, userId, day)?.kind) ? 'absent' : 'assumed'
      return { userId, day, status }
    }
    const { start, end } = work
    if (!shifts.length) return { userId, day, status: 'extra', start, end }
    const plannedStart = Math.min(...shifts.map((shift) => shift.start))
    const plannedEnd = Math.max(...shifts.map((shift) => shift.end))
    const isAsPlanned =
      start - plannedStart <= usualLate && Math.abs(end - plannedEnd) <= usualLeaving
    return { userId, day, status: isAsPlanned ? 'ok' : 'diff', start, end }
  })
}

/** What somebody has worked in a period. */
interface PeriodWork {
  records: WorkRecord[]
  /** Past shifts of which nobody has recorded anything: they count as planned. */
  presumed: StoredShift[]
  spans: WorkedSpan[]
}

export function periodWork(venue: Venue, userId: string, { from, to }: Period): PeriodWork {
  const records = attendanceOf(venue)
    .records.filter((one) => one.userId === userId && from <= one.day && one.day <= to)
    .sort((a, b) => a.day.localeCompare(b.day))
  const presumed = factsOf(venue, userId, { from, to })
    .filter(({ status }) => status === 'assumed')
    .flatMap(({ day }) => shiftsOn(venue, userId, day))
  const spans = [...records.flatMap((record) => workedParts(venue, record)), ...presumed]
  return { records, presumed, spans }
}

/** A period's hours: on past days as they were, from today on as they are planned. */
export function hoursOf(venue: Venue, userId: string, { from, to }: Period): WorkedSpan[] {
  const today = businessDay(venue)
  const ahead = plannedTimeOf(venue).shifts.filter(
    (shift) =>
      shift.userId === userId && shift.day >= today && from <= shift.day && shift.day <= to,
  )
  const until = dayLater(today, -1)
  const behind = periodWork(venue, userId, { from, to: to < until ? to : until })
  return [...behind.spans, ...ahead]
}

/** What these hours cost, as far as their rates are known. */
export function costOf(
  { membership }: CrewMember,
  spans: readonly WorkedSpan[],
): Pick<SchedulePay, 'cost' | 'costPartial' | 'costKnown'> {
  const rated = spans.map((span) => ({
    rate: termsOn(membership.employment, span.day).hourlyRate,
    hours: minutesOf([span]) / 60,
  }))
  const known = rated.filter(({ rate }) => rate !== null)
  if (!known.length) return { cost: null }
  const cost = roundMoney(known.reduce((sum, { rate, hours }) => sum + (rate ?? 0) * hours, 0))
  return known.length === rated.length ? { cost } : { costPartial: true, costKnown: cost }
}

/** One person's hours in a period; nothing without any. */
export function payOf(
  venue: Venue,
  person: CrewMember,
  { from, to }: Period,
  withCost: boolean,
): SchedulePay[] {
  const spans = hoursOf(venue, person.id, { from, to })
  if (!spans.length) return []
  const terms = termsOn(person.membership.employment, to)
  const { minutes, targetMinutes, ot50, ot100, extra, night } = labourFigures(
    spans,
    terms,
    fullTime(from, to),
  )
  const figures = { minutes, targetMinutes, ot50, ot100, extra, night }
  return [{ userId: person.id, ...figures, ...(withCost && costOf(person, spans)) }]
}
