/*
 * Compares who is planned with what the demand asks for, day by day and plan by plan. Shifts
 * become presences on the minute scale of the day in question, and the day is cut at each point
 * where a presence or a demand row starts or ends. Within such a part the staffing can't change,
 * so people and needs are simply counted there. Parts that fall short and touch each other are
 * joined again into the gaps that are reported.
 */
import { daysBetween } from '../../src/core/time/days.ts'
import {
  demandPlans,
  type DayCoverage,
  type DemandPlan,
  type ScheduleFunction,
  type ScheduleSkill,
  type ShiftSpan,
} from '../../src/schedule/records.ts'
import { runsVenue } from '../../src/core/session/roles.ts'
import type { Venue } from '../server/world.ts'
import type { CrewMember } from '../staff/crew.ts'
import { weekdayOf } from '../venue/clock.ts'
import { isClosedOn } from '../venue/openingHours.ts'
import { plannedTimeOf, type PlannedTime, type StoredShift } from './plannedTime.ts'
import { dayMinutes } from './shiftClock.ts'

/** What every crew needs, whatever its size. */
export const crewFunctions = ['kitchen', 'bar', 'waiter'] as const satisfies ScheduleSkill[]

/** Somebody at work, in minutes from the midnight of the day that is looked at. */
interface Presence extends ShiftSpan {
  userId: string
  plan: DemandPlan
  functions: ScheduleFunction[]
}

export function planOf(skill: ScheduleSkill): DemandPlan {
  // A skill that isn't a demand plan itself counts towards the crew.
  return demandPlans.find((plan) => plan === skill) ?? 'crew'
}

function presencesOn(day: string, shifts: readonly StoredShift[], leads: ReadonlySet<string>) {
  return shifts.flatMap((shift): Presence[] => {
    const { userId, skill, also = [] } = shift
    // Moves shifts of neighbouring days onto this day's scale: 20:00 to 02:00 on the day before is
    // 1200 to 1560 there and becomes -240 to 120 here.
    const later = daysBetween(day, shift.day) * dayMinutes
    if (!userId || Math.abs(later) > dayMinutes) return []
    const span = { start: shift.start + later, end: shift.end + later }
    // Whoever runs the venue counts as lead on top of the work the shift is for.
    const functions = [skill, ...also, ...(leads.has(userId) ? ['lead' as const] : [])]
    return [{ ...span, userId, plan: planOf(skill), functions }]
  })
}

/**
 * Full containment is enough, as partsOf cuts at the edges of the same spans: a part lies wholly
 * inside a span or wholly outside it.
 */
function covers({ start, end }: ShiftSpan, part: ShiftSpan): boolean {
  return start <= part.start && part.end <= end
}

/** A day cut wherever somebody comes or goes, or the demand changes. */
function partsOf(spans: readonly ShiftSpan[]): ShiftSpan[] {
  // Edges 600, 720 and 900 give the parts 600 to 720 and 720 to 900. The Set removes repeated
  // edges, which would otherwise make parts of no length.
  const edges = [...new Set(spans.flatMap(({ start, end }) => [start, end]))].sort((a, b) => a - b)
  return edges.slice(1).map((end, index) => ({ start: edges[index] ?? end, end }))
}

function joined(parts: readonly ShiftSpan[]): ShiftSpan[] {
  return parts.reduce<ShiftSpan[]>((spans, part) => {
    const last = spans.at(-1)
    // Relies on parts in order of time. For the first one there is no last span, so the comparison
    // fails and the part is added as it is.
    if (last?.end !== part.start) return [...spans, part]
    return [...spans.slice(0, -1), { start: last.start, end: part.end }]
  }, [])
}

function planCoverage(
  { demand, managerOnShift }: PlannedTime,
  day: string,
  plan: DemandPlan,
  present: readonly Presence[],
  isClosed: boolean,
): DayCoverage[] {
  // A closed day keeps no rows and so yields no coverage at all, even if people are planned on it.
  const rows = demand.filter(
    ({ weekday, skill }) => skill === plan && weekday === weekdayOf(day) && !isClosed,
  )
  const people = present.filter((one) => one.plan === plan)
  if (!rows.length) return []

  const parts = partsOf([...rows, ...people]).map((part) => {
    const there = people.filter((one) => covers(one, part))
    const wanted = rows.filter((row) => covers(row, part))
    return {
      ...part,
      there,
      planned: new Set(there.map(({ userId }) => userId)).size,
      needed: wanted.reduce((sum, { count }) => sum + count, 0),
    }
  })
  // People present while nothing is asked for don't raise the planned figure.
  const wantedParts = parts.filter(({ needed }) => needed > 0)
  const needs: ScheduleFunction[] =
    plan === 'crew' ? [...crewFunctions, ...(managerOnShift ? ['lead' as const] : [])] : []
  // Both figures are peaks. If three are needed from 600 to 900 and two are there until 720, then
  // three, planned and needed are both 3, and only missing shows the gap from 600 to 720.
  return [
    {
      day,
      skill: plan,
      planned: Math.max(0, ...wantedParts.map(({ planned }) => planned)),
      needed: Math.max(0, ...parts.map(({ needed }) => needed)),
      missing: joined(wantedParts.filter(({ planned, needed }) => planned < needed)).map(spanOf),
      funcs: needs.map((skill) => {
        // With nobody there, every() holds for the empty list, so such a part lacks each function.
        const lacking = wantedParts.filter(({ there }) =>
          there.every(({ functions }) => !functions.includes(skill)),
        )
        return { skill, missing: joined(lacking).map(spanOf) }
      }),
    },
  ]
}

/**
 * Leaves behind the counts and people that planCoverage attached to a part, as joined passes
 * unmerged parts on unchanged.
 */
function spanOf({ start, end }: ShiftSpan): ShiftSpan {
  return { start, end }
}

/** How each day is staffed against the demand; open shifts have nobody yet. */
export function coverageOf(venue: Venue, crew: CrewMember[], days: string[]): DayCoverage[] {
  const planned = plannedTimeOf(venue)
  const leads = new Set(
    crew.filter(({ membership }) => runsVenue(membership.role)).map(({ id }) => id),
  )
  return days.flatMap((day) => {
    const present = presencesOn(day, planned.shifts, leads)
    const isClosed = isClosedOn(venue, day)
    return demandPlans.flatMap((plan) => planCoverage(planned, day, plan, present, isClosed))
  })
}
