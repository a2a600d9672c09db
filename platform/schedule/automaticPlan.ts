import type { DemandRow, ScheduleSkill } from '../../src/schedule/records.ts'
import type { StaffCall } from '../server/endpoint.ts'
import { newId } from '../server/world.ts'
import { plannable, type CrewMember } from '../staff/crew.ts'
import { businessDay, weekdayOf } from '../venue/clock.ts'
import { isClosedOn } from '../venue/openingHours.ts'
import { plannedFor } from './candidates.ts'
import { crewFunctions, planOf } from './coverage.ts'
import { minutesOf } from './labour.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { daysOf, type Period } from './scheduleState.ts'
import { hasBegun, venueNow } from './shiftClock.ts'
import { keepShift } from './shifts.ts'
import { shiftNotes } from './warnings.ts'

/** The shifts of a day that do at least half of what a row of the demand asks for. */
function shiftsFor(shifts: readonly StoredShift[], day: string, row: DemandRow): StoredShift[] {
  return shifts.filter((shift) => {
    const shared = Math.min(shift.end, row.end) - Math.max(shift.start, row.start)
    return (
      shift.day === day && planOf(shift.skill) === row.skill && shared * 2 >= row.end - row.start
    )
  })
}

/** A crew needs somebody everywhere before it needs two people in one place. */
function nextSkill({ skill: plan }: DemandRow, there: readonly StoredShift[]): ScheduleSkill {
  if (plan !== 'crew') return plan
  const countOf = (skill: ScheduleSkill) => there.filter((shift) => shift.skill === skill).length
  return crewFunctions.toSorted((a, b) => countOf(a) - countOf(b))[0] ?? 'waiter'
}

/** Who is free on that day, has nothing against the shift and has the least to do until then. */
function personFor(call: StaffCall, crew: CrewMember[], shift: StoredShift, { from, to }: Period) {
  const { venue } = call
  const loadOf = ({ id }: CrewMember) => minutesOf(plannedFor(venue, id, from, to))
  return crew
    .filter(
      (person) =>
        person.membership.employment.inSchedule &&
        person.membership.role !== 'owner' &&
        !plannedFor(venue, person.id, shift.day, shift.day).length &&
        !shiftNotes(venue, person, shift).length,
    )
    .map((person) => ({ id: person.id, load: loadOf(person) }))
    .sort((a, b) => a.load - b.load)[0]
}

/** Plans what the demand still lacks, from today on, as drafts that can be cleared again. */
export function planAutomatically(call: StaffCall, period: Period) {
  const { world, venue } = call
  const today = businessDay(venue)
  const now = venueNow(venue)
  const crew = plannable(world, venue)
  const isPast = period.from < today
  const days = daysOf(period).filter((day) => day >= today && !isClosedOn(venue, day))
  for (const day of days) {
    const rows = plannedTimeOf(venue).demand.filter(({ weekday }) => weekday === weekdayOf(day))
    for (const row of rows) {
      const { start, end } = row
      if (hasBegun({ day, start, end }, now)) continue
      for (;;) {
        const there = shiftsFor(plannedTimeOf(venue).shifts, day, row)
        if (there.length >= row.count) break
        const skill = nextSkill(row, there)
        const shift = { id: newId(), day, skill, start, end, published: false, auto: true }
        const person = personFor(call, crew, shift, period)
        keepShift(venue, { ...shift, userId: person?.id ?? null })
      }
    }
  }
  return { auto: { past: isPast } }
}

/** Removes what the automatic plan made and nobody has seen or touched since. */
export function clearAutomaticPlan({ venue }: StaffCall, { from, to }: Period) {
  const planned = plannedTimeOf(venue)
  const now = venueNow(venue)
  const kept = planned.shifts.filter(
    (shift) =>
      !shift.auto || shift.published || hasBegun(shift, now) || shift.day < from || shift.day > to,
  )
  const cleared = planned.shifts.length - kept.length
  planned.shifts = kept
  return { cleared }
}
