import { shallowRef } from 'vue'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { isAlike } from '@/core/keepUnchanged'
import type { ShoppingEntry, ShoppingList } from './records'

export type EntryChange =
  { status: 'todo' | 'bought' } | { buyAmount: number } | { promoted: true } | { demoted: true }

/** What the venue has to buy, as the server reckons it, and what people decide about it. */
export function useShoppingList() {
  const {
    answer: list,
    loading,
    failing,
    load,
  } = useLiveAnswer(() => apiCall<ShoppingList>('/shopping'), {
    follows: [
      'shopping.changed',
      'order.changed',
      'orders.changed',
      'writeoff.created',
      'menu.changed',
      'stock.changed',
    ],
    debounce: 500,
  })
  /** The entries of which a change is on its way. */
  const busy = shallowRef<ReadonlySet<string>>(new Set())

  function setBusy(id: string, isBusy: boolean) {
    const ids = new Set(busy.value)
    if (isBusy) ids.add(id)
    else ids.delete(id)
    busy.value = ids
  }

  /** The last change of each entry: a tap that ends the typing of an amount comes after it. */
  const running = new Map<string, Promise<void>>()

  const entries = () => [...(list.value?.buy ?? []), ...(list.value?.radar ?? [])]
  const find = (id: string) => entries().find((entry) => entry.id === id)

  async function send(request: () => Promise<unknown>, isMade: () => boolean) {
    try {
      await changeAndRead(request(), load, isMade)
    } catch (error) {
      failing.refuse(error)
    }
  }

  /** Sends it and shows the list as it is then. */
  async function change(id: string, request: () => Promise<unknown>, isMade: () => boolean) {
    const before = running.get(id)
    const turn = (before ?? Promise.resolve()).then(() => send(request, isMade))
    running.set(id, turn)
    setBusy(id, true)
    failing.failure.value = ''
    await turn
    if (running.get(id) !== turn) return
    running.delete(id)
    setBusy(id, false)
  }

  const update = ({ id }: ShoppingEntry, body: EntryChange) =>
    change(
      id,
      () => apiCall(`/shopping/items/${id}`, { method: 'PATCH', body }),
      () => isAlike({ ...find(id), ...body }, find(id)),
    )
  const remove = ({ id }: ShoppingEntry) =>
    change(
      id,
      () => deleteRecord(`/shopping/items/${id}`),
      () => !find(id),
    )
  const clearDone = () =>
    change(
      'done',
      () => apiCall('/shopping/clear-done', { method: 'POST' }),
      () => entries().every(({ status }) => status === 'todo'),
    )

  return { list, loading, busy, failure: failing.failure, load, update, remove, clearDone }
}
