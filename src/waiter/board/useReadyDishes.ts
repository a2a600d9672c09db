/*
 * Keeps the list of dishes that wait to be carried, rings when an unknown one arrives, and marks
 * dishes as served singly or by table. Both ways send their PATCH first and take the dishes off
 * the shown list only once it has succeeded. The check given to act reads that same list.
 */
import { computed, watch } from 'vue'
import type { Act } from '@/components/useActs'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useFreshIds } from '@/core/motion/useFreshIds'
import { playScreenTone } from '@/device/signals/player'
import type { ReadyItem } from '../records'
import type { ReadyTable } from './readyTables'
import type { ClosedVenue } from './useClosedVenue'

/** The dishes that stand ready to be carried to their tables. */
export function useReadyDishes({ quietly }: ClosedVenue, act: Act) {
  const reading = useLiveAnswer(
    () =>
      apiCall<readonly ReadyItem[]>('/sessions/ready', {
        silentBackground: true,
        recurring: true,
      }),
    { failing: quietly },
  )
  const dishes = computed(() => reading.answer.value ?? [])

  const { note, isFresh: isNewlyReady } = useFreshIds()
  /** Every dish that was ever on the list: one that comes back is no news. */
  const seen = new Set<string>()
  watch(reading.answer, (listed, before) => {
    if (!listed) return
    const ids = listed.map(({ id }) => id)
    // The first answer has none before it and fills seen in silence. A later one rings once,
    // however many of its ids are new.
    if (before && ids.some((id) => !seen.has(id))) playScreenTone('readyChime')
    for (const id of ids) seen.add(id)
    note(ids)
  })

  function remove(served: readonly string[]) {
    reading.show(dishes.value.filter(({ id }) => !served.includes(id)))
  }

  // Returns a function, so the list is read when the check runs and not when the action begins.
  const areServed = (ids: readonly string[]) => () =>
    !dishes.value.some(({ id }) => ids.includes(id))

  function serveDish({ id }: ReadyItem) {
    const serve = async () => {
      await apiCall(`/sessions/items/${id}/served`, { method: 'PATCH' })
      remove([id])
    }
    return act(id, serve, undefined, areServed([id]))
  }

  function serveTable({ sessionId, dishes: served }: ReadyTable) {
    // The same ids are sent and removed, so a dish of this table that isn't among them stays
    // listed.
    const itemIds = served.map(({ id }) => id)
    const serve = async () => {
      await apiCall(`/sessions/${sessionId}/served`, { method: 'PATCH', body: { itemIds } })
      remove(itemIds)
    }
    return act(sessionId, serve, undefined, areServed(itemIds))
  }

  return { reading, dishes, isNewlyReady, serveDish, serveTable }
}
