import { useAuthStore } from '../session/auth'
import { readStoredSession } from '../session/storedSession'

/**
 * The browser's Back may bring a page back as it was left, maybe with somebody who has signed out
 * since. Nothing of it is to be read before it is clear that they still work here.
 */
export function guardReturningPage() {
  const { style } = document.documentElement

  addEventListener('pagehide', ({ persisted }) => {
    // Unlike a page without a size, one that can't be seen keeps its scroll place.
    if (persisted) style.opacity = '0'
  })
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    const auth = useAuthStore()
    const { userId, activeVenueId } = readStoredSession()
    const isSame = userId === auth.userId && activeVenueId === auth.activeVenueId
    if (isSame) style.opacity = ''
    else location.replace('/')
  })
}
