import { onScopeDispose } from 'vue'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'

const settleFor = 1500

/** The roster may give somebody another role for the day: whoever is signed in is read anew. */
export function useRosterChanges() {
  const auth = useAuthStore()
  let timer: ReturnType<typeof setTimeout> | undefined
  onLive('roster.changed', () => {
    clearTimeout(timer)
    timer = setTimeout(() => auth.isLoggedIn && auth.hydrateActiveVenue(), settleFor)
  })
  onScopeDispose(() => clearTimeout(timer))
}
