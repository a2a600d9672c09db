/*
 * Reads the buffet board from the server, turns it into the waiters' lists with `buffetWork`, and
 * names the live events that concern it. The two actions post what was carried and hand `act` a
 * check against the same lists.
 */
import { computed } from 'vue'
import type { BuffetBoard } from '@/buffet/records'
import type { Act } from '@/components/useActs'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { ClosedVenue } from '../useClosedVenue'
import { buffetWork, noBuffetWork, type BuffetCarryRow, type BuffetRefillRow } from './buffetWork'

/** The buffet's dishes to carry out and to refill. */
export function useBuffetWork({ quietly }: ClosedVenue, act: Act) {
  const reading = useLiveAnswer(
    async () =>
      buffetWork(
        await apiCall<BuffetBoard>('/buffet', { silentBackground: true, recurring: true }),
      ),
    {
      follows: [
        'buffet.changed',
        'buffet.ready',
        'buffet.refill',
        'buffet.plan',
        'buffet.plan.changed',
      ],
      failing: quietly,
    },
  )

  // Empty lists stand in until the first answer.
  const buffet = computed(() => reading.answer.value ?? noBuffetWork)

  function carryOut({ id }: BuffetCarryRow) {
    const carry = () => apiCall(`/buffet/items/${id}/delivered`, { method: 'POST' })
    // Turns true once a reading no longer lists the dish; it looks at `buffet` anew on each call.
    return act(id, carry, undefined, () => !buffet.value.toCarry.some((row) => row.id === id))
  }

  // The id is that of the pending refill, not of its dish.
  function carryRefill({ id }: BuffetRefillRow) {
    const carry = () => apiCall(`/buffet/refills/${id}/done`, { method: 'POST' })
    return act(id, carry, undefined, () => !buffet.value.refills.some((row) => row.id === id))
  }

  return {
    reading,
    buffet,
    carryOut,
    carryRefill,
  }
}
