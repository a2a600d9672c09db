/*
 * Works out today's roster afresh whenever it is asked for. rosterState first builds the members
 * from the crew, their posts, planned hours and presence, and then checks coverage, which needs
 * their status and today's work. Posts come from what was set for the day, places from the floor
 * and its stations, and the expected skills from published shifts. Hours stay minutes from
 * midnight until a member's record turns them into text.
 */
import { runsVenue, type VenueRole } from '../../src/core/session/roles.ts'
import { minutesToTimeOfDay } from '../../src/core/time/timeOfDay.ts'
import type {
  RosterCoverageIssue,
  RosterHoursWarning,
  RosterMember,
  RosterPost,
  RosterState,
  RosterWorkplace,
} from '../../src/roster/records.ts'
import type { ShiftSpan } from '../../src/schedule/records.ts'
import { hasStaffPhoto } from '../account/photos.ts'
import { floorOf } from '../floor/plan.ts'
import { stationsOf } from '../floor/stations.ts'
import { plannedTimeOf, publicationOn, shiftsOn } from '../schedule/plannedTime.ts'
import { dayMinutes, hasBegun, venueNow } from '../schedule/shiftClock.ts'
import { worksHere, type Venue, type World } from '../server/world.ts'
import { businessDay, dayLater } from '../venue/clock.ts'
import { presenceOf } from './attendance.ts'
import { calledName, crewOf, type CrewMember } from './crew.ts'
import { awayOn, isNoShow, plannedHours } from './expected.ts'
import { todayPosts, type TodayPosts } from './posts.ts'

const longestShift = 12 * 60
const shortestRest = 11 * 60

/** Today has no published schedule, though the venue plans: yesterday's crew stays on. */
export function scheduleGapOf(venue: Venue): RosterState['scheduleGap'] {
  const day = businessDay(venue)
  const { publications, shifts } = plannedTimeOf(venue)
  // One publication for whatever day is enough to count as planning. A result with 0 drafts is
  // still a gap, unlike null.
  if (!publications.length || publicationOn(venue, day)) return null
  return { draftShifts: shifts.filter((shift) => shift.day === day && !shift.published).length }
}

function postList({ stationIds, roomIds, coversAllRooms }: TodayPosts): RosterPost[] {
  // Several rooms make one entry, whereas stations get one each. Nobody posted anywhere gives an
  // empty list.
  return [
    ...stationIds.map((stationId) => ({ kind: 'station', stationId }) as const),
    ...(roomIds.length ? [{ kind: 'rooms', roomIds } as const] : []),
    ...(coversAllRooms ? [{ kind: 'allrooms' } as const] : []),
  ]
}

function hoursWarnings(
  venue: Venue,
  userId: string,
  day: string,
  { start, end }: Partial<ShiftSpan>,
): RosterHoursWarning[] {
  // Without a beginning neither length nor rest can be told.
  if (start === undefined) return []
  // Adds up the gaps between the day's shifts; the first has none before it and adds 0. This
  // relies on shiftsOn giving them in order of time. Shifts of 600–840 and 1020–1380 give a break
  // of 180.
  const breaks = shiftsOn(venue, userId, day).reduce(
    (sum, shift, index, shifts) => sum + shift.start - (shifts[index - 1]?.end ?? shift.start),
    0,
  )
  // From 600 to 1380 with a break of 180 makes 600 minutes, under the limit of 720. An open end
  // counts as no work, so it never warns of a long shift.
  const worked = (end ?? start) - start - breaks
  // Yesterday's ends, counted from today's midnight: 23:00 is 1380 and becomes -60. A start at
  // 08:00 is then 480 + 60 = 540 minutes later, less than the 660 required, and warns of short
  // rest.
  const lastNight = shiftsOn(venue, userId, dayLater(day, -1)).map(
    (shift) => shift.end - dayMinutes,
  )
  const warnings: RosterHoursWarning[] = []
  if (worked > longestShift) warnings.push('long_shift')
  if (lastNight.some((ended) => start - ended < shortestRest)) warnings.push('short_rest')
  return warnings
}

function rosterMember(world: World, venue: Venue, day: string, person: CrewMember): RosterMember {
  const { id: userId, membership } = person
  const posts = todayPosts(venue, userId)
  const shifts = shiftsOn(venue, userId, day)
  const now = venueNow(venue)
  const hours = plannedHours(venue, userId, day)
  const clock = (minutes?: number) => (minutes === undefined ? '' : minutesToTimeOfDay(minutes))
  return {
    userId,
    firstName: calledName(person),
    hasPhoto: hasStaffPhoto(world, userId),
    role: membership.role,
    tempRole: posts.tempRole,
    skills: membership.employment.skills,
    status: presenceOf(venue, userId),
    isPrimary: venue.founderId === userId,
    noShow: isNoShow(venue, userId),
    coversSupply: posts.coversSupply,
    posts: postList(posts),
    plannedStart: clock(hours.start),
    plannedEnd: clock(hours.end),
    hoursWarnings: hoursWarnings(venue, userId, day, hours),
    schedule: {
      shifts: shifts.map((shift) => ({ ...shift, started: hasBegun(shift, now) })),
      away: awayOn(venue, userId, day),
    },
  }
}

