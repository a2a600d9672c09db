import type { VenueRole } from '../core/session/roles'
import type { ScheduleMarkKind, ScheduleSkill, Shift } from '../schedule/records'

export type PresenceStatus = 'present' | 'break' | 'away'

/** Who works in the venue on a business day, and where. */
export interface RosterState {
  businessDay: string
  presentCount: number
  /** Taken from the published schedule. */
  fromSchedule: boolean
  /** There when the day has no published schedule, and yesterday's crew stays on. */
  scheduleGap: { draftShifts: number } | null
  coverage: { ok: boolean; issues: RosterCoverageIssue[] }
  workplaces: { stations: RosterWorkplace[]; rooms: RosterWorkplace[] }
  /** Always in the same order. */
  members: RosterMember[]
}

/** Nobody leads, nobody buys what runs out, or a station or room has nobody. */
export interface RosterCoverageIssue {
  kind: 'manager' | 'supply' | 'station' | 'room'
  /** The station's or room's. */
  id?: string
  label?: string
  /** Who is missing there. */
  role?: VenueRole
}

export interface RosterWorkplace {
  id: string
  name: string
  kind: string
}

export interface RosterMember {
  userId: string
  firstName: string
  hasPhoto: boolean
  role: VenueRole
  /** What the person is today only. */
  tempRole: VenueRole | null
  skills?: ScheduleSkill[]
  status: PresenceStatus
  /** The venue's founder. */
  isPrimary: boolean
  /** Should be here by now, and isn't. */
  noShow: boolean
  coversSupply: boolean
  posts: RosterPost[]
  /** Such as "15:00"; empty without planned hours. */
  plannedStart: string
  plannedEnd: string
  hoursWarnings: RosterHoursWarning[]
  schedule: {
    /** Today's. */
    shifts: Shift[]
    /** What keeps the person away today. */
    away: ScheduleMarkKind | null
  }
}

/** What one action changes of a person's day; everything else stays. */
export interface RosterPatch {
  status?: PresenceStatus
  /** Such as "15:00"; an empty text clears it. */
  plannedStart?: string
  plannedEnd?: string
  tempRole?: VenueRole
  clearTempRole?: true
  coversSupply?: boolean
  /** Whole lists. */
  assignedStationIds?: string[]
  assignedRoomIds?: string[]
  coversAllRooms?: boolean
  /** Nowhere any more, nor the role that came with the place. */
  clearWorkplace?: true
}

export type RosterHoursWarning = 'long_shift' | 'short_rest'

export type RosterPost =
  | { kind: 'station'; stationId: string }
  | { kind: 'rooms'; roomIds: string[] }
  | { kind: 'allrooms' }
