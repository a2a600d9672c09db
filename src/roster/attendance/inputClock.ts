import { minutesToTimeOfDay } from '@/core/time/timeOfDay'

/** A moment as a time field takes it, on this device's clock: "09:05"; empty for none. */
export function inputClock(moment: string | number | null | undefined): string {
  if (!moment) return ''
  const date = new Date(moment)
  return minutesToTimeOfDay(date.getHours() * 60 + date.getMinutes())
}
