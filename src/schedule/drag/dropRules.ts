/*
 * Decides whether a dragged shift may land on a person and day, and names the label of the reason
 * if not. Time is checked first, then the owner's special case.
 */
import type { LabelKey } from '@/core/i18n/labels'
import { daysBetween } from '@/core/time/days'
import type { ShiftPlace } from '../board/boardRows'
import type { ScheduleState, Shift } from '../records'

/** Why a shift can't be put there; nothing when it can. */
export function dropRefusal(
  { now, people }: Pick<ScheduleState, 'now' | 'people'>,
  shift: Shift,
  { userId, day }: ShiftPlace,
  me: string | null,
): LabelKey | undefined {
  // At 00:10 on the day after, a start at 22:00 gives −1440 + 1320 − 10 = −130.
  const minutesAhead = daysBetween(now.day, day) * 1440 + shift.start - now.min
  if (shift.started || minutesAhead <= 0) return 'SCHED_DROP_PAST'
  // An open place has no taker, so from here on nothing speaks against it.
  const taker = people.find((person) => person.userId === userId)
  if (taker?.role !== 'owner') return undefined
  // Owners take shifts by their own hand alone, and just open ones or those they already have.
  const isOwnChoice = taker.userId === me && taker.reserve
  return isOwnChoice && (!shift.userId || shift.userId === me) ? undefined : 'SCHED_DROP_OWNER'
}
