import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { ShoppingList } from '../shopping/records'
import { orderFailureText } from './orderTexts'
import type { PurchaseOrder, PurchaseOrderLine } from './records'
import { useTypedLines, type TypedLine } from './useTypedLines'

/** The venue's orders as the server has them, and the drafts' lines as people change them. */
export function usePurchaseOrders() {
  const board = useBoardFailure(orderFailureText)
  const orders = shallowRef<readonly PurchaseOrder[]>()
  const loading = ref(false)
  /** What runs short so badly that nobody waits for a supplier. */
  const urgent = ref(0)
  const nextAnswer = dropLateAnswers()
  const { typed, change, save, saveAll, inTurn, forgetGone, clear } = useTypedLines({
    find: findLine,
    send: ({ id }, body) => changeLine(id, 'PATCH', body),
    refuse: board.refuse,
  })

  function install(list: readonly PurchaseOrder[]) {
    orders.value = list
    forgetGone()
  }

  async function load() {
    const isNewest = nextAnswer()
    const isTheirs = sameSession()
    loading.value = true
    try {
      const reply = await apiCall<PurchaseOrder[]>('/orders')
      if (!isTheirs() || !isNewest()) return
      install(reply)
      board.loaded()
      if (!reply.length) await countUrgent()
    } catch (error) {
      if (isTheirs()) board.failToLoad(error)
    } finally {
      loading.value = false
    }
  }

  async function countUrgent() {
    const list = await apiCall<ShoppingList>('/shopping').catch(() => undefined)
    urgent.value = list?.counts.buyTodo ?? 0
  }

  onEachSession(() => {
    orders.value = undefined
    clear()
    return load()
  })
  onLive(['orders.changed', 'shopping.changed', 'reconnected'], load)

  function findLine(id: string): PurchaseOrderLine | undefined {
    return orders.value?.flatMap(({ items }) => items).find((line) => line.id === id)
  }

  async function changeLine(id: string, method: 'PATCH' | 'DELETE', body?: Partial<TypedLine>) {
    const order = orders.value?.find(({ items }) => items.some((line) => line.id === id))
    if (!order) return
    const isNewest = nextAnswer()
    const isTheirs = sameSession()
    const path = `/orders/${order.id}/items/${id}`
    const reply = await apiCall<PurchaseOrder[]>(path, { method, body })
    if (isTheirs() && isNewest()) install(reply)
  }

  const remove = ({ id }: PurchaseOrderLine) => inTurn(() => changeLine(id, 'DELETE'))

  return { board, orders, loading, urgent, load, install, typed, change, save, remove, saveAll }
}
