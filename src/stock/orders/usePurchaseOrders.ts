/*
 * Joins three things: the live list of orders, the edits typed into lines, and the requests that
 * store them. Typed changes and removals go through the same queue, one after the other, and the
 * order of a line is looked up when its turn comes. Failures end up on the shared board, which is
 * wiped when somebody goes on.
 */
import { ref, shallowReactive, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { isAlike } from '@/core/keepUnchanged'
import type { ShoppingList } from '../shopping/records'
import { orderFailureText } from './orderTexts'
import type { PurchaseOrder, PurchaseOrderLine } from './records'
import { useTypedLines, type TypedLine } from './useTypedLines'

/** The venue's orders as the server has them, and the drafts' lines as people change them. */
export function usePurchaseOrders() {
  const board = useBoardFailure(orderFailureText)
  const {
    answer: orders,
    loading,
    load,
    take,
    show,
  } = useLiveAnswer(() => apiCall<readonly PurchaseOrder[]>('/orders'), {
    follows: ['orders.changed', 'shopping.changed'],
    failing: board,
  })
  /** What runs short so badly that nobody waits for a supplier. */
  const urgent = ref(0)
  const forgive = () => (board.failure.value = '')
  const { typed, change, save, saveAll, inTurn, forgetGone } = useTypedLines({
    find: findLine,
    send: ({ id }, body) => changeLine(id, 'PATCH', body),
    refuse: board.refuse,
    forgive,
  })

  // Edits of lines that have vanished are dropped with each new list. The shopping list is asked
  // only when there are no orders at all; if that fails, the count is 0.
  watch(orders, async (list) => {
    forgetGone()
    if (!list || list.length) return
    const shopping = await apiCall<ShoppingList>('/shopping').catch(() => undefined)
    urgent.value = shopping?.counts.buyTodo ?? 0
  })

  function findLine(id: string): PurchaseOrderLine | undefined {
    return orders.value?.flatMap(({ items }) => items).find((line) => line.id === id)
  }

  async function changeLine(id: string, method: 'PATCH' | 'DELETE', body?: Partial<TypedLine>) {
    const order = orders.value?.find(({ items }) => items.some((line) => line.id === id))
    if (!order) return
    const path = `/orders/${order.id}/items/${id}`
    // Tells from the current orders whether the change is in effect. For { orderAmount: 5 } the
    // line must exist and already hold 5, as merging the body then alters nothing; a removal has
    // no body and holds once the line is gone.
    const isMade = () => {
      const line = findLine(id)
      return body ? !!line && isAlike({ ...line, ...body }, line) : !line
    }
    await changeOrLook(take(apiCall<PurchaseOrder[]>(path, { method, body })), load, isMade)
  }

  /** The lines that are on their way out. */
  const leaving = shallowReactive(new Set<string>())

  // The mark is set before the queue is joined, so it also covers the wait for earlier changes.
  // The queue catches failures itself, which is why the mark is taken off even when the removal
  // was refused.
  async function remove({ id }: PurchaseOrderLine) {
    forgive()
    leaving.add(id)
    await inTurn(() => changeLine(id, 'DELETE'))
    leaving.delete(id)
  }

  return {
    board,
    orders,
    loading,
    urgent,
    load,
    show,
    typed,
    change,
    save,
    leaving,
    remove,
    saveAll,
  }
}
