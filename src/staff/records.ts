import type { VenueRole } from '../core/session/roles'
import type { SchedulePerson, ScheduleSkill, WeeklyException } from '../schedule/records'

const staffStatuses = ['active', 'pending', 'blocked', 'training'] as const
/** "pending" was invited and hasn't accepted yet; "training" works in the venue's copy only. */
export type StaffStatus = (typeof staffStatuses)[number]

/** Somebody who belongs to the venue, or was invited to. */
export interface StaffMember {
  /** There once the person has an account here. */
  userId?: string
  membershipId: string
  email: string
  firstName: string
  /** The name that the invitation was written to. */
  inviteName: string
  role: VenueRole
  status: StaffStatus
  /** The venue's first owner. */
  isPrimary: boolean
  trainingOnly: boolean
  trainingRole: VenueRole | null
  canOpenVenue: boolean
  /** Buys for the venue at any hour, also before the day begins. */
  buysAnytime: boolean
  workFrom: string | null
  workUntil: string | null
}

/** A row after a change, and what else came of it. */
export interface StaffChange extends StaffMember {
  /** The person was at work, which this has ended. */
  endedWorkAt?: string
  /** What the schedule plans the person for, where a new role has changed it. */
  skills?: ScheduleSkill[]
}

export interface StaffRemoval {
  /** How many shifts have nobody any more. */
  released?: number
  endedWorkAt?: string
}

/** What was agreed with a person, from one day on. */
export interface EmploymentTerms {
  validFrom: string
  contract: SchedulePerson['contract']
  /** Part of full time: 1, 0.75, 0.5, 0.25. */
  fte: number
  timeSystem: 'basic' | 'equivalent'
  maxWeekHours: number | null
  minor: boolean
  under16: boolean
  /** In the venue's currency. */
  hourlyRate: number | null
  createdByName?: string
}

export interface EmploymentCard {
  /** In force today. */
  current: EmploymentTerms
  /** Begin later. */
  planned: EmploymentTerms[]
  history: EmploymentTerms[]
  workFrom: string | null
  workUntil: string | null
  role: VenueRole
  /** The first is what the person mainly does. */
  skills: ScheduleSkill[]
  /** At most one for each weekday. */
  weekly: WeeklyException[]
  today: string
  editVersion: number
  /** Only after a save: how many shifts have nobody any more because of it. */
  released?: number
}

/** A planned leave, with both its days. */
export interface LeaveSpan {
  from: string
  to: string
  /** How many of its days count as leave. */
  days: number
}

/** What a leave has changed. */
export interface LeaveReply {
  leaves: LeaveSpan[]
  /** How many shifts have nobody any more because of it, which ones, and the day of the first. */
  freed?: number
  freedIds?: string[]
  firstDay?: string | null
}

/** Shifts that nobody has any more, and the day on which to look for somebody. */
export interface ShiftsToFill {
  ids: string[]
  day: string
}
