import { watch } from 'vue'
import { useAuthStore } from './auth'

type Reset = () => void
const resets = new Set<Reset>()
let session = 0

/**
 * Registers what a module keeps for one person in one venue. It is thrown away as soon as another
 * person or another venue takes its place, or nobody does.
 */
export function onSessionReset(reset: Reset): () => void {
  resets.add(reset)
  return () => resets.delete(reset)
}

/**
 * Notes who works where now; the returned function says whether that still holds. For replies that
 * may arrive after another person has taken over.
 */
export function sameSession(): () => boolean {
  const noted = session
  return () => noted === session
}

export function watchSessionResets() {
  const auth = useAuthStore()
  watch(
    () => [auth.userId, auth.activeVenueId],
    () => {
      session++
      for (const reset of resets) reset()
    },
    { flush: 'sync' },
  )
}
