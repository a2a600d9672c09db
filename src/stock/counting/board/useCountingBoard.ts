import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { SheetGrouping, StocktakeBoard } from '../records'

/** What can be counted, by category or by the place where it lies. */
export function useCountingBoard(failing: BoardFailure) {
  const grouping = ref<SheetGrouping>('category')
  const { lastAnswer, loading, load } = useLiveAnswer(
    (groupBy) => {
      const query = { groupBy: groupBy === 'location' ? groupBy : null }
      return apiCall<StocktakeBoard>('/stocktake/board', { query })
    },
    { chosen: grouping, failing },
  )
  const { answer: places } = useLiveAnswer(() => apiCall<unknown[]>('/warehouses'))

  return {
    board: lastAnswer,
    grouping,
    /** A venue without storage places has nothing else to group by. */
    hasPlaces: computed(() => !!places.value?.length),
    loading,
    load,
  }
}
