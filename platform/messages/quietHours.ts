import { stateOf, type Venue } from '../server/world.ts'
import { dayLater, momentAt, venueDay, venueTime } from '../venue/clock.ts'

const begins = '22:00'
const ends = '06:00'

/** Stands in for the clock when the night is to be tried at noon, or the other way round. */
export const nightOf = stateOf((_venue: Venue): { forced?: boolean } => ({}))

/** People who may be asleep hear of the schedule in the morning: until when, or null by day. */
export function quietUntil(venue: Venue, now = new Date()): string | null {
  const time = venueTime(venue, now)
  const isNight = nightOf(venue).forced ?? (time >= begins || time < ends)
  if (!isNight) return null
  const today = venueDay(venue, now)
  return momentAt(venue, time < ends ? today : dayLater(today, 1), ends).toISOString()
}

/** Whether what had to wait until then has gone out. */
export function hasGoneOut(venue: Venue, sendAt: string | null | undefined): boolean {
  if (!sendAt || nightOf(venue).forced === false) return true
  return Date.now() >= Date.parse(sendAt)
}
