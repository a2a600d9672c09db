import { apiCall } from '../api/client'
import { useAuthStore } from '../session/auth'
import { onSessionReset, sameSession } from '../session/sessionReset'
import { venueDay, venueTimeZone } from './venueTime'

const keptFor = 10 * 60_000

/** What tells whether a booking belongs to today's service. */
export interface ReservationStart {
  startAt?: string | null
  /** Minutes until the start, when the server sends them. */
  minutesUntil?: number | null
}

let known: { day: string; at: number } | null = null
let asking: Promise<string | null> | null = null

onSessionReset(() => {
  known = null
  asking = null
})

/** The venue's current service day, which outlasts midnight; null when the server can't say. */
export function venueBusinessDay(): Promise<string | null> {
  if (known && Date.now() - known.at < keptFor) return Promise.resolve(known.day)
  asking ??= askBusinessDay()
  return asking
}

async function askBusinessDay(): Promise<string | null> {
  const current = sameSession()
  const reply = await apiCall<{ businessDay?: string }>('/venue/hours/service', {
    silentBackground: true,
  }).catch(() => null)
  if (!current()) return null
  asking = null
  if (!reply?.businessDay) return null
  known = { day: reply.businessDay, at: Date.now() }
  return known.day
}

/** Bookings from twelve hours ago to six hours ahead are today's; others by the business day. */
export async function isReservationToday(reservation: ReservationStart): Promise<boolean> {
  const start = new Date(reservation.startAt ?? NaN)
  if (Number.isNaN(start.getTime())) return true
  const minutes = reservation.minutesUntil ?? (start.getTime() - Date.now()) / 60_000
  if (minutes <= 360 && minutes >= -720) return true
  const zone = venueTimeZone(useAuthStore().venueTimezone)
  const today = (await venueBusinessDay()) ?? venueDay(new Date(), zone)
  return venueDay(start, zone) === today
}

/** Who may charge a guest who did not come; at the stations only while practising. */
export function canMarkNoShow(role: string | null | undefined, inTraining = false): boolean {
  if (role === 'owner' || role === 'manager' || role === 'waiter') return true
  return inTraining && (role === 'bar' || role === 'kitchen')
}
