/*
 * Builds the single answer that the planning screen works from, and checks the periods it may be
 * asked for. A request's days pass through askedPeriod or checkedPeriod, and scheduleState then
 * gathers the venue's planned time, the crew and the figures of other modules for them. What
 * depends on the present moment, such as whether a shift has started or a question has gone out,
 * is worked out at each reading and not stored. Nothing here changes the plan.
 */
import { daysBetween } from '../../src/core/time/days.ts'
import type {
  AbsenceReport,
  PublishDeadline,
  ScheduleDay,
  SchedulePerson,
  ScheduleState,
  Shift,
  ShiftApproval,
  ShiftOffer,
} from '../../src/schedule/records.ts'
import { contactOf } from '../account/contact.ts'
import { hasStaffPhoto } from '../account/photos.ts'
import { preferencesOf } from '../account/preferences.ts'
import { hasGoneOut } from '../messages/quietHours.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import { without } from '../server/without.ts'
import type { Venue } from '../server/world.ts'
import { calledName, crewOfAllTimes, plannable, type CrewMember } from '../staff/crew.ts'
import { termsOn } from '../staff/employment.ts'
import { businessDay, dayLater, weekdayOf } from '../venue/clock.ts'
import { isClosedOn } from '../venue/openingHours.ts'
import { holdsKey, workingDayOf } from '../venue/workingDay.ts'
import { coverageOf } from './coverage.ts'
import { holidayOn } from './holidays.ts'
import { factsOf, payOf } from './hours.ts'
import { isCalendarDay } from './inputs.ts'
import { offeredShift, wantedShift } from './offers.ts'
import {
  plannedTimeOf,
  publicationOn,
  type StoredAbsence,
  type StoredShift,
} from './plannedTime.ts'
import { hasBegun, venueNow, type ClockTime } from './shiftClock.ts'
import { warningsOf } from './warnings.ts'

/**
 * Compared with the distance between the ends, which is one less than the number of days: July and
 * August, 62 days, lie 61 apart and still fit.
 */
const longestPeriod = 62

/**
 * Both ends belong to the period. They are ISO days, which is why plain string comparison puts
 * them in order.
 */
export interface Period {
  from: string
  to: string
}

/** The days that a request asks for. The buttons of messages name none: they get this week. */
export function askedPeriod({ venue, query }: Pick<StaffCall, 'venue' | 'query'>): Period {
  const today = businessDay(venue)
  // Counts on weekdayOf being 0 on Monday: for Wednesday 2027-03-24 it gives 2, and the week
  // starts on the 22nd.
  const monday = dayLater(today, -weekdayOf(today))
  // The default applies only if both ends are absent. One alone goes on to the check, since half a
  // period is not completed by guessing.
  if (!query.has('from') && !query.has('to')) return { from: monday, to: dayLater(monday, 6) }
  return checkedPeriod(query.get('from'), query.get('to'))
}

/**
 * Accepts unknown values because they come straight from requests. Callers should run it before
 * they change anything, as it throws.
 */
export function checkedPeriod(from: unknown, to: unknown): Period {
  const isPeriod = isCalendarDay(from) && isCalendarDay(to) && from <= to
  if (!isPeriod || daysBetween(from, to) >= longestPeriod) {
    throw new Refusal(400, 'SCHEDULE_BAD_RANGE')
  }
  return { from, to }
}

export function daysOf({ from, to }: Period): string[] {
  // The extra one counts the last day, so a period with equal ends yields one day.
  return Array.from({ length: daysBetween(from, to) + 1 }, (_, index) => dayLater(from, index))
}

/** While the venue is closed, only whoever could open it changes what is planned. */
export function mayPlan({ venue, workplace }: Pick<StaffCall, 'venue' | 'workplace'>): boolean {
  return workingDayOf(venue).open || holdsKey(workplace)
}

function shownShift(shift: StoredShift, now: ClockTime): Shift {
  return { ...shift, started: hasBegun(shift, now) }
}

function scheduleDay(venue: Venue, day: string): ScheduleDay {
  const holiday = holidayOn(day)
  return { day, weekday: weekdayOf(day), holiday, closed: isClosedOn(venue, day) }
}

function schedulePerson(call: StaffCall, person: CrewMember): SchedulePerson {
  const { world, venue } = call
  const { id: userId, user, membership } = person
  const { role, status, employment } = membership
  const { skills, inSchedule, weekly, workFrom, workUntil } = employment
  // Terms of employment are those valid today, whichever period is being looked at.
  const today = businessDay(venue)
  const { contract, fte, timeSystem, maxWeekHours, minor, under16 } = termsOn(employment, today)
  const now = venueNow(venue)
  // Looks through the whole plan and not just the period, so that the count covers every shift the
  // person still has ahead.
  const ahead = plannedTimeOf(venue).shifts.filter(
    (shift) => shift.userId === userId && !hasBegun(shift, now),
  )
  return {
    userId,
    name: calledName(person),
    hasPhoto: hasStaffPhoto(world, userId),
    role,
    skills,
    inSchedule,
    reserve: role === 'owner' && !!user && preferencesOf(user).scheduleReserve,
    invited: status === 'pending',
    contract,
    fte,
    timeSystem,
    maxWeekHours,
    minor,
    under16,
    workFrom,
    workUntil,
    weekly,
    contact: user ? contactOf(user) : null,
    futureShifts: ahead.length,
  }
}

