import { watch } from 'vue'
import { useAuthStore } from './auth'

type Reset = () => void
const resets = new Set<Reset>()

/**
 * Registers what a module keeps for one person in one venue. It is thrown away as soon as another
 * person or another venue takes its place, or nobody does.
 */
export function onSessionReset(reset: Reset): () => void {
  resets.add(reset)
  return () => resets.delete(reset)
}

export function watchSessionResets() {
  const auth = useAuthStore()
  watch(
    () => [auth.userId, auth.activeVenueId],
    () => {
      for (const reset of [...resets]) reset()
    },
    { flush: 'sync' },
  )
}
