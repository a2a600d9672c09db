import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { normalizeCarriedOpen, type CarriedOpenItem } from '@/prep/productionFields'

const checkAgainAfter = 15_000

/**
 * Whether the venue is closed, which any load may find out. A buffet of the evening before may
 * still run then; with nothing left to do, the frame covers the screen.
 */
export function useClosedVenue(failing: BoardFailure) {
  const closed = ref(false)
  const carriedOpen = shallowRef<CarriedOpenItem[]>([])
  let checking = false
  let checkedAt = -Infinity

  async function close() {
    closed.value = true
    if (checking || Date.now() - checkedAt < checkAgainAfter) return
    checking = true
    try {
      const presence = await apiCall<{ carriedOpen?: unknown }>('/venue/presence', {
        silentBackground: true,
      })
      carriedOpen.value = normalizeCarriedOpen(presence.carriedOpen)
      if (!carriedOpen.value.length) dispatchEvent(new Event('morenta:hours-blocked'))
    } catch {
      // The next load that is turned down asks again.
    } finally {
      checkedAt = Date.now()
      checking = false
    }
  }

  function reopen() {
    if (!closed.value) return
    closed.value = false
    carriedOpen.value = []
  }

  // What was found out no longer holds: the next refusal asks at once.
  onLive(
    ['presence.changed', 'buffet.changed', 'buffet.ready', 'buffet.plan', 'buffet.plan.changed'],
    () => (checkedAt = -Infinity),
  )

  /** For what nobody has asked for: without an answer the screen stays as it is. */
  const quietly: BoardFailure = {
    ...failing,
    loaded: () => undefined,
    failToLoad: (error) => isOutsideHours(error) && void close(),
  }

  return { closed, carriedOpen, reopen, quietly }
}

export type ClosedVenue = ReturnType<typeof useClosedVenue>
