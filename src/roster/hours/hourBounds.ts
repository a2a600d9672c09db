import type { OpeningInterval } from '@/venue/hours/records'

export interface HourBounds {
  start?: string
  end?: string
}

/** A day's first opening and last closing; a lunch and an evening count as one. */
export function hourBounds(
  weekly: readonly OpeningInterval[],
  weekday: number | undefined,
): HourBounds {
  const today = weekly
    .filter(({ dayOfWeek }) => dayOfWeek === weekday)
    .sort((a, b) => (a.opensAt < b.opensAt ? -1 : 1))
  return { start: today[0]?.opensAt, end: today.at(-1)?.closesAt }
}
