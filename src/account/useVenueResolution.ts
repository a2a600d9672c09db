import { ref, shallowRef, watch } from 'vue'
import { useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { roleHomeRoute } from '@/core/session/roles'
import { switchVenue } from '@/core/session/venueSwitch'
import { currentPosition } from '@/device/currentPosition'

export interface VenueCandidate {
  id: string
  name: string
}

type Resolution =
  | { mode: 'resolved'; switched: boolean }
  | { mode: 'choose'; candidates: VenueCandidate[]; gpsMayHelp: boolean }
  | { mode: 'none' }

/**
 * Finds out in which venue somebody works today, and sends them to their role's home. The server
 * may settle it alone, offer a choice, or know of no venue.
 */
export function useVenueResolution() {
  const auth = useAuthStore()
  const router = useRouter()
  const labels = useLabels()
  const candidates = ref<VenueCandidate[]>([])
  const noVenue = ref(false)
  const switching = ref(false)
  /** Why the chosen venue couldn't be taken. */
  const switchError = ref('')
  /** Why it couldn't be found out. */
  const failure = shallowRef<unknown>()

  watch(
    () => auth.isLoggedIn,
    (signedIn) => {
      if (signedIn) void resolve()
    },
    { immediate: true },
  )

  async function resolve() {
    noVenue.value = false
    failure.value = undefined
    await auth.hydrateActiveVenue()
    if (!auth.isLoggedIn) return
    let refusal: unknown
    const reply = await askServer().catch((error: unknown) => {
      refusal = error
      return null
    })
    if (reply?.mode === 'resolved' && reply.switched) restart()
    else if (reply?.mode === 'choose' && reply.candidates.length)
      candidates.value = reply.candidates
    else if (reply?.mode === 'none' && !auth.venueRole) await showNoVenue()
    else if (refusal && !auth.venueRole) failure.value = refusal
    else await goHome()
  }

  async function showNoVenue() {
    if (auth.isSupportConsultant) await router.replace('/admin/support')
    else noVenue.value = true
  }

  async function goHome() {
    const home = roleHomeRoute(auth.venueRole)
    if (home) await router.replace(home)
  }

  async function choose(venue: VenueCandidate) {
    if (switching.value) return
    switching.value = true
    switchError.value = ''
    try {
      await switchVenue(venue.id)
      restart()
    } catch (error) {
      switching.value = false // The list stays, for another try.
      switchError.value = errorText(labels, error)
    }
  }

  return { candidates, noVenue, failure, switching, switchError, resolve, choose }
}

/** A full load of the page, so that everything starts in the new venue. */
function restart() {
  location.assign('/')
}

async function askServer(): Promise<Resolution> {
  const ask = (body: object) => apiCall<Resolution>('/auth/resolve-venue', { method: 'POST', body })
  const reply = await ask({})
  if (reply.mode !== 'choose' || !reply.gpsMayHelp) return reply
  const position = await currentPosition(5000)
  return position ? ask({ lat: position.latitude, lng: position.longitude }) : reply
}
