import { addDays, deviceDay } from '@/core/time/days'
import type { WorkdayRow } from './records'

export type TimeField = 'in' | 'out'

const hasPassed = (moment: string | null | undefined, now: number) =>
  !!moment && Date.parse(moment) <= now

/** Somebody may just have come: nobody has said so yet. */
export function mayArrive({ open, shiftId }: WorkdayRow): boolean {
  return !open && !shiftId
}

/** Whoever is at work may leave, and so may whoever should be by now. */
export function mayLeave({ open, shiftId, plannedIn, inAt }: WorkdayRow, now: number): boolean {
  return !!open || (!shiftId && !!plannedIn && hasPassed(inAt, now))
}

/** The planned end has passed, and nobody has named another. */
export function mayLeaveAsPlanned(row: WorkdayRow, now: number): boolean {
  return !!row.plannedOut && row.outSource === 'plan' && hasPassed(row.outAt, now)
}

/**
 * The moment that a manager means by a time of day: that of the old arrival's date, or of today
 * without one. Whoever leaves at the hour they came, or before it, left on the next day.
 */
export function correctedMoment(
  { inAt }: WorkdayRow,
  field: TimeField,
  time: string,
  now: number,
): Date {
  const base = new Date(inAt || now)
  const day = deviceDay(base)
  const moment = new Date(`${day}T${time}`)
  const isNextDay = field === 'out' && moment.getTime() <= base.getTime()
  return isNextDay ? new Date(`${addDays(day, 1)}T${time}`) : moment
}
