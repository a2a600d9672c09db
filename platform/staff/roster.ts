import type { VenueRole } from '../../src/core/session/roles.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue, type World } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { colleagues } from './crew.ts'

type Status = 'present' | 'break' | 'away'

interface RosterMember {
  userId: string
  firstName: string
  role: VenueRole
  /** What the person is today only. */
  tempRole: VenueRole | null
  status: Status
  schedule: {
    /** Minutes from midnight; a shift past it ends above 1440. */
    shifts: { start: number; end: number }[]
    away: string | null
  }
}

interface Roster {
  statuses: Map<string, Status>
  /** Today has no published schedule: yesterday's crew stays on. */
  scheduleGap: { draftShifts: number } | null
}

const eveningShift = { start: 15 * 60, end: 23 * 60 + 30 }

export const rosterOf = stateOf((_venue: Venue): Roster => ({
  statuses: new Map(),
  scheduleGap: null,
}))

export function scheduleGapOf(venue: Venue) {
  return rosterOf(venue).scheduleGap
}

function members(world: World, venue: Venue): RosterMember[] {
  const { statuses } = rosterOf(venue)
  return colleagues(world, venue).map(({ user, role }) => ({
    userId: user.id,
    firstName: user.firstName,
    role,
    tempRole: null,
    status: statuses.get(user.id) ?? 'present',
    schedule: { shifts: role === 'owner' ? [] : [eveningShift], away: null },
  }))
}

export function presentMembers(world: World, venue: Venue): RosterMember[] {
  return members(world, venue).filter(({ status }) => status === 'present')
}

export function presentCount(world: World, venue: Venue): number {
  return presentMembers(world, venue).length
}

export const rosterEndpoints: Endpoint[] = [
  staff('GET', '/venue/roster', ({ world, venue }) => {
    const { scheduleGap } = rosterOf(venue)
    return {
      businessDay: businessDay(venue),
      presentCount: presentCount(world, venue),
      fromSchedule: scheduleGap === null,
      scheduleGap,
      members: members(world, venue),
    }
  }),
]