/** The next month is to be known a week before it begins. */
function publishDeadline(venue: Venue, today: string): PublishDeadline {
  // Adding 31 days to the first of a month lands in the next month whatever its length; cutting
  // back to the first finishes the job. On 2027-03-24 this gives 2027-04-01, with the deadline on
  // 2027-03-25.
  const month = dayLater(`${today.slice(0, 7)}-01`, 31)
  const from = `${month.slice(0, 7)}-01`
  return { from, deadline: dayLater(from, -7), published: !!publicationOn(venue, from) }
}

function shownAbsence(venue: Venue, { freedIds, ...absence }: StoredAbsence): AbsenceReport {
  const now = venueNow(venue)
  const { shifts } = plannedTimeOf(venue)
  // Freed shifts are looked up as they stand now, so one that has since been deleted drops out,
  // and one that has been given to somebody shows its new person.
  const freed = shifts.filter(({ id }) => freedIds.includes(id))
  return { ...absence, freed: freed.map((shift) => shownShift(shift, now)) }
}

/** Questions to colleagues who could cover a shift. */
function openOffers(venue: Venue): ShiftOffer[] {
  // A question held back for the night gets no stored sending time when its hour comes. Once that
  // hour has passed, `sendAt` is reported as the time it was sent; until then it stays null.
  return plannedTimeOf(venue)
    .offers.filter(({ kind, status }) => kind === 'cover' && status === 'open')
    .map(({ id, shiftId, status, asked, declined, sendAt, sentAt }) => ({
      id,
      shiftId,
      status,
      asked,
      declined,
      sendAt,
      sentAt: sentAt ?? (hasGoneOut(venue, sendAt) ? sendAt : null),
    }))
}

/** What two colleagues have agreed on, and somebody who runs the venue has to allow. */
function approvals({ venue, user }: StaffCall): ShiftApproval[] {
  const now = venueNow(venue)
  return plannedTimeOf(venue).offers.flatMap((offer): ShiftApproval[] => {
    const { id, kind, status, fromUserId: from, takerId: to } = offer
    const [shift, other] = [offeredShift(offer), wantedShift(offer)]
    // Without the offered shift or either person there is nothing to allow. A missing `other` is
    // fine: the shift is then handed over with nothing in return.
    if (status !== 'pending' || kind === 'cover' || !shift || !from || !to) return []
    const shown = other ? shownShift(other, now) : null
    return [
      { id, kind, from, to, shift: shownShift(shift, now), other: shown, own: from === user.id },
    ]
  })
}

/** Everything about a period, as somebody who plans sees it. */
export function scheduleState(call: StaffCall, period = askedPeriod(call)): ScheduleState {
  // The period may be passed in by a caller that has already checked one; otherwise it is read
  // from the request and may be refused here.
  const { world, venue, role } = call
  const { from, to } = period
  const planned = plannedTimeOf(venue)
  const today = businessDay(venue)
  const now = venueNow(venue)
  const days = daysOf(period)
  const isInPeriod = ({ day }: { day: string }) => from <= day && day <= to
  const shifts = planned.shifts.filter(isInPeriod)
  const planning = plannable(world, venue).map(({ id }) => id)
  // Whoever was blocked or sent to practise may still have shifts, which somebody has to see; and
  // whoever has left had some.
  const crew = crewOfAllTimes(world, venue).filter(
    ({ id }) => planning.includes(id) || shifts.some(({ userId }) => userId === id),
  )
  // Any overlap with the period is enough. publishDays appends, so reversing puts the newest
  // first, and `acks` below relies on that.
  const publications = planned.publications
    .filter(({ fromDay, toDay }) => fromDay <= to && toDay >= from)
    .toReversed()
  const { availability } = planned
  // Shifts, marks, pay and coverage keep to the period, whereas absences, offers and approvals are
  // listed whatever days were asked for. The role is passed to payOf as well, so the costs depend
  // on it and not just the `money` flag.
  return {
    today,
    now,
    canEdit: mayPlan(call),
    money: role === 'owner',
    days: days.map((day) => scheduleDay(venue, day)),
    people: crew.map((person) => schedulePerson(call, person)),
    shifts: shifts.map((shift) => shownShift(shift, now)),
    marks: planned.marks.filter(isInPeriod).map(({ userId, day, kind }) => ({ userId, day, kind })),
    facts: crew.flatMap(({ id }) => factsOf(venue, id, period)),
    // Nobody can plan the past any better.
    warnings: warningsOf(
      venue,
      crew,
      days.filter((day) => day >= today),
    ),
    pay: crew.flatMap((person) => payOf(venue, person, period, role === 'owner')),
    coverage: coverageOf(venue, crew, days),
    demand: planned.demand,
    publications: publications.map((publication) => without(publication, 'acks')),
    changedSince: shifts.filter(({ changedAfterPublish }) => changedAfterPublish).length,
    clearable: shifts.filter((shift) => shift.auto && !shift.published && !hasBegun(shift, now))
      .length,
    publishDeadline: publishDeadline(venue, today),
    availRequest: availability && availability.deadline >= today ? availability : null,
    absences: planned.absences
      .filter(({ toDay }) => toDay >= today)
      .map((absence) => shownAbsence(venue, absence)),
    offers: openOffers(venue),
    acks: { userIds: publications[0]?.acks ?? [] },
    approvals: approvals(call),
  }
}
