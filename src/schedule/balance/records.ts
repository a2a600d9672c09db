import type { ScheduleSkill } from '../records'

/** Whether a month's schedule has too few people or too many, in minutes. */
export interface StaffingBalance {
  /** One full-time job in that month. */
  normMinutes: number
  anyShifts: boolean
  /** Days that nobody has arranged yet. */
  unplannedDays: number
  functions: BalanceFunction[]
  people: BalancePerson[]
}

export interface BalanceFunction {
  skill: ScheduleSkill
  /** Below 0 people are missing, above 0 there are too many. */
  net: number
  /** Shifts ahead that nobody has. */
  open: number
  /** Beyond contracts. */
  over: number
  /** The owner's own shifts. */
  reserve: number
  /** Hours of employment contracts that the schedule doesn't use, though they are paid. */
  under: number
  /** Declared hours of others that are still to be had. */
  free: number
}

export interface BalancePerson {
  userId: string
  name: string
  /** What the person mainly does; they count there only. */
  skill: ScheduleSkill
  skills: ScheduleSkill[]
  overBy: Partial<Record<ScheduleSkill, number>>
  under: number
  free: number
}
