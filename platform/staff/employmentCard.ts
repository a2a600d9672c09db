/*
 * Shows and changes the employment card of one member: skills, weekly exceptions, period of work
 * and dated terms. What is sent is checked piece by piece and gathered in a new employment object,
 * which replaces the stored one in a single step. The edit version ties a save to the card that
 * the sender saw. Terms are kept sorted by their first day, because termsOn relies on that order.
 */
import { roundMoney } from '../../src/core/money.ts'
import type { WeeklyException } from '../../src/schedule/records.ts'
import type { EmploymentCard, EmploymentTerms } from '../../src/staff/records.ts'
import { dayOf, isCalendarDay, skillsOf } from '../schedule/inputs.ts'
import { releaseShifts } from '../schedule/planning.ts'
import { dayMinutes } from '../schedule/shiftClock.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, listOf, numberOf } from '../server/inputs.ts'
import { checkVersion, nextEdit } from '../server/staleEdit.ts'
import { businessDay } from '../venue/clock.ts'
import { owners } from '../venue/rights.ts'
import { findMember } from './administration.ts'
import type { CrewMember } from './crew.ts'
import { termsOn, type Employment } from './employment.ts'

const contracts = ['uop', 'uz', 'b2b'] as const
const timeSystems = ['basic', 'equivalent'] as const
/**
 * The only parts of a full job that are accepted; 0.6, for instance, is refused.
 */
const parts = [1, 0.75, 0.5, 0.25]

/** Only what was changed. */
interface CardInput {
  /**
   * A field left undefined keeps what is stored, so a save can carry one change alone.
   */
  skills?: unknown
  weekly?: unknown
  terms?: Partial<EmploymentTerms>
  period?: { workFrom?: unknown; workUntil?: unknown }
  inSchedule?: boolean
  releaseShifts?: boolean
  editVersion?: unknown
}

function card({ venue }: Pick<StaffCall, 'venue'>, { membership }: CrewMember): EmploymentCard {
  const today = businessDay(venue)
  const { role, employment } = membership
  const { terms, workFrom, workUntil, skills, weekly, editVersion } = employment
  const current = termsOn(employment, today)
  // With terms from January, March and June, on a day in April, March is current, June planned and
  // January history. The history is reversed in a copy, latest first, so the stored order stays.
  return {
    current,
    planned: terms.filter(({ validFrom }) => validFrom > today),
    history: terms.filter((one) => one.validFrom <= today && one !== current).toReversed(),
    workFrom,
    workUntil,
    role,
    skills,
    weekly,
    today,
    editVersion,
  }
}

function minutesOf(value: unknown): number | null {
  // Null means that this side of the day is open.
  return value === null || value === undefined ? null : numberOf(value, 0, dayMinutes)
}

function weeklyOf(value: unknown): WeeklyException[] {
  const rules = listOf(value as Partial<WeeklyException>[]).map((rule): WeeklyException => {
    const kind = choiceOf(rule.kind, ['off', 'only', 'prefer'])
    // Hours count only for 'only'; with the other kinds, whatever was sent is dropped. One open
    // side is fine, but both open would limit nothing and are refused.
    const [from, to] = kind === 'only' ? [minutesOf(rule.from), minutesOf(rule.to)] : [null, null]
    if (kind === 'only' && from === null && to === null) throw new Refusal(400, 'EXC_BAD_ONLY')
    return { weekday: numberOf(rule.weekday, 0, 6), kind, from, to }
  })
  const weekdays = new Set(rules.map(({ weekday }) => weekday))
  // The set is smaller than the list only when a weekday comes twice.
  if (weekdays.size < rules.length) throw new Refusal(400, 'BAD_REQUEST')
  return rules.sort((a, b) => a.weekday - b.weekday)
}

function termsFrom({ user }: StaffCall, sent: Partial<EmploymentTerms>): EmploymentTerms {
  const contract = choiceOf(sent.contract, contracts)
  const isEmployed = contract === 'uop'
  // Contracts other than 'uop' always count as a full job, whatever was sent.
  const fte = isEmployed ? numberOf(sent.fte) : 1
  if (!parts.includes(fte)) throw new Refusal(400, 'BAD_REQUEST')
  const { maxWeekHours = null, hourlyRate = null, minor = false, under16 = false } = sent
  // The weekly limit is the other way round: it is kept only for contracts other than 'uop'.
  // under16 holds only together with minor.
  return {
    validFrom: dayOf(sent.validFrom),
    contract,
    fte,
    timeSystem: isEmployed ? choiceOf(sent.timeSystem, timeSystems) : 'basic',
    maxWeekHours: isEmployed || maxWeekHours === null ? null : numberOf(maxWeekHours, 1, 80),
    minor,
    under16: minor && under16,
    hourlyRate: hourlyRate === null ? null : roundMoney(numberOf(hourlyRate, 0, 100_000)),
    createdByName: user.firstName,
  }
}

