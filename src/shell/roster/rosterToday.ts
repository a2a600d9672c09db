import type { Labels } from '@/core/i18n/labels'
import { isVenueRole, roleLabels } from '@/core/session/roles'

interface RosterMember {
  userId: string
  firstName: string
  role: string
  /** What the person is today only. */
  tempRole?: string | null
  status: string
  schedule?: {
    /** Minutes from midnight; a shift past it ends above 1440. */
    shifts?: { start: number; end: number }[]
    away?: string | null
  } | null
}

/** What the reminder before a shift reads of the day's roster. */
export interface RosterToday {
  members: RosterMember[]
  /** From the published schedule, and not carried over from the day before. */
  fromSchedule: boolean
  /** There when today has no published schedule. */
  scheduleGap?: unknown
}

/** Who works today: by the schedule, or else whoever is marked as present. */
export function peopleToday({ members, fromSchedule }: RosterToday): RosterMember[] {
  return members.filter(({ status, schedule }) =>
    fromSchedule ? !!schedule?.shifts?.length && !schedule.away : status === 'present',
  )
}

/** "Kasia · Kelner · 9:00–16:30" */
export function personLine(labels: Labels, member: RosterMember, withShifts: boolean): string {
  const role = member.tempRole || member.role
  const shifts = withShifts ? (member.schedule?.shifts ?? []) : []
  const times = shifts.map(({ start, end }) => `${hourText(start)}–${hourText(end)}`).join(', ')
  const roleName = isVenueRole(role) ? labels[roleLabels[role]] : role
  return [member.firstName, roleName, times].filter(Boolean).join(' · ')
}

function hourText(minutes: number): string {
  const hour = Math.floor(minutes / 60) % 24
  return `${hour}:${String(minutes % 60).padStart(2, '0')}`
}
