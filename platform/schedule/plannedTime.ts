import type {
  AbsenceReport,
  AvailabilityRequest,
  DemandRow,
  ScheduleMark,
  SchedulePublication,
  ScheduleSkill,
  Shift,
  ShiftOffer,
} from '../../src/schedule/records.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** People go by their account's id, and by the membership's while an invitation waits. */
export interface StoredShift extends Omit<Shift, 'started' | 'soon'> {
  /** Made by the automatic plan. */
  auto?: boolean
}

export interface StoredMark extends Omit<ScheduleMark, 'locked'> {
  /** The person's own word; others' marks are theirs to change. */
  own: boolean
}

export interface StoredPublication extends SchedulePublication {
  id: string
  /** Who has seen it. */
  acks: string[]
}

/** A question about a shift: who covers it, takes it over, or swaps with somebody. */
export interface StoredOffer extends ShiftOffer {
  kind: 'cover' | 'give' | 'swap'
  status: 'open' | 'pending' | 'taken' | 'rejected' | 'cancelled'
  /** Who wants to give it away or to swap it. */
  fromUserId?: string
  /** What they would get for it. */
  otherShiftId?: string
  /** Who agreed. */
  takerId?: string
  /** Who allowed it, or didn't. */
  decidedByName?: string
  /** The shifts as they were when it was asked: whoever says yes means those. */
  asOf: StoredShift[]
  /** By user id, what leads the person to the question without signing in. */
  codes: Record<string, string>
  createdAt: string
}

export interface StoredAbsence extends Omit<AbsenceReport, 'freed'> {
  freedIds: string[]
}

interface StoredAvailabilityRequest extends AvailabilityRequest {
  id: string
  from: string
  to: string
  deadline: string
  byUserId: string
  /** At night it waits for the morning. */
  sendAt?: string
}

export interface PlannedTime {
  shifts: StoredShift[]
  marks: StoredMark[]
  demand: DemandRow[]
  /** Somebody with a manager's rights is wanted on every shift. */
  managerOnShift: boolean
  /** How much one person manages in an hour, where somebody has said so. */
  capacities: Partial<Record<ScheduleSkill, number>>
  publications: StoredPublication[]
  /** The shifts as they were when they were last published. */
  shown: readonly StoredShift[]
  offers: StoredOffer[]
  absences: StoredAbsence[]
  availability?: StoredAvailabilityRequest
}

/** The one store of planned working time. Its lists and records are replaced, never changed. */
export const plannedTimeOf = stateOf((_venue: Venue): PlannedTime => ({
  shifts: [],
  marks: [],
  demand: [],
  managerOnShift: false,
  capacities: {},
  publications: [],
  shown: [],
  offers: [],
  absences: [],
}))

/** A person's published shifts that begin on a day, the first one first. */
export function shiftsOn(venue: Venue, userId: string, day: string): StoredShift[] {
  return plannedTimeOf(venue)
    .shifts.filter((shift) => shift.userId === userId && shift.day === day && shift.published)
    .sort((a, b) => a.start - b.start)
}

export function markOn(venue: Venue, userId: string, day: string): StoredMark | undefined {
  return plannedTimeOf(venue).marks.find((mark) => mark.userId === userId && mark.day === day)
}

/** The publication that a day belongs to; none while its schedule is a draft. */
export function publicationOn(venue: Venue, day: string): StoredPublication | undefined {
  return plannedTimeOf(venue).publications.findLast(
    ({ fromDay, toDay }) => fromDay <= day && day <= toDay,
  )
}

/** Whoever was invited has an account now, and what was planned for them is theirs. */
export function renamePerson(venue: Venue, before: string, after: string) {
  const planned = plannedTimeOf(venue)
  const named = <Entry extends { userId?: string | null }>(entry: Entry) =>
    entry.userId === before ? { ...entry, userId: after } : entry
  planned.shifts = planned.shifts.map(named)
  planned.shown = planned.shown.map(named)
  planned.marks = planned.marks.map(named)
}
