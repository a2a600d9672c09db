import { isAway, type ScheduleMark, type ScheduleMarkKind } from '@/schedule/records'
import type { LabelKey } from '@/core/i18n/labels'

/** As people say it of themselves. */
export const ownMarkLabels: Record<ScheduleMarkKind, LabelKey> = {
  want: 'ME_MARK_WANT',
  off: 'ME_MARK_OFF',
  leave: 'SCHED_MARK_LEAVE',
  sick: 'SCHED_MARK_SICK',
  absent: 'SCHED_MARK_ABSENT',
}

/** Somebody who runs the venue has set it, or an absence that they know of. */
export function isLockedMark(mark: ScheduleMark | undefined): boolean {
  return !!mark && (mark.locked === true || isAway(mark.kind))
}

/** What the next tap on a day says; null takes the mark away. */
export function nextMark(kind: ScheduleMarkKind | undefined): 'want' | 'off' | null {
  if (!kind) return 'want'
  return kind === 'want' ? 'off' : null
}
