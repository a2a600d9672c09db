import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { ShoppingEntry, ShoppingList } from './records'

export type EntryChange =
  { status: 'todo' | 'bought' } | { buyAmount: number } | { promoted: true } | { demoted: true }

/** What the venue has to buy, as the server reckons it, and what people decide about it. */
export function useShoppingList(onLoaded: (list: ShoppingList) => unknown) {
  const { failure, refuse, failToLoad, loaded } = useBoardFailure()
  const list = shallowRef<ShoppingList>()
  const loading = ref(false)
  /** The entries of which a change is on its way. */
  const busy = shallowRef<ReadonlySet<string>>(new Set())
  const order = dropLateAnswers()

  async function load() {
    const isNewest = order()
    const isTheirs = sameSession()
    loading.value = true
    try {
      const reply = await apiCall<ShoppingList>('/shopping')
      if (!isTheirs() || !isNewest()) return
      list.value = reply
      loaded()
      void onLoaded(reply)
    } catch (error) {
      if (isTheirs() && isNewest()) failToLoad(error)
    } finally {
      loading.value = false
    }
  }

  onEachSession(() => {
    list.value = undefined
    return load()
  })
  onLive(
    [
      'shopping.changed',
      'order.changed',
      'orders.changed',
      'writeoff.created',
      'menu.changed',
      'stock.changed',
      'reconnected',
    ],
    load,
    { debounce: 500 },
  )

  function setBusy(id: string, isBusy: boolean) {
    const ids = new Set(busy.value)
    if (isBusy) ids.add(id)
    else ids.delete(id)
    busy.value = ids
  }

  /** The last change of each entry: a tap that ends the typing of an amount comes after it. */
  const running = new Map<string, Promise<void>>()

  async function send(request: () => Promise<unknown>) {
    try {
      await request()
      await load()
    } catch (error) {
      refuse(error)
    }
  }

  /** Sends it and shows the list as it is then. */
  async function change(id: string, request: () => Promise<unknown>) {
    const before = running.get(id)
    const turn = (before ?? Promise.resolve()).then(() => send(request))
    running.set(id, turn)
    setBusy(id, true)
    await turn
    if (running.get(id) !== turn) return
    running.delete(id)
    setBusy(id, false)
  }

  const update = ({ id }: ShoppingEntry, body: EntryChange) =>
    change(id, () => apiCall(`/shopping/items/${id}`, { method: 'PATCH', body }))
  const remove = ({ id }: ShoppingEntry) => change(id, () => deleteRecord(`/shopping/items/${id}`))
  const clearDone = () => change('done', () => apiCall('/shopping/clear-done', { method: 'POST' }))

  return { list, loading, busy, failure, load, update, remove, clearDone }
}
