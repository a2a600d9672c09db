import { onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { normalizeCarriedOpen } from '@/station/productionFields'
import { dayPresence, loadDayPresence, type DayPresence } from './dayPresence'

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
  let asking: ReturnType<typeof setInterval> | undefined
  let settling: ReturnType<typeof setTimeout> | undefined

  function blockDevice() {
    deviceBlocked.value = true
  }

  function blockHours() {
    hoursBlocked.value = true
    recheckKitchen()
  }

  async function readHours() {
    const hours = await apiCall<{ status: string }>('/venue/hours/status', {
      silentHours: true,
    }).catch(() => null)
    dayNotStarted.value = hours && hours.status === 'open'
  }

  async function reloadOnceOpen() {
    void readHours()
    const presence = await apiCall<DayPresence>('/venue/presence', {
      silentHours: true,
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
    clearInterval(asking)
    if (!blocked) return
    void readHours()
    asking = setInterval(() => void reloadOnceOpen(), askEvery)
  })
  watch(
    () => auth.userId,
    () => {
      // The next person may be allowed what this one was not.
      deviceBlocked.value = false
      hoursBlocked.value = false
    },
  )
  addEventListener('morenta:device-blocked', blockDevice)
  addEventListener('morenta:hours-blocked', blockHours)
  onLive(['buffet.changed', 'buffet.plan', 'buffet.plan.changed', 'prep.changed'], () => {
    if (normalizeCarriedOpen(dayPresence.value?.carriedOpen).length) recheckKitchen()
  })
  onScopeDispose(() => {
    clearInterval(asking)
    clearTimeout(settling)
    removeEventListener('morenta:device-blocked', blockDevice)
    removeEventListener('morenta:hours-blocked', blockHours)
  })

  return { deviceBlocked, hoursBlocked, dayNotStarted }
}
