import { onScopeDispose, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { onSessionReset } from '@/core/session/sessionReset'
import type { SheetGrouping, StocktakeBoard } from '../records'

/** What can be counted, by category or by the place where it lies. */
export function useCountingBoard({ failure, failToLoad }: BoardFailure) {
  const board = shallowRef<StocktakeBoard>()
  const grouping = ref<SheetGrouping>('category')
  /** A venue without storage places has nothing else to group by. */
  const hasPlaces = ref(false)
  const loading = ref(false)
  let shownGrouping = grouping.value
  let asked = 0

  async function load(groupBy = grouping.value) {
    const own = ++asked
    const query = { groupBy: groupBy === 'location' ? groupBy : null }
    grouping.value = groupBy
    loading.value = true
    failure.value = ''
    try {
      const reply = await apiCall<StocktakeBoard>('/stocktake/board', { query })
      if (own !== asked) return
      board.value = reply
      shownGrouping = groupBy
    } catch (error) {
      if (own !== asked) return
      failToLoad(error)
      grouping.value = shownGrouping
    }
    loading.value = false
  }

  async function loadPlaces() {
    const places = await apiCall<unknown[]>('/warehouses').catch(() => [])
    hasPlaces.value = places.length > 0
  }

  onScopeDispose(onSessionReset(() => (board.value = undefined)))

  return { board, grouping, hasPlaces, loading, load, loadPlaces }
}
