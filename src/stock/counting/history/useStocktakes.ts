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
  const { write } = createRepeatableWrite()

  async function loadProtocol(id: string) {
    if (protocols.has(id)) return
    const reply = await apiCall<Stocktake>(`/stocktake/${id}`).catch(() => null)
    // Meanwhile it may have been approved, with more to say.
    if (reply?.items && !protocols.has(id)) protocols.set(id, reply.items)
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

  return { stocktakes, loading, protocols, load, loadProtocol, decide }
}
