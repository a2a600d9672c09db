import { onScopeDispose } from 'vue'
import { useRouter } from 'vue-router'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { leaveForbiddenPage } from '@/core/session/guard'

const settleFor = 1500

/** The roster may give somebody another role for the day: whoever is signed in is read anew. */
export function useRosterChanges() {
  const auth = useAuthStore()
  const router = useRouter()
  let timer: ReturnType<typeof setTimeout> | undefined
  onLive('roster.changed', () => {
    clearTimeout(timer)
    timer = setTimeout(readSession, settleFor)
  })
  onScopeDispose(() => clearTimeout(timer))

  async function readSession() {
    if (!auth.isLoggedIn) return
    await auth.hydrateActiveVenue()
    leaveForbiddenPage(router)
  }
}
