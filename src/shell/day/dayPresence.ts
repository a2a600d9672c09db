import { computed, ref, shallowRef, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { lastKnown } from '@/core/session/lastKnown'
import { onSessionReset } from '@/core/session/sessionReset'
import { loadTakeoutState } from './serviceHours'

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

const presence = lastKnown(() =>
  apiCall<DayPresence>('/venue/presence', { silentBackground: true }),
)
export const { state: dayPresence, load: loadDayPresence } = presence

/** Why the day could not be ended: the question of one dialog; null while it is closed. */
export const openServices = shallowRef<OpenService[] | null>(null)
/** Shifts in the draft of an unpublished schedule: the question of the other dialog. */
export const draftShifts = ref<number | null>(null)

onSessionReset(closeDayQuestions)

/** The day cannot be ended while guests sit at tables. */
export const dayHeldByTables = computed(
  () => dayPresence.value?.open === true && (dayPresence.value.openTables ?? 0) > 0,
)

/** Longer (ms) than it takes to notice that a button means the opposite now. */
const noticed = 1000
let noticing: ReturnType<typeof setTimeout> | undefined

/**
 * The day began or ended a moment ago, maybe by somebody else's hand. A finger that was on its way to
 * the same button, or taps it twice, would undo it.
 */
export const dayJustChanged = ref(false)
watch(
  () => dayPresence.value?.open,
  (open, before) => {
    clearTimeout(noticing)
    dayJustChanged.value = open !== undefined && before !== undefined
    if (dayJustChanged.value) noticing = setTimeout(() => (dayJustChanged.value = false), noticed)
  },
  { flush: 'sync' },
)

export function closeDayQuestions() {
  openServices.value = null
  draftShifts.value = null
}

/** Starts the day, or ends it. What the server wants to know first becomes a question. */
export async function changeDay(form: DayActionForm = 'plain') {
  // Somebody else has done it while the question was being read.
  if (form === (dayPresence.value?.open ? 'withoutSchedule' : 'forced')) return closeDayQuestions()
  const wasOpen = !!dayPresence.value?.open
  const isMade = () => !!dayPresence.value?.open !== wasOpen
  try {
    await changeOrLook(
      presence.change(() => sendDayAction(form)),
      loadDayPresence,
      isMade,
    )
    closeDayQuestions()
    // Guests order only while the day runs.
    void loadTakeoutState()
  } catch (error) {
    if (!isQuestion(error)) throw error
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

/** Asks what the server wants to know; false for any other failure. */
function isQuestion(error: unknown): boolean {
  if (!(error instanceof ApiError)) return false
  const details = (error.data ?? {}) as { services?: OpenService[]; draftShifts?: unknown }
  switch (error.message) {
    case 'DAY_HAS_OPEN_SERVICES':
      openServices.value = Array.isArray(details.services) ? details.services : []
      return true
    case 'SCHEDULE_NOT_PUBLISHED':
      draftShifts.value = Math.max(0, Number(details.draftShifts) || 0)
      return true
    default:
      return false
  }
}
