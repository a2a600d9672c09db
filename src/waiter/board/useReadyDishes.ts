import { shallowRef } from 'vue'
import type { Act } from '@/components/useActs'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useFreshIds } from '@/core/motion/useFreshIds'
import { playScreenTone } from '@/device/signals/player'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { ReadyItem } from '../records'
import type { ReadyTable } from './readyTables'
import type { ClosedVenue } from './useClosedVenue'

/** The dishes that stand ready to be carried to their tables. */
export function useReadyDishes({ inBackground }: ClosedVenue, act: Act) {
  const dishes = shallowRef<readonly ReadyItem[]>([])
  const { note, isFresh: isNewlyReady } = useFreshIds()
  const beginLoad = dropLateAnswers()
  /** Every dish that was ever on the list: one that comes back is no news. */
  let seen: Set<string> | undefined

  function loadDishes() {
    return inBackground(async () => {
      const isNewest = beginLoad()
      const reply = await apiCall<ReadyItem[]>('/sessions/ready', {
        silentBackground: true,
        recurring: true,
      })
      if (!isNewest()) return
      const ids = reply.map(({ id }) => id)
      if (seen && ids.some((id) => !seen?.has(id))) playScreenTone('readyChime')
      seen = new Set([...(seen ?? []), ...ids])
      note(ids)
      dishes.value = keepUnchanged(dishes.value, reply)
    })
  }

  function remove(served: readonly string[]) {
    // Answers still on their way were asked for before, and would bring the dishes back.
    beginLoad()()
    dishes.value = dishes.value.filter(({ id }) => !served.includes(id))
  }

  function serveDish({ id }: ReadyItem) {
    return act(id, async () => {
      await apiCall(`/sessions/items/${id}/served`, { method: 'PATCH' })
      remove([id])
    })
  }

  function serveTable({ sessionId, dishes: served }: ReadyTable) {
    const itemIds = served.map(({ id }) => id)
    return act(sessionId, async () => {
      await apiCall(`/sessions/${sessionId}/served`, { method: 'PATCH', body: { itemIds } })
      remove(itemIds)
    })
  }

  return { dishes, isNewlyReady, loadDishes, serveDish, serveTable }
}
