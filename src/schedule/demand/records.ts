import type { DemandRow, ScheduleFunction, ScheduleSkill, ShiftSpan } from '../records'

/** What the plan of a usual week is measured against. */
export interface DemandPlanContext {
  /** Somebody with a manager's rights is wanted on every shift; how many there are. */
  lead: { on: boolean; managers: number }
  /** The venue has people who deliver, or who buy. */
  courier: boolean
  supply: boolean
  /** The fewest people who can do everything that a crew needs. */
  minPeople: number
  needs: ScheduleFunction[]
  /** What an hour costs on average; only owners see it. */
  rate?: number | null
  /** Average turnover of a week. */
  revenueWeek?: number | null
  /** The owner's limit for the cost of labour, in percent of the turnover. */
  laborTarget?: number | null
  /** Hours of a week in the crew's contracts, and in those that are paid anyway. */
  crew: { hours: number; uopHours: number; people: number }
}

/** PUT /schedule/demand */
export interface DemandInput {
  rows: DemandRow[]
  managerOnShift?: boolean
}

/** The plan beside what was sold in the last weeks. */
export interface TrafficComparison {
  from: string
  to: string
  saleDays: number
  /** Sale days by weekday, Monday first. */
  perWeekday: number[]
  functions: TrafficFunction[]
  /** Functions that one person covers together. */
  groups: ScheduleSkill[][]
  /** Where nobody knows how much one person manages. */
  missing: ScheduleSkill[]
  /** There are enough sale days to say anything. */
  enough: boolean
  short: TrafficGap[]
  idle: TrafficGap[]
  hours: TrafficHour[]
}

export interface TrafficFunction {
  skill: ScheduleSkill
  /** What was made or served in the period. */
  total: number
  /** What one person manages in an hour. */
  capacity?: number | null
  source: 'manual' | 'history' | 'none'
  /** Worked hours behind a capacity from history, and those left out since the work piled up. */
  samples: number
  slowHours: number
}

/** Hours in which the plan has too few people, or too many. */
export interface TrafficGap extends ShiftSpan {
  weekday: number
  need: number
  planned: number
}

export interface TrafficHour {
  weekday: number
  hour: number
  load: Partial<Record<ScheduleSkill, number>>
  need?: number | null
  planned: number
}

/** POST /schedule/plan/traffic */
export interface TrafficInput {
  rows: DemandRow[]
  /** Those that somebody has changed; null forgets one. */
  capacity?: Partial<Record<ScheduleSkill, number | null>>
}