/** New terms hold from their day on; those of the same day are replaced. */
function withTerms(call: StaffCall, employment: Employment, sent: Partial<EmploymentTerms>) {
  const terms = termsFrom(call, sent)
  const { validFrom } = terms
  // Terms can begin today at the earliest, so what held on past days isn't rewritten.
  if (validFrom < businessDay(call.venue)) throw new Refusal(400, 'EMPLOYMENT_DATE_PAST')
  const { workUntil } = employment
  if (workUntil && validFrom > workUntil) throw new Refusal(400, 'EMPLOYMENT_TERMS_AFTER_END')
  // Leaving out the entry of the same day makes the new one replace it, so no day has two.
  const others = employment.terms.filter((one) => one.validFrom !== validFrom)
  return [...others, terms].sort((a, b) => a.validFrom.localeCompare(b.validFrom))
}

/**
 * An empty value opens that end of the period.
 */
function edgeOf(value: unknown): string | null {
  return value ? dayOf(value) : null
}

function saveCard(call: StaffCall<CardInput>): EmploymentCard {
  const { user, body, publish } = call
  const person = findMember(call)
  const { membership } = person
  const { employment } = membership
  // Comes before any change, so a save made from an outdated card can't overwrite a newer one.
  checkVersion(body.editVersion, employment, () => card(call, person))

  // All changes go to this copy. If a later check refuses, the stored employment is still whole.
  const next = { ...employment, ...nextEdit(employment, user) }
  if (body.skills !== undefined) next.skills = skillsOf(body.skills)
  // Tests the result, not the input: it also stops a save that sends no skills when none are
  // stored.
  if (!next.skills.length && membership.role !== 'owner') {
    throw new Refusal(400, 'SCHEDULE_NO_SKILLS')
  }
  if (body.weekly !== undefined) next.weekly = weeklyOf(body.weekly)
  if (body.period) {
    // The period is replaced as a whole: sending only workFrom clears workUntil.
    next.workFrom = edgeOf(body.period.workFrom)
    next.workUntil = edgeOf(body.period.workUntil)
    const { workFrom, workUntil } = next
    if (workFrom && workUntil && workUntil < workFrom) throw new Refusal(400, 'DATE_RANGE_INVALID')
  }
  // Takes next rather than employment, so the new terms are measured against a workUntil sent in
  // the same request.
  if (body.terms) next.terms = withTerms(call, next, body.terms)
  next.inSchedule = body.inSchedule ?? employment.inSchedule
  membership.employment = next

  // Shifts are released only if this very save takes the person out of the schedule and the sender
  // asked for it. employment still holds the state before.
  const isReleased = employment.inSchedule && !next.inSchedule && body.releaseShifts === true
  const released = isReleased ? releaseShifts(call, person) : 0
  publish('schedule.changed', { by: user.id })
  return { ...card(call, person), released }
}

/** What was agreed for later doesn't come; what has begun stays in the history. */
function dropTerms(call: StaffCall): EmploymentCard {
  const { venue, user, params, publish } = call
  const person = findMember(call)
  const { employment } = person.membership
  const { validFrom } = params
  // Terms that begin today already hold, so only those from tomorrow on can be dropped.
  const isPlanned = isCalendarDay(validFrom) && validFrom > businessDay(venue)
  const terms = employment.terms.filter((one) => one.validFrom !== validFrom)
  // An unchanged length means that no terms begin on that day.
  if (!isPlanned || terms.length === employment.terms.length) throw new Refusal(404, 'NOT_FOUND')
  person.membership.employment = { ...employment, ...nextEdit(employment, user), terms }
  publish('schedule.changed', { by: user.id })
  return card(call, person)
}

export const employmentCardEndpoints: Endpoint[] = [
  owners('GET', '/venue/staff/:id/card', (call) => card(call, findMember(call))),
  owners('PUT', '/venue/staff/:id/card', saveCard),
  owners('DELETE', '/venue/staff/:id/terms/:validFrom', dropTerms),
]
