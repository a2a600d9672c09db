import type { ScheduleReplies, Shift } from '@/schedule/records'

/**
 * The shift that is to be filled once somebody was marked as away: the first that still lies ahead.
 * A colleague may have marked the same person a moment ago; the shift then stands there open.
 */
export function freedShift(
  { freed = [], shifts }: Pick<ScheduleReplies['mark'], 'freed' | 'shifts'>,
  { userId, day }: { userId: string; day: string },
): Shift | undefined {
  const ahead = shifts.filter(({ started }) => !started)
  const justFreed = freed.flatMap((id) => ahead.filter((shift) => shift.id === id))
  const before = ahead.filter(
    (shift) => !shift.userId && shift.formerUserId === userId && shift.day === day,
  )
  return justFreed[0] ?? before[0]
}
