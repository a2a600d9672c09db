import type { ShiftSpan } from '../../src/schedule/records.ts'
import type { EmploymentTerms } from '../../src/staff/records.ts'
import { dayLater, weekdayOf } from '../venue/clock.ts'
import { holidayOn } from './holidays.ts'
import { dayMinutes } from './shiftClock.ts'

/** Work that was planned, or done; minutes from midnight of its day. */
export interface WorkedSpan extends ShiftSpan {
  day: string
}

/** What somebody's hours are by the law, in minutes. */
interface LabourFigures {
  minutes: number
  /** Only an employment contract has one. */
  targetMinutes: number | null
  /** Above full time, by their supplement. */
  ot50: number
  ot100: number
  /** Above the part of full time that was agreed. */
  extra: number
  night: number
  sunday: number
  holiday: number
}

const officeDay = 8 * 60
/** The eight hours for which night work is paid. */
const nights = [
  { start: -2 * 60, end: 6 * 60 },
  { start: 22 * 60, end: 30 * 60 },
]

function sumOf<Item>(items: readonly Item[], amount: (item: Item) => number): number {
  return items.reduce((sum, item) => sum + amount(item), 0)
}

export function minutesOf(spans: readonly ShiftSpan[]): number {
  return sumOf(spans, ({ start, end }) => end - start)
}

function shared(one: ShiftSpan, other: ShiftSpan): number {
  return Math.max(0, Math.min(one.end, other.end) - Math.max(one.start, other.start))
}

/** What lies on the days of which this holds; an evening may reach into the next one. */
function minutesOn(spans: readonly WorkedSpan[], isMeant: (day: string) => boolean): number {
  return sumOf(spans, (span) =>
    sumOf([0, 1], (later) => {
      const day = { start: later * dayMinutes, end: (later + 1) * dayMinutes }
      return isMeant(dayLater(span.day, later)) ? shared(span, day) : 0
    }),
  )
}

/**
 * What full time asks for in this period: Mondays to Fridays, less a day for every holiday that isn't on
 * a Sunday. One on a Saturday gives another day off.
 */
export function fullTime(from: string, to: string): number {
  let days = 0
  for (let day = from; day <= to; day = dayLater(day, 1)) {
    const weekday = weekdayOf(day)
    if (weekday < 5) days++
    if (weekday < 6 && holidayOn(day)) days--
  }
  return Math.max(0, days) * officeDay
}

/** A period's hours against what was agreed for it. */
export function labourFigures(
  spans: readonly WorkedSpan[],
  { contract, fte }: Pick<EmploymentTerms, 'contract' | 'fte'>,
  fullMinutes: number,
): LabourFigures {
  const minutes = minutesOf(spans)
  const isSunday = (day: string) => weekdayOf(day) === 6
  const isHoliday = (day: string) => !isSunday(day) && holidayOn(day) !== null
  const sunday = minutesOn(spans, isSunday)
  const holiday = minutesOn(spans, isHoliday)
  const isEmployed = contract === 'uop'
  const target = Math.round(fullMinutes * fte)
  const overtime = isEmployed ? Math.max(0, minutes - fullMinutes) : 0
  const ot100 = Math.min(overtime, sunday + holiday)
  return {
    minutes,
    targetMinutes: isEmployed ? target : null,
    ot50: overtime - ot100,
    ot100,
    extra: isEmployed ? Math.max(0, Math.min(minutes, fullMinutes) - target) : 0,
    night: sumOf(spans, (span) => sumOf(nights, (night) => shared(span, night))),
    sunday,
    holiday,
  }
}
