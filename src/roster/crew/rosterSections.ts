/*
 * Turns one day's roster state into the sections a screen can draw: leads, supply, each station
 * and room, then the groups of people without such a place. rosterSections hands the same viewed
 * data to one builder per section, and the builders pick people and candidates through crewRules.
 * Actions come out as ready RosterPatch objects on a person or a candidate; nothing here sends
 * them or changes the state. The viewer's role decides which of these actions are offered.
 */
import {
  mdiAccountOff,
  mdiAccountRemoveOutline,
  mdiAccountTie,
  mdiCart,
  mdiMoped,
  mdiSilverwareForkKnife,
} from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import { roleLabels, type VenueRole } from '@/core/session/roles'
import type { RosterMember, RosterPatch, RosterState, RosterWorkplace } from '../records'
import {
  candidateText,
  canHandleMember,
  coversSupply,
  effectiveRole,
  isAt,
  isRosterLead,
  leadCandidates,
  leavePatch,
  postPatch,
  postsOf,
  rosterCandidates,
  stationSkill,
  supplyCandidates,
  type Place,
  type PlaceSkill,
} from './crewRules'

/** A part of the roster: a place, or a duty, with whoever has it today. */
export interface RosterSection {
  /**
   * A fixed word such as 'lead' for a duty or group, and the workplace's own id for a station or
   * room.
   */
  id: string
  title: string
  icon?: string
  /** What kind of place it is. */
  kind?: string
  /** Somebody is wanted there. */
  isMissing?: boolean
  people: RosterPerson[]
  /**
   * Left out when nobody may be added from here. When it is there, groups can still be empty,
   * because an empty candidate list gives no group.
   */
  add?: { label: string; groups: CandidateGroup[] }
}

export interface RosterPerson {
  member: RosterMember
  /** What the person does there. */
  role?: string
  note?: string
  isFounder?: boolean
  /** Takes the person away from there. */
  leave?: { label: string; icon: string; patch: RosterPatch }
}

interface CandidateGroup {
  /**
   * Set only for stations and rooms, where matching people and substitutes are told apart.
   */
  heading?: string
  people: { userId: string; text: string; member: RosterMember; patch: RosterPatch }[]
}

interface Viewed {
  state: RosterState
  members: readonly RosterMember[]
  viewer: VenueRole | null
  labels: Labels
}

export function rosterSections(viewed: Viewed): RosterSection[] {
  const { state, members, labels } = viewed
  const { stations, rooms } = state.workplaces
  const isNowhere = (member: RosterMember) => !member.posts.length
  const couriers = members.filter(
    (member) => effectiveRole(member) === 'courier' && isNowhere(member),
  )
  // Leads, supply and couriers without a post already have a section of their own, so leaving them
  // out here keeps them from being listed twice. A new duty section needs the same exclusion.
  const unassigned = members.filter(
    (member) =>
      isNowhere(member) &&
      !isRosterLead(member) &&
      !coversSupply(member) &&
      effectiveRole(member) !== 'courier',
  )
  const floating = members.filter((member) => postsOf(member).allRooms)
  // These sections are dropped when nobody is in them. In the floating one, isFounder and note
  // come after the spread of atPlace, so that they win over what it returns.
  const optional: RosterSection[] = [
    {
      id: 'couriers',
      title: labels.ROLE_COURIER,
      icon: mdiMoped,
      people: couriers.map((member) => ({ member })),
    },
    {
      id: 'floating',
      title: labels.ROSTER_FLOATING,
      people: floating.map((member) => ({
        ...atPlace(viewed, member, { kind: 'allrooms' }, labels.ROSTER_UNASSIGN),
        isFounder: false,
        note: labels.ROSTER_WHOLE_VENUE,
      })),
    },
    {
      id: 'unassigned',
      title: labels.ROSTER_UNASSIGNED,
      people: unassigned.map((member) => ({ member, role: labels[roleLabels[member.role]] })),
    },
  ]
  // The order here is the order of the result. Lead, supply, stations and rooms stay even without
  // people, since they carry isMissing and the way to add somebody.
  return [
    leadSection(viewed),
    supplySection(viewed),
    ...stations.map((station) => placeSection(viewed, 'station', station, stationSkill(station))),
    ...rooms.map((room) => placeSection(viewed, 'room', room, 'waiter')),
    ...optional.filter(({ people }) => people.length),
  ]
}

function asToday(role: VenueRole, labels: Labels): string {
  return `${labels.ROSTER_AS_ROLE} ${labels[roleLabels[role]]}`
}

