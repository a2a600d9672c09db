import { dayLater, weekdayOf } from '../venue/clock.ts'

/** Every year on the same day. */
const fixed: Partial<Record<string, string>> = {
  '01-01': 'NEW_YEAR',
  '01-06': 'EPIPHANY',
  '05-01': 'LABOUR_DAY',
  '05-03': 'CONSTITUTION_DAY',
  '08-15': 'ASSUMPTION',
  '11-01': 'ALL_SAINTS',
  '11-11': 'INDEPENDENCE_DAY',
  '12-24': 'CHRISTMAS_EVE',
  '12-25': 'CHRISTMAS',
  '12-26': 'BOXING_DAY',
}

/** So many days after Easter Sunday. */
const movable: Partial<Record<number, string>> = {
  0: 'EASTER',
  1: 'EASTER_MONDAY',
  49: 'PENTECOST',
  60: 'CORPUS_CHRISTI',
}

/** The first Sunday after the full moon of spring, as the church counts it. */
function easterOf(year: number): string {
  const century = Math.floor(year / 100)
  const skippedLeaps = century - Math.floor(century / 4) - Math.floor((8 * century + 13) / 25)
  const moon = (19 * (year % 19) + skippedLeaps + 15) % 30
  const age = moon === 29 || (moon === 28 && year % 19 > 10) ? moon - 1 : moon
  const fullMoon = dayLater(`${year}-03-21`, age)
  return dayLater(fullMoon, 7 - ((weekdayOf(fullMoon) + 1) % 7))
}

/** The code of the holiday on a day, or null. */
export function holidayOn(day: string): string | null {
  const sinceEaster = (Date.parse(day) - Date.parse(easterOf(Number(day.slice(0, 4))))) / 86_400_000
  return fixed[day.slice(5)] ?? movable[sinceEaster] ?? null
}

/** Monday to Friday, without holidays. */
export function isWorkingDay(day: string): boolean {
  return weekdayOf(day) < 5 && !holidayOn(day)
}
