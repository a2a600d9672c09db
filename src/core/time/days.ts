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
