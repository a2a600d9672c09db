import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { roleLabels } from '@/core/session/roles'
import type { RosterMember, RosterState } from '@/roster/records'

/** What the reminder before a shift reads of the day's roster. */
export type RosterToday = Pick<RosterState, 'members' | 'fromSchedule' | 'scheduleGap'>

/** Who works today: by the schedule, or else whoever is marked as present. */
export function peopleToday({ members, fromSchedule }: RosterToday): RosterMember[] {
  return members.filter(({ status, schedule }) =>
    fromSchedule ? schedule.shifts.length > 0 && !schedule.away : status === 'present',
  )
}

/** "Kasia · Kelner · 9:00–16:30" */
export function personLine(labels: Labels, member: RosterMember, withShifts: boolean): string {
  const shifts = withShifts ? member.schedule.shifts : []
  const times = shifts.map(({ start, end }) => `${hourText(start)}–${hourText(end)}`).join(', ')
  return joined(member.firstName, labels[roleLabels[member.tempRole ?? member.role]], times)
}

function hourText(minutes: number): string {
  const hour = Math.floor(minutes / 60) % 24
  return `${hour}:${String(minutes % 60).padStart(2, '0')}`
}
