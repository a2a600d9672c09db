const dayMinutes = 24 * 60

/** Minutes since midnight of "8:05" or "08:05:00"; null for what is no time of day. */
export function timeOfDayMinutes(value: string | null | undefined): number | null {
  const [, hour, minute] = /^(\d{1,2}):(\d{2})/.exec(value ?? '') ?? []
  if (!hour || !minute || Number(hour) > 23 || Number(minute) > 59) return null
  return Number(hour) * 60 + Number(minute)
}

/** "HH:MM". Midnight is passed both ways: half an hour before it is "23:30". */
export function minutesToTimeOfDay(minutes: number): string {
  const ofDay = ((Math.round(minutes) % dayMinutes) + dayMinutes) % dayMinutes
  const parts = [Math.floor(ofDay / 60), ofDay % 60]
  return parts.map((part) => String(part).padStart(2, '0')).join(':')
}
