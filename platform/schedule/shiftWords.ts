/*
 * Words days and shifts for messages as functions of a language, so that one text can serve
 * readers of several.
 */
import { minutesToTimeOfDay } from '../../src/core/time/timeOfDay.ts'
import type { Shift } from '../../src/schedule/records.ts'
import type { Written } from './messageTexts.ts'

/** "pt., 8.01", as messages speak of a day. */
export function dayWords(day: string): Written {
  // A bare date is read as midnight UTC, so another zone here could show the day before.
  const format = { weekday: 'short', day: 'numeric', month: '2-digit', timeZone: 'UTC' } as const
  return (language) => new Date(day).toLocaleDateString(language, format)
}

/** "pt., 8.01, 15:00–23:30" */
export function shiftWords({ day, start, end }: Pick<Shift, 'day' | 'start' | 'end'>): Written {
  const hours = `${minutesToTimeOfDay(start)}–${minutesToTimeOfDay(end)}`
  return (language) => `${dayWords(day)(language)}, ${hours}`
}

export function periodWords(from: string, to: string): Written {
  const days = from === to ? [from] : [from, to]
  return (language) => days.map((day) => dayWords(day)(language)).join(' – ')
}
