import { onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { normalizeCarriedOpen } from '@/prep/productionFields'
import { dayPresence, loadDayPresence, type DayPresence } from '../day/dayPresence'

const askEvery = 20_000
const settleFor = 800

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
    void readHours()
    const presence = await apiCall<DayPresence>('/venue/presence', {
      silentBackground: true,
    }).catch(() => null)
    if (presence?.open && hoursBlocked.value) location.reload()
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
  repeatEvery(askEvery, () => hoursBlocked.value && reloadOnceOpen())
  watch(
    () => auth.userId,
    () => {
      // The next person may be allowed what this one was not.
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
