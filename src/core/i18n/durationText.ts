import type { Labels } from './labels'

/** Whole minutes as people say them: "2 godz. 15 min", "2 godz.", "45 min". */
export function durationText(
  minutes: number,
  { UNIT_HOURS, UNIT_MIN }: Pick<Labels, 'UNIT_HOURS' | 'UNIT_MIN'>,
): string {
  const hours = Math.floor(minutes / 60)
  const rest = minutes % 60
  const parts = [
    hours > 0 && `${hours} ${UNIT_HOURS}`,
    (rest > 0 || !hours) && `${rest} ${UNIT_MIN}`,
  ]
  return parts.filter(Boolean).join(' ')
}
