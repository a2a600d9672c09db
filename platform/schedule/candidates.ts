import type { SubstituteCandidate } from '../../src/schedule/records.ts'
import { monthRangeOf } from '../../src/core/time/days.ts'
import { hasStaffPhoto } from '../account/photos.ts'
import type { Venue, World } from '../server/world.ts'
import { plannable, type CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { dayLater, weekdayOf } from '../venue/clock.ts'
import { fullTime, labourFigures, minutesOf } from './labour.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { overlap } from './shiftClock.ts'
import { shiftNotes } from './warnings.ts'

/** Everything that is planned for a person from one day to another, drafts too. */
export function plannedFor(venue: Venue, userId: string, from: string, to: string): StoredShift[] {
  return plannedTimeOf(venue).shifts.filter(
    (shift) => shift.userId === userId && from <= shift.day && shift.day <= to,
  )
}

/**
 * Whether somebody can do a shift: they know the work, want to come on that day, may work so late and
 * have nothing else then, unless it is the shift that they would give for it.
 */
export function canWork(
  venue: Venue,
  person: CrewMember,
  shift: StoredShift,
  given?: StoredShift,
): boolean {
  const { day } = shift
  const others = plannedFor(venue, person.id, dayLater(day, -1), dayLater(day, 1))
  const isFree = others.every((one) => one.id === given?.id || !overlap(one, shift))
  // What else the shift's owner did on it, others may do; and somebody has planned it on a closed day.
  const against = shiftNotes(venue, person, { ...shift, also: [] })
  return (
    person.membership.employment.inSchedule &&
    isFree &&
    against.every(({ code }) => code === 'closed_day')
  )
}

/** Somebody's hours with the shift on top of them, against what was agreed. */
function hoursWith(
  venue: Venue,
  { id, membership: { employment } }: CrewMember,
  shift: StoredShift,
): Pick<
  SubstituteCandidate,
  'monthMinutes' | 'overtimeMinutes' | 'extraMinutes' | 'overDeclaredMinutes'
> {
  const { day } = shift
  const month = monthRangeOf(day)
  const terms = termsOn(employment, month.to)
  const planned = plannedFor(venue, id, month.from, month.to)
  const full = fullTime(month.from, month.to)
  const [before, after] = [planned, [...planned, shift]].map((spans) =>
    labourFigures(spans, terms, full),
  )
  const overtime = (figures = before) => (figures ? figures.ot50 + figures.ot100 : 0)
  const monday = dayLater(day, -weekdayOf(day))
  const week = minutesOf([...plannedFor(venue, id, monday, dayLater(monday, 6)), shift])
  const declared = terms.contract === 'uop' ? null : terms.maxWeekHours
  return {
    monthMinutes: minutesOf(planned),
    overtimeMinutes: overtime(after) - overtime(before),
    extraMinutes: (after?.extra ?? 0) - (before?.extra ?? 0),
    overDeclaredMinutes: declared === null ? 0 : Math.max(0, week - declared * 60),
  }
}

/** Who can be asked to take a shift: those who mainly do it first, then whoever has least to do. */
export function candidatesFor(
  world: World,
  venue: Venue,
  shift: StoredShift,
): SubstituteCandidate[] {
  return plannable(world, venue)
    .filter(({ id, user }) => user && id !== shift.userId)
    .filter((person) => canWork(venue, person, shift))
    .map((person) => ({
      userId: person.id,
      name: person.firstName,
      hasPhoto: hasStaffPhoto(world, person.id),
      primary: person.membership.employment.skills[0] === shift.skill,
      ...hoursWith(venue, person, shift),
    }))
    .sort((a, b) => Number(b.primary) - Number(a.primary) || a.monthMinutes - b.monthMinutes)
}
