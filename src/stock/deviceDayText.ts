const dates = new Intl.DateTimeFormat()

/** A day as this device writes days, whatever the language; empty without one. */
export function deviceDayText(value: string | null | undefined): string {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})/.exec(value ?? '') ?? []
  // Noon keeps a change of the clocks from moving the day.
  return year ? dates.format(new Date(Number(year), Number(month) - 1, Number(day), 12)) : ''
}
