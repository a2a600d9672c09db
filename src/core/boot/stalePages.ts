import { useAuthStore } from '../session/auth'
import { isHandingOver } from '../session/handover'
import { readStoredLanguages, readStoredSession } from '../session/storedSession'
import { keepsTraining } from '../session/trainingSession'

/**
 * An open page may belong to somebody who no longer works here: the browser's Back brings pages back
 * as they were left, and all tabs of a browser share one session. Nothing may be read there, or
 * saved into the venue that another tab has changed to, be it for practice or for real.
 */
export function guardStalePages() {
  const { style } = document.documentElement
  const auth = useAuthStore()

  function isCurrent() {
    const { userId, activeVenueId } = readStoredSession()
    return userId === auth.userId && activeVenueId === auth.activeVenueId && keepsTraining()
  }

  addEventListener('pagehide', ({ persisted }) => {
    // Unlike a page without a size, one that can't be seen keeps its scroll place.
    if (persisted) style.opacity = '0'
  })
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    if (isCurrent() && !isHandingOver.value) style.opacity = ''
    else location.replace('/')
  })
  // Heard from other tabs only. Somebody who is still signing in here is left alone.
  addEventListener('storage', () => {
    if (auth.isLoggedIn && !isCurrent()) location.replace('/')
    // Requests and dates speak the device's language already.
    const { language } = readStoredLanguages()
    if (language) auth.language = language
  })
}
