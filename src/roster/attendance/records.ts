import type { VenueRole } from '../../core/session/roles'
import type { ScheduleMarkKind, ShiftSpan } from '../../schedule/records'

/** Who was planned for a business day, and when they really were there. */
export interface WorkdaySheet {
  businessDay: string
  /** False while the venue is closed for somebody who may not open it. */
  canEdit?: boolean
  /** The plan is the published schedule. */
  fromSchedule: boolean
  approvedAt?: string | null
  approvedByName?: string
  /** When the doors were to open. */
  plannedOpenAt?: string | null
  rows: WorkdayRow[]
}

export interface WorkdayRow {
  userId: string
  userName: string
  /** Only of somebody who has come: it ends the question whether they did. */
  shiftId?: string | null
  /** Nobody has said when the person came, so that the plan counts. */
  assumed?: boolean
  /** Such as "15:00"; empty without a plan. */
  plannedIn: string
  plannedOut: string
  /** Moments; the planned ones while nobody has said otherwise. */
  inAt?: string | null
  outAt?: string | null
  inSource: 'plan' | 'venue' | 'clock' | 'auto'
  outSource?: 'plan' | 'clock' | 'auto' | null
  /** Who marked it, unless the person did. */
  inBy?: string
  outBy?: string
  lateMin?: number | null
  /** How much later than planned the person left; negative when earlier. */
  outDiffMin?: number | null
  noShow?: boolean
  absence?: ScheduleMarkKind | null
  /** Worked without being planned. */
  offSchedule?: boolean
  /** Is at work now. */
  open?: boolean
  /** When the person used the application that day. */
  traceFirstAt?: string | null
  traceLastAt?: string | null
  inAdj?: TimeCorrection | null
  outAdj?: TimeCorrection | null
  /** An owner has set the time right, and only an owner changes it again. */
  inLocked?: boolean
  outLocked?: boolean
}

export interface TimeCorrection {
  byName: string
  at: string
}

/** Somebody who is at work now. */
export interface ActiveWorker {
  userId: string
  userName: string
  role: VenueRole
  since: string
  minutes: number
}

/** A month of recorded working time; hours are decimal numbers. */
export interface WorktimeTimesheet {
  staff: {
    userId: string
    name: string
    role: VenueRole
    hours: number
    daysWorked: number
    days: TimesheetDay[]
  }[]
  totals: { hours: number }
}

export interface TimesheetDay {
  day: string
  inAt: string
  /** Missing while it runs. */
  outAt?: string | null
  open: boolean
  hours: number
  /** Somebody who runs the venue has confirmed the day. */
  approved: boolean
  adjusted: boolean
  /** Taken from the plan. */
  assumed: boolean
  /** Nobody clocked in: the person was seen using the application. */
  autoStarted: boolean
}

/** The same month by the rules of labour law, in minutes. */
export interface ScheduleTimesheet {
  people: ScheduleTimesheetPerson[]
}

export interface ScheduleTimesheetPerson {
  userId: string
  name: string
  role: VenueRole
  fact: {
    minutes: number
    targetMinutes: number | null
    ot50: number
    ot100: number
    extra: number
    night: number
    sunday: number
    holiday: number
  }
  planMinutes: number
  /** Numbers of days. */
  absences: { leave: number; sick: number; absent: number }
  /** Past days that count as planned, since nothing was recorded. */
  presumedDays: string[]
  absenceDays: { day: string; kind: ScheduleMarkKind }[]
  planDays: (ShiftSpan & { day: string })[]
}
