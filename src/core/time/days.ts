/** A day on this device's calendar, as YYYY-MM-DD. */
export function deviceDay(date = new Date()): string {
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-')
}

export function isDay(day: string): boolean {
  return /^\d{4}-\d{2}-\d{2}$/.test(day)
}

/** The calendar day so many days later; an unreadable one stays as it is. */
export function addDays(day: string, days: number): string {
  // Noon keeps a change of the clocks from moving the day.
  const date = new Date(`${day}T12:00`)
  if (Number.isNaN(date.getTime())) return day
  date.setDate(date.getDate() + days)
  return deviceDay(date)
}

/** 0 is Monday, as the server counts the days of a week. */
export function isoWeekday(day: string): number {
  return (noonOf(day).getUTCDay() + 6) % 7
}

export function mondayOf(day: string): string {
  return addDays(day, -isoWeekday(day))
}

/** The first and the last day of a day's month, or of a month such as "2027-01". */
export function monthRangeOf(day: string): { from: string; to: string } {
  const month = day.slice(0, 7)
  const [year = 0, number = 0] = month.split('-').map(Number)
  const length = new Date(Date.UTC(year, number, 0)).getUTCDate()
  return { from: `${month}-01`, to: `${month}-${length}` }
}

export function daysBetween(from: string, to: string): number {
  return Math.round((noonOf(to).getTime() - noonOf(from).getTime()) / 86_400_000)
}

/** The same moment on every device: no time zone and no change of the clocks moves the day. */
export function noonOf(day: string): Date {
  return new Date(`${day}T12:00:00Z`)
}
