/*
 * Sets what a venue sold in a period against its goods, working hours and overhead, for its
 * owners. Each crew member's timesheet, absences and tips make a row, while the labour cost is
 * summed over the crew on its own and also serves other reports. Sales follow the price basis of
 * the call, and the shares are measured against those same sales. The profit appears only when no
 * overhead is missing.
 */
import { round3, roundMoney, sumMoney } from '../../src/core/money.ts'
import type { LaborReport, LaborReportPerson } from '../../src/stats/records.ts'
import { overheadBetween } from '../books/overhead.ts'
import { costOf, periodWork, usualLate } from '../schedule/hours.ts'
import { fullTime, labourFigures } from '../schedule/labour.ts'
import { plannedTimeOf } from '../schedule/plannedTime.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import type { Venue, World } from '../server/world.ts'
import { calledName, crewOfAllTimes, type CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { minutesLate, periodAbsences } from '../staff/worktime/absences.ts'
import { inHours } from '../staff/worktime/timesheets.ts'
import { owners } from '../venue/rights.ts'
import { basisOf } from './basis.ts'
import type { Visit } from './book/records.ts'
import { visitsBetween } from './book/visits.ts'
import { cogsOf } from './cost.ts'
import { periodOf, type Period } from './period.ts'
import { shareOf } from './share.ts'

/**
 * A visit without a tip counts as 0.
 */
const tipsOf = (visits: readonly Visit[]) => sumMoney(visits.map(({ tip = 0 }) => tip))

/** What the period says of somebody, with the hours, overtime and rates of their timesheet. */
function personRow(
  venue: Venue,
  person: CrewMember,
  period: Period,
  tipped: readonly Visit[],
): LaborReportPerson[] {
  // The result is a list of one row or none, so that the caller's flatMap leaves out people about
  // whom the period says nothing.
  const { id: userId, membership } = person
  const { records, spans } = periodWork(venue, userId, period)
  const { days: absences } = periodAbsences(venue, userId, period)
  // A tip belongs to whoever took it, and to the visit's own staff member when no taker is noted.
  const tips = tipsOf(tipped.filter(({ staffId, tipTakenBy = staffId }) => tipTakenBy === userId))
  const isAway = Object.values(absences).some((days) => days > 0)
  // Somebody who didn't work still gets a row for an absence or a tip.
  if (!spans.length && !isAway && !tips) return []
  // Terms are read as of the last day, so a change in mid-period applies to all of these minutes
  // when overtime is split.
  const terms = termsOn(membership.employment, period.to)
  const { minutes, ot50, ot100 } = labourFigures(spans, terms, fullTime(period.from, period.to))
  // Being late by exactly the usual margin is forgiven. Beyond it the full delay counts, not just
  // the part over the margin.
  const late = records
    .map((record) => minutesLate(venue, record) ?? 0)
    .filter((minutesAfter) => minutesAfter > usualLate)
  const { cost, costKnown } = costOf(person, spans)
  // The full cost comes first, then the part whose rates are known, then 0. A row is marked as
  // having no rate only when this is 0 and the terms hold no hourly rate.
  const known = cost ?? costKnown ?? 0
  return [
    {
      userId,
      name: calledName(person),
      role: membership.role,
      hours: inHours(minutes),
      overtimeMinutes: ot50 + ot100,
      late: { count: late.length, minutes: late.reduce((sum, one) => sum + one, 0) },
      absences,
      cost: known,
      noRate: !known && terms.hourlyRate === null,
      tips,
    },
  ]
}

/** What a venue's hours of these days cost, as far as their rates are known. */
export function labourCostOf(world: World, venue: Venue, period: Period): number {
  // Uses the same fallback as the rows, so that a missing rate lowers the sum but doesn't break
  // it.
  return sumMoney(
    crewOfAllTimes(world, venue)
      .map((person) => costOf(person, periodWork(venue, person.id, period).spans))
      .map(({ cost, costKnown }) => cost ?? costKnown ?? 0),
  )
}

function laborReport(call: StaffCall): LaborReport {
  const { world, venue } = call
  const period = periodOf(call)
  const { from, to } = period
  const basis = basisOf(call)
  const visits = visitsBetween(venue, from, to)
  const sales = sumMoney(visits.map(basis.visit))
  const cogs = cogsOf(venue, visits)

  // These tips are told as one sum and kept out of the rows; the visits left over are the ones
  // whose tips go to people.
  const inApp = visits.filter(({ method }) => method === 'morenta')
  const tipped = visits.filter((visit) => !inApp.includes(visit))
  const staff = crewOfAllTimes(world, venue)
    .flatMap((person) => personRow(venue, person, period, tipped))
    .sort((one, other) => other.hours - one.hours)
  // Taken from the whole crew and not from the rows, so it doesn't depend on who was given a row.
  const laborCost = labourCostOf(world, venue, period)
  // Rounded after adding up, as sums of fractions such as 0.1 + 0.2 leave a tail.
  const laborHours = round3(staff.reduce((sum, { hours }) => sum + hours, 0))

  const overhead = overheadBetween(venue, from, to)
  // Sales of 10,000 with goods of 3,000, labour of 2,500 and overhead of 1,500 leave 3,000.
  const profit = roundMoney(sales - cogs - laborCost - overhead.total)
  return {
    ...basis.fields,
    primeCost: { pct: shareOf(cogs + laborCost, sales) },
    cogs,
    laborCost,
    laborPct: shareOf(laborCost, sales),
    laborHours,
    splh: laborHours ? roundMoney(sales / laborHours) : 0,
    overhead: { ...overhead, pct: shareOf(overhead.total, sales) },
    // Without the rent it would be no result.
    ...(!overhead.missing && { operating: { profit, pct: shareOf(profit, sales) } }),
    staff,
    tips: { inApp: tipsOf(inApp) },
    crewPlanned: plannedTimeOf(venue).publications.some(
      ({ fromDay, toDay }) => fromDay <= to && toDay >= from,
    ),
  }
}

export const labourEndpoints: Endpoint[] = [owners('GET', '/stats/labor', laborReport)]
