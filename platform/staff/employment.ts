import type { VenueRole } from '../../src/core/session/roles.ts'
import {
  scheduleSkills,
  type ScheduleSkill,
  type WeeklyException,
} from '../../src/schedule/records.ts'
import type { EmploymentTerms } from '../../src/staff/records.ts'
import type { Edit } from '../server/staleEdit.ts'

/** How somebody works in a venue: what the schedule plans with and what their hours cost. */
export interface Employment {
  /** The first is what the person mainly does. */
  skills: ScheduleSkill[]
  weekly: WeeklyException[]
  inSchedule: boolean
  /** One entry for each day from which something else holds, the earliest first. */
  terms: EmploymentTerms[]
  workFrom: string | null
  workUntil: string | null
  editVersion: number
  edited?: Edit
}

const usualTerms: EmploymentTerms = {
  // Earlier than any schedule.
  validFrom: '2024-09-01',
  contract: 'uop',
  fte: 1,
  timeSystem: 'equivalent',
  maxWeekHours: null,
  minor: false,
  under16: false,
  hourlyRate: null,
}

/** Who runs the venue can serve, too. Owners are planned only when they step in. */
function skillsOfRole(role: VenueRole): ScheduleSkill[] {
  if (role === 'manager') return ['waiter']
  return scheduleSkills.filter((skill) => skill === role)
}

/** With what was agreed, the earliest first. */
export function newEmployment(role: VenueRole, ...terms: Partial<EmploymentTerms>[]): Employment {
  return {
    skills: skillsOfRole(role),
    weekly: [],
    inSchedule: role !== 'owner',
    terms: (terms.length ? terms : [{}]).map((agreed) => ({ ...usualTerms, ...agreed })),
    workFrom: null,
    workUntil: null,
    editVersion: 1,
  }
}

/** What holds on a day. */
export function termsOn({ terms }: Employment, day: string): EmploymentTerms {
  return terms.findLast(({ validFrom }) => validFrom <= day) ?? terms[0] ?? usualTerms
}
