import { shallowReactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { Stocktake, StocktakeLine } from '../records'

/** The counts that wait for somebody's decision, and those that were decided. */
export function useStocktakes(failing: BoardFailure) {
  const {
    answer: stocktakes,
    loading,
    load,
    show,
  } = useLiveAnswer(() => apiCall<readonly Stocktake[]>('/stocktake'), { failing })
  /** Line by line, as far as somebody has looked. */
  const protocols = shallowReactive(new Map<string, readonly StocktakeLine[]>())
  /** The counts whose lines are on their way. */
  const reading = shallowReactive(new Set<string>())
  const { write } = createRepeatableWrite()

  async function loadProtocol(id: string) {
    if (protocols.has(id) || reading.has(id)) return
    reading.add(id)
    try {
      const { items = [] } = await apiCall<Stocktake>(`/stocktake/${id}`)
      // Meanwhile it may have been approved, with more to say.
      if (!protocols.has(id)) protocols.set(id, items)
    } catch (error) {
      failing.refuse(error)
    } finally {
      reading.delete(id)
    }
  }

  /** Somebody else has decided: what they made of it is shown, and nobody is asked again. */
  async function catchUp(id: string) {
    await load()
    protocols.delete(id)
    await loadProtocol(id)
  }

  async function decide(id: string, decision: 'approve' | 'discard') {
    const path = `/stocktake/${id}/${decision}`
    const { items = [], ...reply } = await write<Stocktake>(path).catch(async (error) => {
      if (error instanceof ApiError && error.statusCode === 409) await catchUp(id)
      throw error
    })
    protocols.set(id, items)
    const decided = (one: Stocktake) =>
      one.id === id ? { ...one, ...reply, canDecide: false } : one
    if (stocktakes.value) show(stocktakes.value.map(decided))
  }

  return { stocktakes, loading, protocols, reading, load, loadProtocol, decide }
}