function leadSection({ state, members, viewer, labels }: Viewed): RosterSection {
  const isOwner = viewer === 'owner'
  // One pick both marks the person present and makes them manager for today. All candidates share
  // this object, so it must not be changed in place.
  const patch: RosterPatch = { status: 'present', tempRole: 'manager' }
  const revoke = {
    label: labels.ROSTER_TEMP_REVOKE,
    icon: mdiAccountOff,
    patch: { clearTempRole: true } as const,
  }
  return {
    id: 'lead',
    title: labels.ROSTER_MANAGER_POST,
    icon: mdiAccountTie,
    isMissing: state.coverage.issues.some(({ kind }) => kind === 'manager'),
    people: members.filter(isRosterLead).map((member) => {
      // Only a role given for today can be revoked, and only by the owner. A lead by permanent
      // role gets no leave action.
      const isForToday = member.tempRole === 'manager'
      return {
        member,
        role: isForToday ? asToday('manager', labels) : labels[roleLabels[member.role]],
        isFounder: member.isPrimary,
        leave: isForToday && isOwner ? revoke : undefined,
      }
    }),
    add: isOwner
      ? {
          label: labels.ROSTER_ADD_TEMP_MANAGER,
          groups: groupOf(
            leadCandidates(members),
            ({ role }) => role,
            () => patch,
            labels,
          ),
        }
      : undefined,
  }
}

function supplySection({ state, members, viewer, labels }: Viewed): RosterSection {
  const patch: RosterPatch = { status: 'present', coversSupply: true }
  return {
    id: 'supply',
    title: labels.ROSTER_SUPPLY_POST,
    icon: mdiCart,
    isMissing: state.coverage.issues.some(({ kind }) => kind === 'supply'),
    people: members.filter(coversSupply).map((member) => {
      // A waiter with coversSupply set gives true and can be taken off the duty. Somebody whose
      // effective role is supply gives false and gets no leave action, whatever the flag says.
      const isForToday = member.coversSupply && effectiveRole(member) !== 'supply'
      return {
        member,
        role: labels[roleLabels[effectiveRole(member)]],
        isFounder: member.isPrimary,
        leave:
          isForToday && canHandleMember(viewer, member)
            ? {
                label: labels.ROSTER_REMOVE_SUPPLY,
                icon: mdiAccountRemoveOutline,
                patch: { coversSupply: false },
              }
            : undefined,
      }
    }),
    add: {
      label: labels.ROSTER_ADD_WORKER,
      groups: groupOf(supplyCandidates(members, viewer), effectiveRole, () => patch, labels),
    },
  }
}

/**
 * Keyed by skill, not by the workplace's own kind, so every room gets the waiter's label. The
 * const assertion keeps the values as exact label keys, which indexing labels needs.
 */
const kindLabels = { bar: 'BAR', kitchen: 'KITCHEN', waiter: 'ROOM_ONE' } as const

function placeSection(
  viewed: Viewed,
  kind: 'station' | 'room',
  workplace: RosterWorkplace,
  skill: PlaceSkill,
): RosterSection {
  const { state, members, viewer, labels } = viewed
  const place = { kind, id: workplace.id }
  const { matching, others } = rosterCandidates(members, viewer, place, skill)
  // The patch is built for each member here, since postPatch takes the member as well as the
  // place. The result holds one group or none, so the headings added below never stand over an
  // empty list.
  const group = (people: RosterMember[]) =>
    groupOf(
      people,
      ({ role }) => role,
      (member) => postPatch(member, place, skill),
      labels,
    )
  // Coverage issues are matched by id. An issue without an id, such as one about the whole venue,
  // therefore marks no station or room.
  return {
    id: workplace.id,
    title: workplace.name,
    icon: kind === 'room' && workplace.kind === 'buffet' ? mdiSilverwareForkKnife : undefined,
    kind: labels[kindLabels[skill]],
    isMissing: state.coverage.issues.some(({ id }) => id === workplace.id),
    people: members
      .filter((member) => isAt(member, place))
      .map((member) => atPlace(viewed, member, place, labels.ROSTER_UNASSIGN_HERE)),
    add: {
      label: labels.ROSTER_ADD_WORKER,
      groups: [
        ...group(matching).map((found) => ({ ...found, heading: labels.ROSTER_MATCHING })),
        ...group(others).map((found) => ({ ...found, heading: labels.ROSTER_SUBSTITUTE })),
      ],
    },
  }
}

function atPlace(
  { viewer, labels }: Viewed,
  member: RosterMember,
  place: Place,
  label: string,
): RosterPerson {
  // A role for today wins over the permanent one and is worded as such. The leave patch is made
  // for this place, and only when the viewer may handle the member.
  const { tempRole, role, isPrimary } = member
  return {
    member,
    role: tempRole ? asToday(tempRole, labels) : labels[roleLabels[role]],
    isFounder: isPrimary,
    leave: canHandleMember(viewer, member)
      ? { label, icon: mdiAccountRemoveOutline, patch: leavePatch(member, place) }
      : undefined,
  }
}

function groupOf(
  people: readonly RosterMember[],
  roleOf: (member: RosterMember) => VenueRole,
  patchOf: (member: RosterMember) => RosterPatch,
  labels: Labels,
): CandidateGroup[] {
  // No people means no group at all, so callers can spread or map the result without checking for
  // an empty one.
  if (!people.length) return []
  return [
    {
      people: people.map((member) => ({
        userId: member.userId,
        text: candidateText(member, roleOf(member), labels),
        member,
        patch: patchOf(member),
      })),
    },
  ]
}
