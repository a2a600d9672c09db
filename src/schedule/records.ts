import type { VenueRole } from '../core/session/roles'

/** What people do on a shift, in the order in which every list shows it. */
export const scheduleSkills = ['kitchen', 'bar', 'waiter', 'courier', 'supply'] as const
export type ScheduleSkill = (typeof scheduleSkills)[number]

/** A person with manager rights on a shift: asked for by the demand, never a shift's skill. */
export type ScheduleFunction = ScheduleSkill | 'lead'

/** For which groups the venue says how many people it needs; the crew is kitchen, bar and floor. */
export const demandPlans = ['crew', 'courier', 'supply'] as const
export type DemandPlan = (typeof demandPlans)[number]

export function planOfSkill(skill: ScheduleSkill): DemandPlan {
  return skill === 'courier' || skill === 'supply' ? skill : 'crew'
}

/** What a person's day can be marked with. */
export const scheduleMarks = ['off', 'leave', 'sick', 'want', 'absent'] as const
export type ScheduleMarkKind = (typeof scheduleMarks)[number]

/** The marks of an absence; "off" and "want" only say when somebody can work. */
export const awayMarks = ['leave', 'sick', 'absent'] as const satisfies ScheduleMarkKind[]

export function isAway(
  kind: ScheduleMarkKind | null | undefined,
): kind is (typeof awayMarks)[number] {
  return awayMarks.some((away) => away === kind)
}

export const absenceReasons = ['sick', 'child', 'ondemand', 'other'] as const
export type AbsenceReason = (typeof absenceReasons)[number]

/** Minutes from midnight of the day it belongs to; an end above 1440 lies past the next midnight. */
export interface ShiftSpan {
  start: number
  end: number
}

/** A planned shift; days are texts such as "2026-10-05". */
export interface Shift extends ShiftSpan {
  id: string
  /** On which it begins. */
  day: string
  skill: ScheduleSkill
  /** What else the person does on the same shift. */
  also?: ScheduleSkill[]
  /** Nobody has an open shift yet. */
  userId?: string | null
  /** Has begun, so that nobody moves or changes it any more. */
  started?: boolean
  /** A draft is seen by those who plan only. */
  published: boolean
  changedAfterPublish?: boolean
  /** Who had it before it was freed. */
  formerUserId?: string | null
  formerName?: string | null
  /** Whose reported absence freed it. */
  absentUserId?: string | null
  /** In a person's own schedule: begins within two hours, or runs. */
  soon?: boolean
}

/** All that a person does on the shift, beginning with what it is for. */
export function shiftSkills({ skill, also }: Pick<Shift, 'skill' | 'also'>): ScheduleSkill[] {
  return [skill, ...(also ?? [])]
}

/** What is sent to create or change a shift. */
export interface ShiftInput extends ShiftSpan {
  day: string
  skill: ScheduleSkill
  also: ScheduleSkill[]
  userId: string | null
}

export interface ScheduleMark {
  userId: string
  day: string
  kind: ScheduleMarkKind
  /** In a person's own schedule: set by somebody else, so that the person can't change it. */
  locked?: boolean
}

/** A standing rule of a person for one weekday. */
export interface WeeklyException {
  /** 0 is Monday. */
  weekday: number
  /** Doesn't work on it, works only within these hours, or likes to work on it. */
  kind: 'off' | 'only' | 'prefer'
  /** Minutes from midnight, for "only". */
  from?: number | null
  to?: number | null
}

/** How many people are needed at once, in a usual week. */
export interface DemandRow extends ShiftSpan {
  /** 0 is Monday. */
  weekday: number
  skill: DemandPlan
  count: number
}

/** Everything about a week or a month of the schedule, as those who plan see it. */
export interface ScheduleState {
  /** The business day, which outlasts midnight. */
  today: string
  /** The venue's clock, on the calendar's day. */
  now: { day: string; min: number }
  /** False while the venue is closed for somebody who may not open it. */
  canEdit?: boolean
  /** False hides what the work costs. */
  money?: boolean
  days: ScheduleDay[]
  people: SchedulePerson[]
  shifts: Shift[]
  marks: ScheduleMark[]
  facts: ScheduleFact[]
  warnings: ScheduleWarning[]
  /** One for each person with hours. */
  pay: SchedulePay[]
  coverage: DayCoverage[]
  demand: DemandRow[]
  /** Those that touch the period. */
  publications: SchedulePublication[]
  /** How many shifts were changed after they had been published. */
  changedSince?: number
  /** How many shifts of the automatic plan can still be cleared. */
  clearable?: number
  publishDeadline?: PublishDeadline | null
  availRequest?: AvailabilityRequest | null
  /** All of today or later, also beyond the period. */
  absences: AbsenceReport[]
  offers: ShiftOffer[]
  /** Who has seen the published schedule. */
  acks: { userIds: string[] }
  approvals: ShiftApproval[]
}

export interface ScheduleDay {
  day: string
  /** 0 is Monday. */
  weekday: number
  /** A code such as "EASTER", or "OTHER" for one with a name of its own. */
  holiday?: string | null
  holidayName?: string | null
  /** The venue is closed. */
  closed?: boolean
}

