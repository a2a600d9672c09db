/*
 * Works out what speaks against the planned shifts of the given people on the given days. Each
 * person's shifts are sorted by day and start, and the checks of days and weeks rely on that
 * order. A day is judged together with the two before it, each of its shifts also by itself, and a
 * week only on the day of its last shift.
 */
import { daysBetween } from '../../src/core/time/days.ts'
import { isAway, type ScheduleWarning, type ShiftSpan } from '../../src/schedule/records.ts'
import type { Venue } from '../server/world.ts'
import type { CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { dayLater, weekdayOf } from '../venue/clock.ts'
import { isClosedOn } from '../venue/openingHours.ts'
import { minutesOf } from './labour.ts'
import { markOn, plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { dayMinutes, overlap } from './shiftClock.ts'

type Note = Omit<ScheduleWarning, 'userId' | 'day'>

/**
 * Shifts count minutes from their own day's midnight and may run past 24:00, so the night needs
 * both its early hours and a stretch up to 30:00, six the next morning.
 */
const night: ShiftSpan[] = [
  { start: 0, end: 6 * 60 },
  { start: 22 * 60, end: 30 * 60 },
]
const weekLimit = 48 * 60

/**
 * Ends are exclusive: a shift until 22:00 doesn't touch a night that begins then.
 */
function touches(one: ShiftSpan, other: ShiftSpan): boolean {
  return one.start < other.end && other.start < one.end
}

/** What speaks against this shift, taken by itself. */
export function shiftNotes(
  venue: Venue,
  { id, membership }: CrewMember,
  shift: StoredShift,
): Note[] {
  const { employment } = membership
  const { skills, weekly, workFrom, workUntil } = employment
  const { day, start, end, skill, also = [] } = shift
  const { minor } = termsOn(employment, day)
  const mark = markOn(venue, id, day)?.kind
  const rule = weekly.find(({ weekday }) => weekday === weekdayOf(day))
  // Without an upper bound the rule reaches to 48:00, so a shift past midnight isn't outside it.
  const isOutside =
    rule?.kind === 'only' && (start < (rule.from ?? 0) || end > (rule.to ?? 2 * dayMinutes))
  const notes: [code: string, holds: boolean][] = [
    ['no_skill', [skill, ...also].some((one) => !skills.includes(one))],
    ['marked_off', mark === 'off' || isAway(mark)],
    ['weekly', rule?.kind === 'off' || isOutside],
    ['not_employed', (!!workFrom && day < workFrom) || (!!workUntil && day > workUntil)],
    ['closed_day', isClosedOn(venue, day)],
    ['minor_night', minor && night.some((hours) => touches(hours, shift))],
  ]
  return notes.flatMap(([code, holds]) => (holds ? [{ code }] : []))
}

/** What speaks against a day, seen with the evening before. */
function dayNotes({ membership }: CrewMember, day: string, shifts: readonly StoredShift[]): Note[] {
  const today = shifts.filter((shift) => shift.day === day)
  const [first] = today
  if (!first) return []
  const { contract, timeSystem, minor } = termsOn(membership.employment, day)
  const notes: Note[] = []
  const before = shifts.filter((shift) => shift.day < day)
  // Each shift is held against earlier days and the shifts before it on its own day, so no pair is
  // compared twice.
  const isDouble = today.some((shift, index) =>
    [...before, ...today.slice(0, index)].some((other) => overlap(other, shift)),
  )
  if (isDouble) notes.push({ code: 'overlap' })

  // Earlier ends are moved onto this day's clock: 25:30 the day before becomes minute 90, and a
  // start at 9:30, minute 570, leaves 480 minutes of rest where an adult needs 660. With no
  // earlier shift the maximum is -Infinity, the rest is infinite and nothing is noted.
  const lastEnd = Math.max(
    ...before.map((shift) => shift.end - daysBetween(shift.day, day) * dayMinutes),
  )
  const rest = first.start - lastEnd
  const restNeeded = (minor ? 14 : 11) * 60
  // A negative rest means that the shifts overlap, which is already noted above.
  if (rest >= 0 && rest < restNeeded) {
    notes.push({ code: 'rest_daily', minutes: rest, of: restNeeded })
  }
  const longest = (timeSystem === 'equivalent' ? 12 : 8) * 60
  const over = minutesOf(today) - longest
  if (contract === 'uop' && over > 0) notes.push({ code: 'long_day', minutes: over, of: longest })
  return notes
}

/** A week's hours, told on its last shift. */
function weekNotes({ membership }: CrewMember, week: readonly StoredShift[]): Note[] {
  const last = week.at(-1)
  if (!last) return []
  // The terms on the day of the last shift hold for the whole week, even if they changed within
  // it.
  const { contract, maxWeekHours } = termsOn(membership.employment, last.day)
  // Outside 'uop' the limit is the agreed one; without any it is infinite and can't be exceeded.
  const declared = contract === 'uop' ? weekLimit : (maxWeekHours ?? Infinity) * 60
  const over = minutesOf(week) - declared
  const code = contract === 'uop' ? 'week_48' : 'max_week'
  return over > 0 ? [{ code, minutes: over, of: declared }] : []
}

/** Notes on labour law and on what was agreed; they never keep anybody from planning. */
export function warningsOf(venue: Venue, crew: CrewMember[], days: string[]): ScheduleWarning[] {
  const { shifts } = plannedTimeOf(venue)
  return crew.flatMap((person) => {
    const { id: userId } = person
    const own = shifts
      .filter((shift) => shift.userId === userId)
      .sort((a, b) => a.day.localeCompare(b.day) || a.start - b.start)
    return days.flatMap((day) => {
      const today = own.filter((shift) => shift.day === day)
      if (!today.length) return []
      const monday = dayLater(day, -weekdayOf(day))
      const week = own.filter((shift) => monday <= shift.day && shift.day < dayLater(monday, 7))
      const nearby = own.filter((shift) => dayLater(day, -2) <= shift.day && shift.day <= day)
      const notes = [
        ...dayNotes(person, day, nearby),
        ...today.flatMap((shift) => shiftNotes(venue, person, shift)),
        ...(week.at(-1)?.day === day ? weekNotes(person, week) : []),
      ]
      // Two shifts of one day may have the same fault: it is told once.
      const told = new Map(notes.map((note) => [note.code, note]))
      // Of several notes with one code the map keeps the last, in the place of the first.
      return [...told.values()].map((note) => ({ userId, day, ...note }))
    })
  })
}
