/*
 * Answers with the roster and lets managers change one person's day: post, role, hours and
 * presence. A change is checked against the rights of whoever asks, merged into today's posts and
 * stored; then presence follows, questions about lateness are brought up to date, and everybody is
 * told. The answer is the whole roster, read after these steps.
 */
import { timeOfDayMinutes } from '../../src/core/time/timeOfDay.ts'
import type { RosterPatch, RosterState } from '../../src/roster/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, textsOf } from '../server/inputs.ts'
import { worksHere } from '../server/world.ts'
import { management } from '../venue/rights.ts'
import { arrive, keepRecord, leave, runningWork } from './attendance.ts'
import { crewOf } from './crew.ts'
import { askAboutLate } from './lateness.ts'
import { postsOf, todayPosts, type TodayPosts } from './posts.ts'
import { rosterState } from './roster.ts'

const statuses = ['present', 'break', 'away'] as const
/** Only the venue's owner makes owners. */
const todaysRoles = ['manager', 'kitchen', 'bar', 'waiter', 'supply', 'courier'] as const

/** "" leaves the hour open, whatever is planned. */
function hourOf(text: string): number | null {
  if (!text) return null
  const minutes = timeOfDayMinutes(text)
  if (minutes === null) throw new Refusal(400, 'TIME_INVALID')
  return minutes
}

/** Where the person works today, with what was sent in the place of what was there. */
function changedPosts(posts: TodayPosts, patch: RosterPatch): TodayPosts {
  const { assignedStationIds, assignedRoomIds, coversAllRooms, coversSupply } = patch
  const { plannedStart, plannedEnd, tempRole, clearTempRole, clearWorkplace } = patch
  // Makes a new object, because `posts` may be the shared noPosts, and a change in place would
  // reach everybody without posts. What wasn't sent spreads as nothing and keeps the old value;
  // the checks against undefined let false and "" through. clearTempRole comes after tempRole and
  // wins over it.
  const next: TodayPosts = {
    ...posts,
    ...(assignedStationIds && { stationIds: textsOf(assignedStationIds) }),
    ...(assignedRoomIds && { roomIds: textsOf(assignedRoomIds) }),
    ...(coversAllRooms !== undefined && { coversAllRooms }),
    ...(coversSupply !== undefined && { coversSupply }),
    ...(tempRole && { tempRole: choiceOf(tempRole, todaysRoles) }),
    ...(clearTempRole && { tempRole: null }),
    hours: {
      ...posts.hours,
      ...(plannedStart !== undefined && { start: hourOf(plannedStart) }),
      ...(plannedEnd !== undefined && { end: hourOf(plannedEnd) }),
    },
  }
  if (!clearWorkplace) return next
  // The role came with the place; a manager for the day is one wherever they stand.
  const kept = next.tempRole === 'manager' ? next.tempRole : null
  // Somebody at a station as "bar" for the day loses both the station and the role. Places sent in
  // the same patch are cleared too, while hours and coversSupply stay.
  return { ...next, stationIds: [], roomIds: [], coversAllRooms: false, tempRole: kept }
}

function changePresence({ venue, user }: StaffCall, userId: string, status: RosterPatch['status']) {
  if (!status) return
  // A name is passed on only when somebody else made the change.
  const by = user.id === userId ? undefined : user.firstName
  if (choiceOf(status, statuses) === 'away') return leave(venue, userId, { outBy: by })
  arrive(venue, userId, { inBy: by })
  // Looked up after arrive, so that a break can be marked for somebody who has just been brought
  // in. "present" sets onBreak to false and so ends a break.
  const work = runningWork(venue, userId)
  if (work) keepRecord(venue, { ...work, onBreak: status === 'break' })
}

/** Managers leave the owner alone, and don't make others managers. */
function checkMayChange(
  { role }: StaffCall,
  posts: TodayPosts,
  isOwner: boolean,
  patch: RosterPatch,
) {
  // Taking the role from a manager for the day, or giving them another, counts as much as making
  // one. clearWorkplace needs no check here, since changedPosts keeps a manager's role.
  const changesManager =
    patch.tempRole === 'manager' ||
    (posts.tempRole === 'manager' && (patch.tempRole ?? patch.clearTempRole))
  if (role !== 'owner' && (isOwner || changesManager)) throw new Refusal(403, 'FORBIDDEN')
}

function changeRoster(call: StaffCall<RosterPatch>): RosterState {
  const { world, venue, params, body, publish } = call
  const person = crewOf(world, venue).find(
    ({ id, membership }) => id === params.userId && worksHere(membership),
  )
  if (!person) throw new Refusal(404, 'ROSTER_NOT_A_MEMBER')
  const posts = todayPosts(venue, person.id)
  checkMayChange(call, posts, person.membership.role === 'owner', body)
  // A wrong hour throws while the new posts are being made, so the old ones remain.
  postsOf(venue).set(person.id, changedPosts(posts, body))
  changePresence(call, person.id, body.status)
  // Comes after posts and presence are stored, as both may settle whether somebody is late.
  askAboutLate(call)
  publish('roster.changed')
  publish('presence.changed')
  return rosterState(world, venue)
}

export const rosterEndpoints: Endpoint[] = [
  staff('GET', '/venue/roster', ({ world, venue }) => rosterState(world, venue)),
  management('PATCH', '/venue/roster/:userId', changeRoster),
]