/**
 * The business day is read once, so that the whole roster speaks of the same day even if it
 * changes meanwhile.
 */
export function rosterMembers(world: World, venue: Venue): RosterMember[] {
  const day = businessDay(venue)
  return crewOf(world, venue)
    .filter(({ membership }) => worksHere(membership))
    .map((person) => rosterMember(world, venue, day, person))
}

export function presentMembers(world: World, venue: Venue): RosterMember[] {
  return rosterMembers(world, venue).filter(({ status }) => status === 'present')
}

export function presentCount(world: World, venue: Venue): number {
  return presentMembers(world, venue).length
}

/** What somebody does today: what the roster gave them, else their own work. */
export function workOf({ role, tempRole }: Pick<RosterMember, 'role' | 'tempRole'>): VenueRole {
  return tempRole ?? role
}

function workplaces(venue: Venue): RosterState['workplaces'] {
  return {
    stations: stationsOf(venue).map(({ id, name, kind }) => ({ id, name, kind })),
    rooms: floorOf(venue).rooms.map(({ id, name, kind }) => ({ id, name, kind })),
  }
}

/** The names of the places where somebody works today. */
export function postNames(venue: Venue, userId: string): string[] {
  const { stations, rooms } = workplaces(venue)
  const { stationIds, roomIds } = todayPosts(venue, userId)
  return [
    ...stations.filter(({ id }) => stationIds.includes(id)),
    ...rooms.filter(({ id }) => roomIds.includes(id)),
  ].map(({ name }) => name)
}

/** What is planned for today, and nobody is there to do it. */
function coverageIssues(venue: Venue, members: RosterMember[]): RosterCoverageIssue[] {
  const present = members.filter(({ status }) => status === 'present')
  const { stations, rooms } = workplaces(venue)
  // Drafts don't count. On a day without published shifts this set is empty, so no station or room
  // is reported, though a missing manager or supply still is.
  const planned = new Set(
    plannedTimeOf(venue)
      .shifts.filter(({ day, published }) => published && day === businessDay(venue))
      .map(({ skill }) => skill),
  )
  // Posts of people who are on a break or away are left out, so their places count as unstaffed.
  const posted = present.map(({ userId }) => todayPosts(venue, userId))
  const unstaffed = (
    kind: 'station' | 'room',
    { id, name: label }: RosterWorkplace,
    role: 'kitchen' | 'bar' | 'waiter',
  ): RosterCoverageIssue[] => {
    // Covering all rooms takes care of any room but of no station; a station needs somebody posted
    // to it by id.
    const isStaffed = posted.some(({ stationIds, roomIds, coversAllRooms }) =>
      kind === 'station' ? stationIds.includes(id) : coversAllRooms || roomIds.includes(id),
    )
    return planned.has(role) && !isStaffed ? [{ kind, id, label, role }] : []
  }
  // Both checks go by today's work, so a role given for the day replaces the usual one. For
  // supply, the coversSupply mark is enough whatever the role.
  const leads = present.some((member) => runsVenue(workOf(member)))
  const supplies = present.some((one) => one.coversSupply || workOf(one) === 'supply')
  return [
    ...(leads ? [] : [{ kind: 'manager' } as const]),
    ...(supplies ? [] : [{ kind: 'supply' } as const]),
    ...stations.flatMap((place) => {
      // A station of another kind than kitchen or bar is expected to be run by waiters.
      const role = place.kind === 'kitchen' || place.kind === 'bar' ? place.kind : 'waiter'
      return unstaffed('station', place, role)
    }),
    ...rooms.flatMap((place) => unstaffed('room', place, 'waiter')),
  ]
}

/**
 * The members are built once and used for the count, the coverage and the answer, so these agree.
 * scheduleGap is null whenever fromSchedule is true, as both ask for the same day's publication.
 */
export function rosterState(world: World, venue: Venue): RosterState {
  const members = rosterMembers(world, venue)
  const issues = coverageIssues(venue, members)
  const day = businessDay(venue)
  return {
    businessDay: day,
    presentCount: members.filter(({ status }) => status === 'present').length,
    fromSchedule: publicationOn(venue, day) !== undefined,
    scheduleGap: scheduleGapOf(venue),
    coverage: { ok: issues.length === 0, issues },
    workplaces: workplaces(venue),
    members,
  }
}
