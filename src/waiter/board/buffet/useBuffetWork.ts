import { shallowReactive } from 'vue'
import type { BuffetBoard } from '@/buffet/records'
import type { Act } from '@/components/useActs'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { keepUnchanged } from '@/core/keepUnchanged'
import { buffetWork, noBuffetWork, type BuffetCarryRow, type BuffetRefillRow } from './buffetWork'
import type { ClosedVenue } from '../useClosedVenue'

/** The buffet's dishes to carry out and to refill. */
export function useBuffetWork({ inBackground, forgetCheck }: ClosedVenue, act: Act) {
  const buffet = shallowReactive({ ...noBuffetWork })
  const beginLoad = dropLateAnswers()

  function loadBuffet() {
    return inBackground(async () => {
      const isNewest = beginLoad()
      const board = await apiCall<BuffetBoard>('/buffet', {
        silentBackground: true,
        recurring: true,
      })
      if (!isNewest()) return
      const { toCarry, refills, refillable } = buffetWork(board)
      buffet.toCarry = keepUnchanged(buffet.toCarry, toCarry)
      buffet.refills = keepUnchanged(buffet.refills, refills)
      buffet.refillable = keepUnchanged(buffet.refillable, refillable)
    })
  }
  onLive(['buffet.changed', 'buffet.ready', 'buffet.plan', 'buffet.plan.changed'], () => {
    forgetCheck()
    void loadBuffet()
  })

  function carryOut({ id }: BuffetCarryRow) {
    return act(id, () => apiCall(`/buffet/items/${id}/delivered`, { method: 'POST' }))
  }

  function carryRefill({ id }: BuffetRefillRow) {
    return act(id, () => apiCall(`/buffet/refills/${id}/done`, { method: 'POST' }))
  }

  return { buffet, loadBuffet, carryOut, carryRefill }
}
