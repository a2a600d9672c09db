import { readStored } from '../deviceStorage'
import { noonOf } from '../time/days'
import { fillText } from './fillText'
import { dateFormat } from './formatters'
import type { Labels } from './labels'
import { numberLocale } from './numbers'

interface TimeParts {
  /** The date as YYYY-MM-DD. */
  ymd: string
  hh: number
  mm: number
  /** Minutes since midnight. */
  minutes: number
}

/** Dates follow the chosen language itself; numbers follow the page's (en against en-GB). */
export function dateLocale(): string {
  // Asked in any case: with it, days and times that are drawn already change.
  const page = numberLocale()
  return readStored('language')?.toLowerCase() || page
}

/** A day without its year when that is the current one: "14.03", "14.03.2025". */
export function formatDay(value: string | null | undefined): string {
  if (!value) return ''
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})/.exec(value) ?? []
  if (!year) return value
  // Noon keeps a change of the clocks from moving the day.
  const date = new Date(Number(year), Number(month) - 1, Number(day), 12)
  const thisYear = date.getFullYear() === new Date().getFullYear()
  const days = { day: 'numeric', month: 'numeric' } as const
  return formatLocally(date, thisYear ? days : { ...days, year: 'numeric' }) ?? value
}

/** A calendar day in the reader's language, with the parts that are asked for; the day itself where that fails. */
export function formatIsoDay(day: string, options: Intl.DateTimeFormatOptions): string {
  return formatLocally(noonOf(day), { ...options, timeZone: 'UTC' }) ?? day
}

/** A day as people say it, for the head of a list or a paper: "piątek, 14 marca". */
export function formatLongDay(day: string): string {
  return formatIsoDay(day, { weekday: 'long', day: 'numeric', month: 'long' })
}

/** A month such as "2027-01" as people say it: "styczeń 2027". */
export function formatMonth(month: string): string {
  return formatLocally(noonOf(`${month}-01`), monthAndYear) ?? month
}

const monthAndYear = { month: 'long', year: 'numeric', timeZone: 'UTC' } as const

/** A moment's time of day on this device's clock: "18:05"; empty for none. */
export function clockText(moment: string | number | null | undefined): string {
  if (moment === null || moment === undefined || moment === '') return ''
  return formatLocally(new Date(moment), { hour: '2-digit', minute: '2-digit' }) ?? ''
}

/** A moment on this device's clock: "14.03, 09:05". */
export function formatDateTime(value: string | number | null | undefined): string {
  if (value === null || value === undefined || value === '') return ''
  const date = new Date(value)
  const clock = formatLocally(date, { hour: '2-digit', minute: '2-digit' })
  return clock === null ? String(value) : `${formatDay(dayText(date))}, ${clock}`
}

/**
 * Null where nothing can be written: for an invalid date, or under a stored language that is none. A
 * clock has 24 hours in every language: "06:05 PM" would stand beside the venue's own "18:30".
 */
export function formatLocally(date: Date, options: Intl.DateTimeFormatOptions): string | null {
  try {
    return dateFormat(dateLocale(), { hourCycle: 'h23', ...options }).format(date)
  } catch {
    return null
  }
}

function dayText(date: Date): string {
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-')
}

function twoDigits(part: number): string {
  return String(part).padStart(2, '0')
}

/** A server's text with the days in it written as people write them. */
export function localizeDates(text: string | null | undefined): string {
  return (text ?? '')
    .replace(/\s*·\s*(?=\d{4}-\d{2}-\d{2})/g, ' ')
    .replace(/\d{4}-\d{2}-\d{2}/g, (day) => formatDay(day))
}

/** Until when the goods for an event are to be bought. */
export function eventBuyText(
  labels: Labels,
  from: string | null | undefined,
  to: string | null | undefined,
): string {
  if (from && to && from !== to) {
    return fillText(labels.EVENT_BUY_WINDOW, { '%a': formatDay(from), '%b': formatDay(to) })
  }
  const day = to || from
  return day ? `${labels.EVENT_BUY_BY}: ${formatDay(day)}` : ''
}

/** What the clock on a wall in this time zone shows at this moment. */
export function venueTimeParts(instant: Date | string | number, timeZone: string): TimeParts {
  const parts = dateFormat('en-GB', {
    timeZone,
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  }).formatToParts(new Date(instant))
  const field = (type: string) => parts.find((part) => part.type === type)?.value ?? ''
  const hh = Number(field('hour'))
  const mm = Number(field('minute'))
  return {
    ymd: `${field('year')}-${field('month')}-${field('day')}`,
    hh,
    mm,
    minutes: hh * 60 + mm,
  }
}
