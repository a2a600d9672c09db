import { roleLabels, runsVenue, type VenueRole } from '@/core/session/roles'
import type { Labels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { markWords } from '@/schedule/scheduleVocabulary'
import type { RosterMember, RosterPatch, RosterWorkplace } from '../records'

/** A station or a room, or the whole venue. */
export type Place = { kind: 'station' | 'room'; id: string } | { kind: 'allrooms' }

/** Who stands at a place: what they do there is their role for the day. */
export type PlaceSkill = 'kitchen' | 'bar' | 'waiter'

export function effectiveRole({ role, tempRole }: RosterMember): VenueRole {
  return tempRole ?? role
}

export function isRosterLead(member: RosterMember): boolean {
  return runsVenue(effectiveRole(member))
}

export function coversSupply(member: RosterMember): boolean {
  return effectiveRole(member) === 'supply' || member.coversSupply
}

/** Managers leave an owner's day alone. */
export function canHandleMember(viewer: VenueRole | null, { role }: RosterMember): boolean {
  return viewer === 'owner' || (viewer === 'manager' && role !== 'owner')
}

export function hasShiftsToday({ schedule }: RosterMember): boolean {
  return schedule.shifts.length > 0 && !schedule.away
}

export function postsOf({ posts }: RosterMember) {
  const stationIds = posts.flatMap((post) => (post.kind === 'station' ? [post.stationId] : []))
  const roomIds = posts.find((post) => post.kind === 'rooms')?.roomIds ?? []
  return { stationIds, roomIds, allRooms: posts.some(({ kind }) => kind === 'allrooms') }
}

export function isAt(member: RosterMember, place: Place): boolean {
  const { stationIds, roomIds, allRooms } = postsOf(member)
  if (place.kind === 'allrooms') return allRooms
  return (place.kind === 'station' ? stationIds : roomIds).includes(place.id)
}

export function stationSkill({ kind }: RosterWorkplace): PlaceSkill {
  return kind === 'bar' || kind === 'kitchen' ? kind : 'waiter'
}

/** One more place to work at. What is done there is the person's role today, unless they lead. */
export function postPatch(member: RosterMember, place: Place, skill: PlaceSkill): RosterPatch {
  const { stationIds, roomIds, allRooms } = postsOf(member)
  const withPlace = (ids: string[], kind: Place['kind']) =>
    place.kind === kind && place.kind !== 'allrooms' ? [...new Set([...ids, place.id])] : ids
  const role: RosterPatch = member.role === skill ? { clearTempRole: true } : { tempRole: skill }
  return {
    status: 'present',
    assignedStationIds: withPlace(stationIds, 'station'),
    assignedRoomIds: withPlace(roomIds, 'room'),
    coversAllRooms: allRooms,
    ...(!isRosterLead(member) && role),
  }
}

/** One place less; without any, the role that came with it goes too. */
export function leavePatch(member: RosterMember, place: Place): RosterPatch {
  const { stationIds, roomIds, allRooms } = postsOf(member)
  const without = (ids: string[], kind: Place['kind']) =>
    place.kind === kind && place.kind !== 'allrooms' ? ids.filter((id) => id !== place.id) : ids
  const left = {
    assignedStationIds: without(stationIds, 'station'),
    assignedRoomIds: without(roomIds, 'room'),
    coversAllRooms: allRooms && place.kind !== 'allrooms',
  }
  const isNowhere =
    !left.assignedStationIds.length && !left.assignedRoomIds.length && !left.coversAllRooms
  return isNowhere ? { clearWorkplace: true } : { status: 'present', ...left }
}

/** Whether a person's day is as a patch wants it. */
export function isPatched(member: RosterMember, patch: RosterPatch): boolean {
  const { stationIds, roomIds, allRooms } = postsOf(member)
  const {
    assignedStationIds = stationIds,
    assignedRoomIds = roomIds,
    coversAllRooms = allRooms,
    clearTempRole,
    clearWorkplace,
    ...fields
  } = patch
  return (
    isAlike({ ...member, ...fields }, member) &&
    isAlike(assignedStationIds.toSorted(), stationIds.toSorted()) &&
    isAlike(assignedRoomIds.toSorted(), roomIds.toSorted()) &&
    coversAllRooms === allRooms &&
    !(clearTempRole && member.tempRole) &&
    !(clearWorkplace && member.posts.length)
  )
}

interface Candidates {
  /** They do it every day. */
  matching: RosterMember[]
  others: RosterMember[]
}

/** Who can be sent to a place, those first whom nothing keeps away today. */
export function rosterCandidates(
  members: readonly RosterMember[],
  viewer: VenueRole | null,
  place: Place,
  skill: PlaceSkill,
): Candidates {
  const free = members.filter(
    (member) =>
      canHandleMember(viewer, member) && !isAt(member, place) && !postsOf(member).allRooms,
  )
  const inOrder = [
    ...free.filter(({ schedule }) => !schedule.away),
    ...free.filter(({ schedule }) => schedule.away),
  ]
  const isFit = ({ skills, role }: RosterMember) =>
    skills ? skills.includes(skill) : role === skill
  return {
    matching: inOrder.filter(isFit),
    others: inOrder.filter((member) => !isFit(member)),
  }
}

/** Who can lead for a day: somebody who is here, or will be. */
export function leadCandidates(members: readonly RosterMember[]): RosterMember[] {
  return members.filter(
    (member) =>
      !isRosterLead(member) &&
      effectiveRole(member) !== 'courier' &&
      !member.schedule.away &&
      (member.status !== 'away' || hasShiftsToday(member)),
  )
}

export function supplyCandidates(
  members: readonly RosterMember[],
  viewer: VenueRole | null,
): RosterMember[] {
  return members.filter((member) => canHandleMember(viewer, member) && !coversSupply(member))
}

/** "Kasia (Kelner) · Urlop" */
export function candidateText(member: RosterMember, role: VenueRole, labels: Labels): string {
  const { away } = member.schedule
  const name = `${member.firstName} (${labels[roleLabels[role]]})`
  return away ? `${name} · ${labels[markWords[away].label]}` : name
}
