import { ref, shallowRef } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { answerOrder } from '@/core/api/answerOrder'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { ShoppingList } from '../records'
import { orderFailureText } from './orderTexts'
import type { PurchaseOrder, PurchaseOrderLine } from './records'

/** What people type into the lines of a draft; null is an empty box. */
export interface TypedLine {
  orderAmount: number | null
  unitPrice: number | null
}

/**
 * The venue's orders as the server has them, and the drafts' lines as people change them. What is
 * typed stays in its box whatever comes from elsewhere, until it is stored or refused.
 */
export function usePurchaseOrders() {
  const board = useBoardFailure(orderFailureText)
  const orders = shallowRef<readonly PurchaseOrder[]>()
  const loading = ref(false)
  /** What runs short so badly that nobody waits for a supplier. */
  const urgent = ref(0)
  const nextAnswer = answerOrder()
  const { changes, change, drop, settle, clear } = usePendingEdits<TypedLine>()

  function install(list: readonly PurchaseOrder[]) {
    orders.value = list
    for (const id of changes.value.keys()) if (!findLine(id)) drop(id)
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

  function findLine(lineId: string) {
    for (const order of orders.value ?? []) {
      const line = order.items.find(({ id }) => id === lineId)
      if (line) return { order, line }
    }
    return undefined
  }

  /** One change after the other: each is answered with all orders. */
  let lastChange: Promise<unknown> = Promise.resolve()
  let refusals = 0

  function inTurn(work: () => Promise<unknown>): Promise<unknown> {
    const turn = lastChange.then(work).catch((error: unknown) => {
      refusals++
      board.refuse(error)
    })
    lastChange = turn
    return turn
  }

  async function send(orderId: string, lineId: string, body?: Partial<TypedLine>) {
    const isNewest = nextAnswer()
    const isTheirs = sameSession()
    const method = body ? 'PATCH' : 'DELETE'
    const path = `/orders/${orderId}/items/${lineId}`
    const reply = await apiCall<PurchaseOrder[]>(path, { method, body })
    if (isTheirs() && isNewest()) install(reply)
  }

  async function saveField(lineId: string, field: keyof TypedLine) {
    const typed = changes.value.get(lineId)
    const found = findLine(lineId)
    if (!found || !typed || !(field in typed)) return
    const value = typed[field] ?? (field === 'orderAmount' ? 0 : null)
    try {
      if (value !== found.line[field]) await send(found.order.id, lineId, { [field]: value })
    } finally {
      settle(new Map([[lineId, { [field]: typed[field] }]]))
    }
  }

  const save = (lineId: string, field: keyof TypedLine) => inTurn(() => saveField(lineId, field))

  const remove = (order: PurchaseOrder, line: PurchaseOrderLine) =>
    inTurn(() => send(order.id, line.id))

  /**
   * Stores what is typed, also what a last tap has only just changed: whoever sends an order means
   * the amounts on the screen. False when some of it was refused.
   */
  async function saveAll(): Promise<boolean> {
    const before = refusals
    for (const [id, fields] of changes.value) {
      for (const field of Object.keys(fields) as (keyof TypedLine)[]) void save(id, field)
    }
    await lastChange
    return refusals === before
  }

  return {
    board,
    orders,
    loading,
    urgent,
    load,
    install,
    typed: changes,
    change,
    save,
    remove,
    saveAll,
  }
}
