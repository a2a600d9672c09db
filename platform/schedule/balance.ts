/*
 * Weighs a month's planned work against what people agreed to do, and gives a net figure in
 * minutes for each function. First each person's month is compared with their contract, which
 * yields hours over, hours under or free hours. Those results are then summed by function,
 * together with open shifts and shifts that owners do. Hours over are spread across the functions
 * a person worked in, while spare hours go to their first skill alone.
 */
import type {
  BalanceFunction,
  BalancePerson,
  StaffingBalance,
} from '../../src/schedule/balance/records.ts'
import { monthRangeOf } from '../../src/core/time/days.ts'
import { scheduleSkills, type ScheduleSkill } from '../../src/schedule/records.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { calledName, plannable, type CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { isClosedOn } from '../venue/openingHours.ts'
import { hoursOf } from './hours.ts'
import { isCalendarDay } from './inputs.ts'
import { fullTime, minutesOf } from './labour.ts'
import { plannedTimeOf, type StoredShift } from './plannedTime.ts'
import { daysOf, type Period } from './scheduleState.ts'
import { hasBegun, venueNow } from './shiftClock.ts'

/** What a month of somebody's contract holds; nothing when nothing was agreed. */
function agreedMinutes({ membership }: CrewMember, { from, to }: Period): number | null {
  // The terms of the period's last day stand for the whole month, even if they changed during it.
  const { contract, fte, maxWeekHours } = termsOn(membership.employment, to)
  if (contract === 'uop') return Math.round(fullTime(from, to) * fte)
  const weeks = daysOf({ from, to }).length / 7
  // For 20 hours a week in a month of 30 days: 20 * 60 * 30 / 7 gives 5143 minutes.
  return maxWeekHours === null ? null : Math.round(maxWeekHours * 60 * weeks)
}

/** The hours beyond a contract, shared among what the person did in all their hours. */
function overByFunction(shifts: readonly StoredShift[], over: number): BalancePerson['overBy'] {
  const all = minutesOf(shifts)
  const skills = [...new Set(shifts.map(({ skill }) => skill))]
  // Without this, a person with no planned minutes would lead to a division by zero below.
  if (!over || !all) return {}
  return Object.fromEntries(
    skills.map((skill) => {
      // With 120 minutes over and 600 planned, 400 in the kitchen and 200 at the bar, the kitchen
      // gets 80 and the bar 40. Each share is rounded by itself, so the sum can differ slightly
      // from the whole.
      const own = minutesOf(shifts.filter((shift) => shift.skill === skill))
      return [skill, Math.round((over * own) / all)]
    }),
  )
}

/** Whether a month has too few people or too many, function by function. */
export function staffingBalance({ world, venue, query }: StaffCall): StaffingBalance {
  const month = query.get('month') ?? ''
  if (!isCalendarDay(`${month}-01`)) throw new Refusal(400, 'SCHEDULE_BAD_RANGE')
  const period = monthRangeOf(month)
  const now = venueNow(venue)
  const shifts = plannedTimeOf(venue).shifts.filter(
    ({ day }) => period.from <= day && day <= period.to,
  )
  const crew = plannable(world, venue)
  const people = crew.flatMap((person): BalancePerson[] => {
    const { id: userId, membership } = person
    const { skills, inSchedule } = membership.employment
    const [skill] = skills
    // Owners are left out here because their shifts are counted separately, as reserve.
    if (!skill || !inSchedule || membership.role === 'owner') return []
    const own = shifts.filter((shift) => shift.userId === userId)
    const agreed = agreedMinutes(person, period)
    // Where nothing was agreed the difference is zero, so the person counts neither as over nor as
    // spare.
    const difference = agreed === null ? 0 : minutesOf(hoursOf(venue, userId, period)) - agreed
    const spare = Math.max(0, -difference)
    // Spare time under 'uop' goes to under and enters the net figure; for other contracts it is
    // only reported as free.
    const isPaidAnyway = termsOn(membership.employment, period.to).contract === 'uop'
    return [
      {
        userId,
        name: calledName(person),
        skill,
        skills,
        overBy: overByFunction(own, Math.max(0, difference)),
        under: isPaidAnyway ? spare : 0,
        free: isPaidAnyway ? 0 : spare,
      },
    ]
  })

  const owners = new Set(crew.filter((one) => one.membership.role === 'owner').map(({ id }) => id))
  const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
  const balanceOf = (skill: ScheduleSkill): BalanceFunction => {
    const own = shifts.filter((shift) => shift.skill === skill)
    const mainly = people.filter((person) => person.skill === skill)
    // An open shift that has already begun can't be filled any more, so it no longer counts as a
    // need.
    const open = minutesOf(own.filter((shift) => !shift.userId && !hasBegun(shift, now)))
    const over = sum(people.map(({ overBy }) => overBy[skill] ?? 0))
    const reserve = minutesOf(own.filter(({ userId }) => userId && owners.has(userId)))
    const under = sum(mainly.map((person) => person.under))
    const free = sum(mainly.map((person) => person.free))
    // Below zero means too few people, above zero too many. With 600 under, 480 open, 60 over and
    // 120 reserve, net is -60.
    return { skill, net: under - open - over - reserve, open, over, reserve, under, free }
  }
  const arranged = new Set(shifts.map(({ day }) => day))
  return {
    normMinutes: fullTime(period.from, period.to),
    anyShifts: shifts.length > 0,
    unplannedDays: daysOf(period).filter((day) => !arranged.has(day) && !isClosedOn(venue, day))
      .length,
    functions: scheduleSkills
      .filter(
        (skill) =>
          shifts.some((shift) => shift.skill === skill) ||
          people.some((person) => person.skill === skill),
      )
      .map(balanceOf),
    people,
  }
}
