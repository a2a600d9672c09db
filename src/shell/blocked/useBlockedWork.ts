import { onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { normalizeCarriedOpen } from '@/prep/productionFields'
import { dayPresence, loadDayPresence, type DayPresence } from '../day/dayPresence'
import { isOwnSchedule } from '../useLiveSession'

const askEvery = 20_000
const settleFor = 800

/** Whoever took cash may count it only once the day is over. */
const reachable = ['/admin/reservations', '/worktime']

/** What people may go on with while the venue is closed. */
export function isReachable(path: string): boolean {
  return isOwnSchedule(path) || reachable.includes(path)
}

/**
 * The two refusals that no single screen can resolve: this device may not work here, and the venue
 * is closed. Both hold until the page is loaded anew or somebody else takes over.
 */
export function useBlockedWork() {
  const auth = useAuthStore()
  const route = useRoute()
  const deviceBlocked = ref(false)
  const hoursBlocked = ref(false)
  /** Guests are expected, but nobody has started the day yet. Null: unknown. */
  const dayNotStarted = ref<boolean | null>(null)
  let settling: ReturnType<typeof setTimeout> | undefined

  async function readHours() {
    const hours = await apiCall<{ status: string }>('/venue/hours/status', {
      silentBackground: true,
    }).catch(() => null)
    dayNotStarted.value = hours && hours.status === 'open'
  }

  async function reloadOnceOpen() {
    // Somebody may be in the middle of a booking there. They begin anew when they go on.
    if (!hoursBlocked.value || isReachable(route.path)) return
    void readHours()
    const presence = await apiCall<DayPresence>('/venue/presence', {
      silentBackground: true,
    }).catch(() => null)
    if (presence?.open && hoursBlocked.value && !isReachable(route.path)) location.reload()
  }

  /** While a service of the previous day still runs, the kitchen goes on working. */
  function recheckKitchen() {
    clearTimeout(settling)
    if (route.path !== '/kitchen') return
    settling = setTimeout(() => {
      if (route.path === '/kitchen') void loadDayPresence()
    }, settleFor)
  }

  watch(hoursBlocked, (blocked) => {
    if (blocked) void readHours()
  })
  repeatEvery(askEvery, reloadOnceOpen)
  watch(() => route.path, reloadOnceOpen)
  watch(
    () => [auth.userId, auth.activeVenueId],
    () => {
      // The next person may be allowed what this one was not, and so may the same one elsewhere.
      deviceBlocked.value = false
      hoursBlocked.value = false
    },
  )
  onWindowEvent('morenta:device-blocked', () => (deviceBlocked.value = true))
  onWindowEvent('morenta:hours-blocked', () => {
    hoursBlocked.value = true
    recheckKitchen()
  })
  onLive(['buffet.changed', 'buffet.plan', 'buffet.plan.changed', 'prep.changed'], () => {
    if (normalizeCarriedOpen(dayPresence.value?.carriedOpen).length) recheckKitchen()
  })
  onScopeDispose(() => clearTimeout(settling))

  return { deviceBlocked, hoursBlocked, dayNotStarted }
}