export interface SchedulePerson {
  /** Of somebody invited, the membership's id. */
  userId: string
  name: string
  hasPhoto?: boolean
  role: VenueRole
  /** The first is what the person mainly does. */
  skills: ScheduleSkill[]
  inSchedule: boolean
  /** An owner who steps in where somebody is missing. */
  reserve?: boolean
  /** Hasn't accepted the invitation yet. */
  invited?: boolean
  /** Employment, mandate or business contract. */
  contract: 'uop' | 'uz' | 'b2b'
  /** Part of full time: 1, 0.75, 0.5, 0.25. */
  fte?: number
  /** Days of up to twelve hours, or of eight. */
  timeSystem?: 'equivalent' | 'basic'
  /** Declared by somebody without an employment contract. */
  maxWeekHours?: number | null
  /** Below 18. */
  minor?: boolean
  under16?: boolean
  workFrom?: string | null
  workUntil?: string | null
  weekly: WeeklyException[]
  contact?: StaffContact | null
  /** How many shifts the person still has ahead. */
  futureShifts?: number
}

/** Empty texts for what isn't known. */
export interface StaffContact {
  phone: string
  emergencyName: string
  emergencyPhone: string
}

/** What attendance says of a past day. */
export interface ScheduleFact {
  userId: string
  day: string
  /** As planned, otherwise than planned, not confirmed, outside the schedule, or not there. */
  status: 'ok' | 'diff' | 'assumed' | 'extra' | 'absent'
  start?: number | null
  end?: number | null
}

/** A note about labour law or an agreement; it never blocks anything. */
export interface ScheduleWarning {
  userId: string
  day: string
  /** Such as "rest_daily". */
  code: string
  minutes?: number | null
  /** The limit, in minutes or as a number. */
  of?: number | null
  n?: number | null
}

/** One person's hours in the period, and what they cost. */
export interface SchedulePay {
  userId: string
  /** Planned ones, and on past days the recorded ones. */
  minutes: number
  /** What the contract asks for in this period. */
  targetMinutes?: number | null
  /** The same for each month that the period touches. */
  months?: { from: string; minutes: number; targetMinutes?: number | null }[]
  /** Overtime by its supplement. */
  ot50: number
  ot100: number
  night?: number
  /** Above the part of full time, without being overtime. */
  extra: number
  /** Nothing without an hourly rate. */
  cost?: number | null
  /** Some days have no rate; `costKnown` is what the others cost. */
  costPartial?: boolean
  costKnown?: number | null
}

/** How a day is staffed against the demand. */
export interface DayCoverage {
  day: string
  skill: DemandPlan
  planned: number
  needed: number
  /** When there are too few. */
  missing: ShiftSpan[]
  /** When nobody does what is needed. */
  funcs?: { skill: ScheduleFunction; missing: ShiftSpan[] }[]
}

export interface SchedulePublication {
  id?: string
  fromDay: string
  toDay: string
  publishedAt: string
  publishedByName?: string | null
}

/** By when the next month's schedule must be out. */
export interface PublishDeadline {
  /** The month's first day. */
  from: string
  deadline: string
  published: boolean
}

/** Who was asked when they can work, and who has answered. */
export interface AvailabilityRequest {
  asked: string[]
  done: string[]
  declined: string[]
}

export interface AbsenceReport {
  id: string
  userId: string
  fromDay: string
  toDay: string
  reason: AbsenceReason
  reportedAt: string
  /** When a manager took note of it, and who. */
  ackAt?: string | null
  ackByName?: string | null
  /** The shifts that it freed, as they stand now. */
  freed: Shift[]
}

/** A question to colleagues whether one of them takes a shift. */
export interface ShiftOffer {
  id: string
  shiftId: string
  /** "open" while it waits for answers. */
  status: string
  asked: string[]
  declined: string[]
  /** At night the question waits for the morning. */
  sendAt?: string | null
  sentAt?: string | null
}

/** Nobody who was asked can come: others must be. */
export function isDeclinedByAll({ asked, declined }: Pick<ShiftOffer, 'asked' | 'declined'>) {
  return asked.length > 0 && asked.every((userId) => declined.includes(userId))
}

/** A shift that two people swap or hand over, once somebody agrees. */
export interface ShiftApproval {
  id: string
  kind: 'swap' | 'give'
  from: string
  to: string
  shift: Shift
  /** The colleague's, for a swap. */
  other?: Shift | null
  /** One's own wish is decided by somebody else. */
  own?: boolean
}

/** Somebody who can take a shift. */
export interface SubstituteCandidate {
  userId: string
  name: string
  hasPhoto?: boolean
  /** Mainly does what the shift is for. */
  primary?: boolean
  /** What the shift would add to the person's hours. */
  overtimeMinutes?: number
  extraMinutes?: number
  overDeclaredMinutes?: number
  monthMinutes: number
}

/** The replies of single writes: the whole state, and what the write did. */
export interface ScheduleReplies {
  publish: ScheduleState & {
    /** How many people hear of it at once, and how many when the night is over. */
    notice?: { now: number; later: number; at?: string | null }
    /** Shifts of past days that stay drafts. */
    skippedPast?: number
  }
  /** The period had begun, so that the plan is made from today on. */
  auto: ScheduleState & { auto?: { past: boolean } }
  clear: ScheduleState & { cleared?: number }
  /** Ids of shifts that nobody has any more. */
  mark: ScheduleState & { freed?: string[] }
  person: ScheduleState & { released?: number }
  /** When the question goes out that waits for the morning. */
  availability: ScheduleState & { availAt?: string | null }
}
