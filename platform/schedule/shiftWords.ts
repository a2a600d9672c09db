import { minutesToTimeOfDay } from '../../src/core/time/timeOfDay.ts'
import type { Shift } from '../../src/schedule/records.ts'

/** "pt., 8.01", as messages speak of a day. */
export function dayWords(day: string): string {
  const format = { weekday: 'short', day: 'numeric', month: '2-digit', timeZone: 'UTC' } as const
  return new Date(day).toLocaleDateString('pl', format)
}

/** "pt., 8.01, 15:00–23:30" */
export function shiftWords({ day, start, end }: Pick<Shift, 'day' | 'start' | 'end'>): string {
  return `${dayWords(day)}, ${minutesToTimeOfDay(start)}–${minutesToTimeOfDay(end)}`
}

export function periodWords(from: string, to: string): string {
  return from === to ? dayWords(from) : `${dayWords(from)} – ${dayWords(to)}`
}
