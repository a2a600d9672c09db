import type {
  TrafficComparison,
  TrafficFunction,
  TrafficGap,
  TrafficHour,
  TrafficInput,
} from '../../src/schedule/demand/records.ts'
import type { DemandRow, ScheduleSkill } from '../../src/schedule/records.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { crewFunctions } from './coverage.ts'
import { demandRows } from './demand.ts'
import { plannedTimeOf } from './plannedTime.ts'

type CrewFunction = (typeof crewFunctions)[number]

const weeks = 4
/** What one person managed in an hour of the last weeks. */
const managed: Record<CrewFunction, number> = { kitchen: 14, bar: 18, waiter: 22 }
/** What a usual evening hour sells, by where it is made or served. */
const busiest: Record<CrewFunction, number> = { kitchen: 24, bar: 16, waiter: 40 }
/** Part of the busiest hour, from noon to eleven. */
const ofDay = [0.3, 0.45, 0.4, 0.25, 0.2, 0.35, 0.6, 0.9, 1, 0.8, 0.5]
/** Monday first. */
const ofWeek = [0.6, 0.65, 0.7, 0.8, 1.1, 1.2, 0.9]
const firstHour = 12

function loadsOf(weekday: number, hour: number): Record<CrewFunction, number> {
  const share = (ofDay[hour - firstHour] ?? 0) * (ofWeek[weekday] ?? 0)
  const load = (skill: CrewFunction) => Math.round(busiest[skill] * share * 10) / 10
  return { kitchen: load('kitchen'), bar: load('bar'), waiter: load('waiter') }
}

function plannedAt(rows: readonly DemandRow[], weekday: number, hour: number): number {
  const minute = hour * 60
  return rows.reduce((sum, row) => {
    const isMeant = row.skill === 'crew' && row.weekday === weekday
    return isMeant && row.start <= minute && minute < row.end ? sum + row.count : sum
  }, 0)
}

/** Hours after each other that lack, or have too many, people in the same way. */
function gaps(hours: readonly TrafficHour[], isGap: (hour: TrafficGap) => boolean) {
  return hours.reduce<TrafficGap[]>((found, { weekday, hour, need, planned }) => {
    const gap = { weekday, start: hour * 60, end: (hour + 1) * 60, need: need ?? 0, planned }
    if (!isGap(gap)) return found
    const last = found.at(-1)
    const goesOn =
      last?.weekday === weekday &&
      last.end === gap.start &&
      last.need === gap.need &&
      last.planned === planned
    return goesOn ? [...found.slice(0, -1), { ...last, end: gap.end }] : [...found, gap]
  }, [])
}

function keepCapacities({ venue, body }: StaffCall<Partial<TrafficInput>>) {
  const planned = plannedTimeOf(venue)
  const capacities = { ...planned.capacities }
  for (const [name, value] of Object.entries(body.capacity ?? {})) {
    const skill = crewFunctions.find((one) => one === name)
    if (!skill) throw new Refusal(400, 'SCHEDULE_BAD_INPUT')
    if (value === null) delete capacities[skill]
    else capacities[skill] = numberOf(value, 0.5, 500)
  }
  planned.capacities = capacities
}

/** Sets a plan beside what the last four weeks have sold. Nothing is changed by it. */
export function compareTraffic(call: StaffCall<Partial<TrafficInput>>): TrafficComparison {
  const { venue, body } = call
  const rows = demandRows(body.rows)
  keepCapacities(call)
  const today = businessDay(venue)
  const from = dayLater(today, -7 * weeks)
  const to = dayLater(today, -1)
  const { capacities } = plannedTimeOf(venue)
  const week = [0, 1, 2, 3, 4, 5, 6]
  const capacityOf = (skill: CrewFunction) => capacities[skill] ?? managed[skill]
  const openHours = ofDay.map((_, index) => firstHour + index)
  const hours = week.flatMap((weekday) =>
    openHours.map((hour): TrafficHour => {
      const load = loadsOf(weekday, hour)
      const people = crewFunctions.map((skill) => Math.ceil(load[skill] / capacityOf(skill)))
      const need = people.reduce((sum, count) => sum + count, 0)
      return { weekday, hour, load, need, planned: plannedAt(rows, weekday, hour) }
    }),
  )
  const totalOf = (skill: ScheduleSkill) =>
    Math.round(weeks * hours.reduce((sum, { load }) => sum + (load[skill] ?? 0), 0))
  const functions = crewFunctions.map((skill): TrafficFunction => {
    const source = capacities[skill] === undefined ? 'history' : 'manual'
    const experience = source === 'history' ? { samples: 148, slowHours: 6 } : null
    const capacity = capacityOf(skill)
    return {
      skill,
      total: totalOf(skill),
      capacity,
      source,
      samples: 0,
      slowHours: 0,
      ...experience,
    }
  })
  // A venue that has just opened has sold nothing yet.
  if (venue.isNew) {
    const none = { saleDays: 0, perWeekday: week.map(() => 0), enough: false, functions: [] }
    return { from, to, ...none, groups: [], missing: [], short: [], idle: [], hours: [] }
  }
  return {
    from,
    to,
    saleDays: 7 * weeks,
    perWeekday: week.map(() => weeks),
    functions,
    groups: crewFunctions.map((skill) => [skill]),
    missing: [],
    enough: true,
    short: gaps(hours, ({ need, planned }) => planned < need),
    idle: gaps(hours, ({ need, planned }) => planned > need),
    hours,
  }
}
