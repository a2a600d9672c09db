import { onScopeDispose, ref, shallowReactive, shallowRef } from 'vue'
import { answerOrder } from '@/core/api/answerOrder'
import { apiCall } from '@/core/api/client'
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
  const beginLoad = answerOrder()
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

  async function decide(id: string, decision: 'approve' | 'discard') {
    const { items = [], ...reply } = await write<Stocktake>(`/stocktake/${id}/${decision}`)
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
