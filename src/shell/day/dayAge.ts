/*
 * Tells how old the running day is and puts its start into words. Both exported functions rest on
 * the same two questions: was it started yesterday, and how many midnights have passed since.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { DayPresence } from './dayPresence'

/** How many midnights the day has been open for, on the venue's calendar. */
function daysOpen(presence: DayPresence, zone: string | null, now = new Date()): number {
  if (!presence.open || !presence.openedAt) return 0
  // Only calendar days are compared, not hours: from 23:30 to 00:30 is one day, from 00:10 to
  // 23:50 none.
  const day = (moment: Date) => Date.parse(venueDay(moment, venueTimeZone(zone)))
  return Math.round((day(now) - day(new Date(presence.openedAt))) / 86_400_000)
}

/** Somebody forgot to end yesterday's day. */
export function isDayStale(presence: DayPresence, zone: string | null, now?: Date): boolean {
  return (
    presence.open && (openedYesterday(presence, zone, now) || daysOpen(presence, zone, now) > 1)
  )
}

function openedYesterday(presence: DayPresence, zone: string | null, now?: Date): boolean {
  // The server's answer wins, even when it is false: a day begun at 23:30 isn't yesterday's then,
  // although one midnight has passed. Midnights are counted only without an answer.
  return presence.openedYesterday ?? daysOpen(presence, zone, now) === 1
}

/** When the day began, on this device's clock: "08:05", "od wczoraj 23:30", "od 12.03 08:05". */
export function daySinceText(
  labels: Labels,
  presence: DayPresence,
  zone: string | null,
  now?: Date,
): string {
  if (!presence.openedAt) return ''
  const opened = new Date(presence.openedAt)
  const time = opened.toLocaleTimeString([], { hour: '2-digit', minute: '2-digit' })
  if (openedYesterday(presence, zone, now)) {
    return fillText(labels.PRESENCE_SINCE_YESTERDAY, { '{time}': time })
  }
  // A count of 1 gets here only when the server denied "yesterday"; the bare time is enough then.
  if (daysOpen(presence, zone, now) < 2) return time
  // Without a readable openedDay, month stays undefined and the device's date of openedAt is used.
  const [, month, day] = /^\d{4}-(\d{2})-(\d{2})/.exec(presence.openedDay ?? '') ?? []
  const date = month
    ? `${day}.${month}`
    : opened.toLocaleDateString([], { day: '2-digit', month: '2-digit' })
  return fillText(labels.PRESENCE_SINCE_DATE, { '{date}': date, '{time}': time })
}
