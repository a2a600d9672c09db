import { computed, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import { venueDay, venueTimeZone } from '@/device/venueTime'

/** The venue's working day, as a person started it. */
export interface DayPresence {
  open: boolean
  openedAt?: string | null
  /** The business day it was started for, YYYY-MM-DD. */
  openedDay?: string | null
  openedByName?: string | null
  openedYesterday?: boolean
  /** This person may start and end the day. */
  canOpen: boolean
  /** Tables with guests: above 0 the day cannot be ended. */
  openTables?: number
  onShift?: number
  onboarding: boolean
  /** Services of the previous day that still run. */
  carriedOpen?: unknown
}

/** A service that would be left unfinished by ending the day. */
export interface OpenService {
  id: string
  name: string
  openRows?: number
}

type DayActionForm = 'plain' | 'forced' | 'withoutSchedule'

export const dayPresence = shallowRef<DayPresence | null>(null)
export const dayActionBusy = ref(false)
/** Why the day could not be ended: the question of one dialog; null while it is closed. */
export const openServices = shallowRef<OpenService[] | null>(null)
/** Shifts in the draft of an unpublished schedule: the question of the other dialog. */
export const draftShifts = ref<number | null>(null)

onSessionReset(() => {
  dayPresence.value = null
  closeDayQuestions()
})

/** The day cannot be ended while guests sit at tables. */
export const dayHeldByTables = computed(
  () => dayPresence.value?.open === true && (dayPresence.value.openTables ?? 0) > 0,
)

export async function loadDayPresence() {
  const current = sameSession()
  try {
    const presence = await apiCall<DayPresence>('/venue/presence', { silentHours: true })
    if (current()) dayPresence.value = presence
  } catch {
    // The last known state stays.
  }
}

export function closeDayQuestions() {
  openServices.value = null
  draftShifts.value = null
}

/** Starts the day, or ends it. What the server wants to know first becomes a question. */
export async function changeDay(form: DayActionForm = 'plain') {
  if (dayActionBusy.value) return
  dayActionBusy.value = true
  try {
    dayPresence.value = await sendDayAction(form)
    closeDayQuestions()
  } catch (error) {
    if (error instanceof ApiError && error.statusCode === 409) ask(error)
  } finally {
    dayActionBusy.value = false
  }
}

function sendDayAction(form: DayActionForm): Promise<DayPresence> {
  if (dayPresence.value?.open) {
    const body = form === 'forced' ? { force: true } : undefined
    return apiCall<DayPresence>('/venue/presence/close', { method: 'POST', body })
  }
  const withoutSchedule = form === 'withoutSchedule'
  const body = { scheduleCheck: true, ...(withoutSchedule && { withoutSchedule }) }
  return apiCall<DayPresence>('/venue/presence/open', { method: 'POST', body })
}

function ask({ message, data }: ApiError) {
  const details = (data ?? {}) as { services?: OpenService[]; draftShifts?: unknown }
  if (message === 'DAY_HAS_OPEN_SERVICES') {
    openServices.value = Array.isArray(details.services) ? details.services : []
  }
  if (message === 'SCHEDULE_NOT_PUBLISHED') {
    draftShifts.value = Math.max(0, Number(details.draftShifts) || 0)
  }
}

/** How many midnights the day has been open for, on the venue's calendar. */
export function daysOpen(presence: DayPresence, zone: string | null, now = new Date()): number {
  if (!presence.open || !presence.openedAt) return 0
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
  if (daysOpen(presence, zone, now) < 2) return time
  const [, month, day] = /^\d{4}-(\d{2})-(\d{2})/.exec(presence.openedDay ?? '') ?? []
  const date = month
    ? `${day}.${month}`
    : opened.toLocaleDateString([], { day: '2-digit', month: '2-digit' })
  return fillText(labels.PRESENCE_SINCE_DATE, { '{date}': date, '{time}': time })
}
