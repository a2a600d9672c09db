import { formatIsoDay } from '@/core/i18n/dates'
import { addDays, daysBetween, isoWeekday, monthRangeOf } from '@/core/time/days'
import type { MyAvailabilityRequest } from '../records'
import { startParts } from '@/schedule/scheduleVocabulary'

/** Nobody fills in more of them at once. */
const mostDays = 62

/** The days that are asked about, and how far into its week the first one stands. */
export function askedDays({ fromDay, toDay }: Pick<MyAvailabilityRequest, 'fromDay' | 'toDay'>) {
  const length = Math.min(daysBetween(fromDay, toDay) + 1, mostDays)
  const days = Array.from({ length }, (_, later) => addDays(fromDay, later))
  return { days, emptyBefore: isoWeekday(fromDay) }
}

/** A whole month by its name, "luty 2027", any other period by its days. */
export function askedPeriodText({
  fromDay,
  toDay,
}: Pick<MyAvailabilityRequest, 'fromDay' | 'toDay'>): string {
  const month = monthRangeOf(fromDay)
  if (month.from === fromDay && month.to === toDay) {
    return formatIsoDay(fromDay, { month: 'long', year: 'numeric' })
  }
  return [fromDay, toDay]
    .map((day) => formatIsoDay(day, { day: 'numeric', month: 'numeric' }))
    .join(' – ')
}

/** When the person begins on each day on which they work: "8:30". */
export function startsByDay(shifts: MyAvailabilityRequest['shifts']): Map<string, string> {
  const latestFirst = shifts.toSorted((one, other) => other.start - one.start)
  return new Map(
    latestFirst.map(({ day, start }) => {
      const { hour, minutes } = startParts(start)
      return [day, `${hour}:${minutes || '00'}`]
    }),
  )
}
