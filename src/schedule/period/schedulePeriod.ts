/*
 * Finds the week or month around a day, steps to its neighbours and puts a period into words. Days
 * are compared as plain texts, which works because year, month and day stand in that order at a
 * fixed width.
 */
import { formatIsoDay, formatMonth } from '@/core/i18n/dates'
import { unbroken } from '@/core/i18n/joined'
import { addDays, mondayOf, monthRangeOf } from '@/core/time/days'

export type PeriodLength = 'week' | 'month'

/** Both days belong to it. */
export interface Period {
  from: string
  to: string
}

export function periodOf(length: PeriodLength, day: string): Period {
  if (length === 'month') return monthRangeOf(day)
  const from = mondayOf(day)
  return { from, to: addDays(from, 6) }
}

export function lengthOf({ from, to }: Period): PeriodLength {
  // The length isn't stored but read off the span: 2027-01-04 to 2027-01-10 ends exactly six days
  // on and is a week, anything longer a month.
  return to > addDays(from, 6) ? 'month' : 'week'
}

/** A day in the period before (-1) or after (1). */
export function stepPeriod(length: PeriodLength, day: string, step: 1 | -1): string {
  if (length === 'week') return addDays(day, 7 * step)
  const { from, to } = monthRangeOf(day)
  // Both directions land on a month's first day: from 2027-03-15, forward gives 2027-04-01 and
  // back 2027-02-01.
  return step === 1 ? addDays(to, 1) : monthRangeOf(addDays(from, -1)).from
}

export function isWithin({ from, to }: Period, day: string): boolean {
  return from <= day && day <= to
}

/** "4 sty – 10 sty 2027", "styczeń 2027". */
export function periodText(period: Period): string {
  return lengthOf(period) === 'month'
    ? formatMonth(period.from.slice(0, 7))
    : daySpanText(period, true)
}

/** "4 sty – 10 sty"; a single day stands alone. */
export function daySpanText({ from, to }: Period, withYear = false): string {
  const last = unbroken(formatIsoDay(to, withYear ? { ...shortDay, year: 'numeric' } : shortDay))
  return from === to ? last : `${unbroken(formatIsoDay(from, shortDay))} – ${last}`
}

const shortDay = { day: 'numeric', month: 'short' } as const
