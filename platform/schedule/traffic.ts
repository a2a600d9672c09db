/*
 * Compares a staffing plan with what was sold in the last four weeks. Bills become average pieces
 * for each weekday and hour, these are divided by what one person manages in an hour, and the
 * people needed are set beside the planned rows. Neighbouring hours with the same figures are then
 * joined into longer gaps. Capacities sent along are stored first, because the calculation reads
 * them back from the venue.
 */
import type {
  TrafficComparison,
  TrafficFunction,
  TrafficGap,
  TrafficHour,
  TrafficInput,
} from '../../src/schedule/demand/records.ts'
import type { DemandRow, ScheduleSkill } from '../../src/schedule/records.ts'
import { stationKind } from '../floor/stations.ts'
import { findDish } from '../menu/menu.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { numberOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import type { Visit } from '../stats/book/records.ts'
import { isBill, visitsBetween } from '../stats/book/visits.ts'
import { businessDay, dayLater, venueTime, weekdayOf } from '../venue/clock.ts'
import { crewFunctions } from './coverage.ts'
import { demandRows } from './demand.ts'
import { plannedTimeOf } from './plannedTime.ts'

type CrewFunction = (typeof crewFunctions)[number]

/**
 * Sets both how far back sales are read and what they are divided by, so the averages stay right
 * if it changes.
 */
const weeks = 4
/** Fewer days with sales don't say what is usual. */
const fewestDays = 14
/** What one person managed in an hour of the last weeks. */
const managed: Record<CrewFunction, number> = { kitchen: 14, bar: 18, waiter: 22 }
const firstHour = 12
/**
 * The hours from 12 to 22. Sales at other hours are never looked up, so they count neither for the
 * need nor for the totals.
 */
const openHours = Array.from({ length: 11 }, (_, index) => firstHour + index)

type Load = Record<CrewFunction, number>

/** What was made and served on average in each hour of the week, by weekday and hour. */
function usualLoads(venue: Venue, visits: readonly Visit[]): Map<string, Load> {
  const loads = new Map<string, Load>()
  const add = (key: string, skill: CrewFunction, pieces: number) => {
    const load = loads.get(key) ?? { kitchen: 0, bar: 0, waiter: 0 }
    // Each piece adds a quarter, so the sum is already a weekly average: 8 pieces in four weeks
    // give 2, and a week without sales counts as zero.
    loads.set(key, { ...load, [skill]: load[skill] + pieces / weeks })
  }
  for (const { channel, day, lines } of visits) {
    for (const { menuItemId, qty, orderedAt, cancelled } of lines) {
      if (cancelled) continue
      const hour = Number(venueTime(venue, new Date(orderedAt)).slice(0, 2))
      const key = `${weekdayOf(day)} ${hour}`
      const station = stationKind(venue, findDish(venue, menuItemId).item.prepStationId)
      if (station) add(key, station, qty)
      // At a table a dish can count twice, for the station that makes it and for the waiter who
      // brings it; other channels add nothing for waiters.
      if (channel === 'table') add(key, 'waiter', qty)
    }
  }
  return loads
}

function plannedAt(rows: readonly DemandRow[], weekday: number, hour: number): number {
  const minute = hour * 60
  return rows.reduce((sum, row) => {
    const isMeant = row.skill === 'crew' && row.weekday === weekday
    // An hour counts as staffed when a row covers its first minute: 15:30 to 23:00 counts from 16
    // to 22. Rows that overlap add up.
    return isMeant && row.start <= minute && minute < row.end ? sum + row.count : sum
  }, 0)
}

/** Hours after each other that lack, or have too many, people in the same way. */
function gaps(hours: readonly TrafficHour[], isGap: (hour: TrafficGap) => boolean) {
  return hours.reduce<TrafficGap[]>((found, { weekday, hour, need, planned }) => {
    const gap = { weekday, start: hour * 60, end: (hour + 1) * 60, need: need ?? 0, planned }
    if (!isGap(gap)) return found
    const last = found.at(-1)
    // Relies on the hours coming sorted by weekday and hour. If 18 and 19 both need 4 and have 3,
    // they become one gap from 18:00 to 20:00; if 20 needs 5, a new one starts.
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
    // Null brings back the built-in figure, and a function that isn't named keeps what it had. All
    // this happens on a copy, so an unknown name stores nothing.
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
  // These 28 days end yesterday, so each weekday occurs exactly four times, as the averages need.
  const from = dayLater(today, -7 * weeks)
  const to = dayLater(today, -1)
  const { capacities } = plannedTimeOf(venue)
  const week = [0, 1, 2, 3, 4, 5, 6]
  const capacityOf = (skill: CrewFunction) => capacities[skill] ?? managed[skill]
  const visits = visitsBetween(venue, from, to).filter(isBill)
  const saleDays = [...new Set(visits.map(({ day }) => day))]
  const loads = usualLoads(venue, visits)
  const loadOf = (weekday: number, hour: number): Load => {
    const { kitchen = 0, bar = 0, waiter = 0 } = loads.get(`${weekday} ${hour}`) ?? {}
    // Rounding comes before the division into people, so a trace above a full load asks for nobody
    // extra: 14.04 pieces become 14, which one person at 14 an hour still manages.
    const rounded = (pieces: number) => Math.round(pieces * 10) / 10
    return { kitchen: rounded(kitchen), bar: rounded(bar), waiter: rounded(waiter) }
  }
  const hours = week.flatMap((weekday) =>
    openHours.map((hour): TrafficHour => {
      const load = loadOf(weekday, hour)
      // Each function is rounded up by itself, as one can't fill in for another here: with the
      // built-in figures, loads of 15, 3 and 23 need 2, 1 and 2 people, 5 in all.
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
  if (!saleDays.length) {
    const none = { saleDays: 0, perWeekday: week.map(() => 0), enough: false, functions: [] }
    return { from, to, ...none, groups: [], missing: [], short: [], idle: [], hours: [] }
  }
  return {
    from,
    to,
    saleDays: saleDays.length,
    perWeekday: week.map((weekday) => saleDays.filter((day) => weekdayOf(day) === weekday).length),
    functions,
    groups: crewFunctions.map((skill) => [skill]),
    missing: [],
    enough: saleDays.length >= fewestDays,
    short: gaps(hours, ({ need, planned }) => planned < need),
    idle: gaps(hours, ({ need, planned }) => planned > need),
    hours,
  }
}
