import { onScopeDispose, ref, shallowReactive, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { onSessionReset } from '@/core/session/sessionReset'
import type { Stocktake, StocktakeLine } from '../records'

/** The counts that wait for somebody's decision, and those that were decided. */
export function useStocktakes({ failToLoad }: BoardFailure) {
  const stocktakes = shallowRef<readonly Stocktake[]>()
  const loading = ref(false)
  /** Line by line, as far as somebody has looked. */
  const protocols = shallowReactive(new Map<string, readonly StocktakeLine[]>())
  const beginLoad = dropLateAnswers()
  const { write } = createRepeatableWrite()

  async function load() {
    const isNewest = beginLoad()
    loading.value = true
    try {
      const reply = await apiCall<Stocktake[]>('/stocktake')
      if (isNewest()) stocktakes.value = reply
    } catch (error) {
      failToLoad(error)
    }
    loading.value = false
  }

  async function loadProtocol(id: string) {
    if (protocols.has(id)) return
    const reply = await apiCall<Stocktake>(`/stocktake/${id}`).catch(() => null)
    // Meanwhile it may have been approved, with more to say.
    if (reply?.items && !protocols.has(id)) protocols.set(id, reply.items)
  }

  /** Somebody else has decided: what they made of it is shown, and nobody is asked again. */
  async function catchUp(id: string) {
    const isNewest = beginLoad()
    const reply = await apiCall<Stocktake[]>('/stocktake').catch(() => null)
    if (!reply || !isNewest()) return
    stocktakes.value = reply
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
    stocktakes.value = stocktakes.value?.map((one) =>
      one.id === id ? { ...one, ...reply, canDecide: false } : one,
    )
  }

  // Who may decide, and who sees the books, differs from person to person.
  const forget = onSessionReset(() => {
    stocktakes.value = undefined
    protocols.clear()
  })
  onScopeDispose(forget)

  return { stocktakes, loading, protocols, load, loadProtocol, decide }
}
