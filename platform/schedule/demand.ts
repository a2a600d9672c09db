/*
 * Holds the rules for the demand, meaning how many people are wanted on which weekday and between
 * which times. It checks and stores the rows that a planner sends, derives default rows from the
 * opening hours, and gathers the figures about crew, pay and forecast that help in choosing them.
 * Rows count in minutes from the midnight of their weekday, and an end past midnight runs on
 * beyond the length of a day.
 */
import type { DemandInput, DemandPlanContext } from '../../src/schedule/demand/records.ts'
import { demandPlans, type DemandPlan, type DemandRow } from '../../src/schedule/records.ts'
import { roundMoney } from '../../src/core/money.ts'
import { timeOfDayMinutes } from '../../src/core/time/timeOfDay.ts'
import { weekForecast } from '../stats/forecast.ts'
import { targetsOf } from '../stats/targets.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { plannable } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { businessDay } from '../venue/clock.ts'
import { openingHoursOf } from '../venue/openingHours.ts'
import { crewFunctions, planOf } from './coverage.ts'
import { plannedTimeOf } from './plannedTime.ts'
import { dayMinutes } from './shiftClock.ts'

/**
 * Sixteen hours in minutes; it limits both the rows sent in and those made from opening hours.
 */
const longestRow = 16 * 60
const mostPeople = 20
const fullWeek = 40
/** What somebody without an employment contract works who hasn't declared anything. */
const usualWeek = 30

/**
 * Works as a type guard too, so demandRows can calculate with start once it has been checked.
 */
function isWhole(value: unknown, least: number, greatest: number): value is number {
  return Number.isInteger(value) && Number(value) >= least && Number(value) <= greatest
}

export function demandRows(value: unknown): DemandRow[] {
  const rows = Array.isArray(value) ? (value as Partial<DemandRow>[]) : []
  const checked = rows.flatMap(({ weekday, skill: plan, start, end, count }): DemandRow[] => {
    const skill = demandPlans.find((one) => one === plan)
    const isRow = isWhole(weekday, 0, 6) && isWhole(count, 0, mostPeople) && skill
    if (!isRow || !isWhole(start, 0, dayMinutes - 1)) return []
    // The end is measured from the start, not from midnight, so a row may run into the next day:
    // 1200 to 1560 is 20:00 to 02:00. An end equal to the start is refused.
    return isWhole(end, start + 1, start + longestRow)
      ? [{ weekday, skill, start, end, count }]
      : []
  })
  // One impossible row, and nothing is kept: nobody would see which one is gone.
  if (!Array.isArray(value) || checked.length < value.length) {
    throw new Refusal(400, 'SCHEDULE_BAD_INPUT')
  }
  return checked
}

export function keepDemand({ venue, body }: StaffCall<Partial<DemandInput>>) {
  const planned = plannedTimeOf(venue)
  // demandRows throws on bad input before the assignment, so the earlier demand then stays as it
  // was.
  planned.demand = demandRows(body.rows)
  // A request that leaves this out keeps the present setting.
  planned.managerOnShift = body.managerOnShift ?? planned.managerOnShift
}

/** Three people as long as the doors are open. */
export function demandByHours(venue: Venue): DemandRow[] {
  return openingHoursOf(venue).weekly.map(({ dayOfWeek: weekday, opensAt, closesAt }) => {
    const start = timeOfDayMinutes(opensAt) ?? 0
    const closes = timeOfDayMinutes(closesAt) ?? 0
    // Closing at or before opening means the next day: 18:00 to 02:00 becomes 1080 to 1560. Equal
    // times mean a full day of 1440 minutes, which the limit then cuts to 960.
    const end = Math.min(closes > start ? closes : closes + dayMinutes, start + longestRow)
    return { weekday, skill: 'crew', start, end, count: crewFunctions.length }
  })
}

export function planContext({ world, venue, role }: StaffCall): DemandPlanContext {
  const people = plannable(world, venue).filter(({ membership }) => membership.role !== 'owner')
  const ofPlan = (plan: DemandPlan) =>
    people.filter(({ membership: { employment } }) => {
      // The first skill alone decides which plan a person belongs to, so nobody is counted in two.
      const [main] = employment.skills
      return employment.inSchedule && main && planOf(main) === plan
    })
  const crew = ofPlan('crew')
  const terms = crew.map(({ membership }) => termsOn(membership.employment, businessDay(venue)))
  // Unknown rates drop out here, so the average below is taken over the known ones and not pulled
  // down by zeros.
  const rates = terms.flatMap(({ hourlyRate }) => hourlyRate ?? [])
  // Weekly hours: half time under 'uop' gives 40 * 0.5 = 20, while others count with their
  // declared maximum or the usual week.
  const hoursOf = (one: (typeof terms)[number]) =>
    one.contract === 'uop' ? fullWeek * one.fte : (one.maxWeekHours ?? usualWeek)
  const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
  // The average rate and the labour target are filled in for owners only; other roles get null. A
  // forecast of zero also becomes null.
  return {
    lead: {
      on: plannedTimeOf(venue).managerOnShift,
      managers: crew.filter(({ membership }) => membership.role === 'manager').length,
    },
    courier: ofPlan('courier').length > 0,
    supply: ofPlan('supply').length > 0,
    minPeople: crewFunctions.length,
    needs: [...crewFunctions],
    rate: role === 'owner' && rates.length ? roundMoney(sum(rates) / rates.length) : null,
    revenueWeek: weekForecast(venue) || null,
    laborTarget: role === 'owner' ? targetsOf(venue).laborTarget : null,
    crew: {
      hours: sum(terms.map(hoursOf)),
      uopHours: sum(terms.filter(({ contract }) => contract === 'uop').map(hoursOf)),
      people: crew.length,
    },
  }
}
