import { formatDay } from '@/core/i18n/dates'
import { formatPercent } from '@/core/i18n/numbers'
import { addDays, monthRangeOf } from '@/core/time/days'

export interface Period {
  from: string
  to: string
}

/** Accountants ask for whole months. */
export function previousMonth(today: string): Period {
  return monthRangeOf(addDays(monthRangeOf(today).from, -1))
}

export function thisMonth(today: string): Period {
  return { from: monthRangeOf(today).from, to: today }
}

export function isPeriod({ from, to }: Period): boolean {
  return !!from && !!to && from <= to
}

/** Below half a grosz it is only a matter of how computers add. */
export function isMatch(difference: number | null | undefined): boolean {
  return Math.abs(difference ?? 0) < 0.005
}

/** "A 23 %"; printers of one family write the rate as "23,00". */
export function vatLetterText(letter: string, rate?: number | string | null): string {
  const number = Number(String(rate ?? '').replace(',', '.'))
  return rate && !Number.isNaN(number) ? `${letter} ${formatPercent(number)}` : letter
}

/** What the printer's own clock says, digit by digit: "2.01, 19:40". */
export function printerMoment(text: string): string {
  const [, day, clock] = /^(\d{4}-\d{2}-\d{2})(?:[ T](\d{2}:\d{2}))?/.exec(text) ?? []
  if (!day) return text
  return clock ? `${formatDay(day)}, ${clock}` : formatDay(day)
}

const day = 86_400_000

/** The service has to be called a month ahead; also when the date has gone by. */
export function isInspectionSoon(date: string | undefined, now = Date.now()): boolean {
  return !!date && (Date.parse(date) - now) / day <= 30
}
