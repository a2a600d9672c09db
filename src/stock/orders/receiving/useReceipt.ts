import { computed, ref, shallowRef } from 'vue'
import { useTask } from '@/core/api/useTask'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { orderFailureText } from '../orderTexts'
import type { PurchaseOrder, PurchaseOrderLine } from '../records'

/** How much of an order has come, line by line, until it is booked. */
export function useReceipt(orders: () => readonly PurchaseOrder[] | undefined) {
  const { write } = createRepeatableWrite()
  const { running: saving, error, unanswered, begin, run: save } = useTask(orderFailureText)
  const open = ref(false)
  const opened = shallowRef<PurchaseOrder>()
  /** Only what somebody has counted; null is an emptied box. */
  const counted = shallowRef<ReadonlyMap<string, number | null>>(new Map())

  /** As it stands now: somebody may have chosen the card of a line or added one. */
  const order = computed(() => orders()?.find(({ id }) => id === opened.value?.id) ?? opened.value)

  function openReceiptDialog(started: PurchaseOrder) {
    opened.value = started
    counted.value = new Map()
    begin()
    open.value = true
  }

  function count({ id }: PurchaseOrderLine, quantity: number | null) {
    counted.value = new Map(counted.value).set(id, quantity)
  }

  const shown = ({ id, orderAmount }: PurchaseOrderLine) =>
    counted.value.has(id) ? (counted.value.get(id) ?? null) : orderAmount

  /** What nobody has counted came as it was ordered. */
  const arrived = (line: PurchaseOrderLine) => shown(line) ?? line.orderAmount

  /** Goods without a card have no place on stock. */
  const lacksCards = computed(
    () => order.value?.items.some((line) => !line.productId && arrived(line) > 0) ?? false,
  )

  let sent: object = {}

  /** Whether it is booked; `noStock` where a document has put the goods on stock already. */
  async function confirmReceipt(noStock: boolean): Promise<PurchaseOrder | undefined> {
    const booked = order.value
    if (!booked || saving.value) return undefined
    const { id, items, recentDocs } = booked
    const received = Object.fromEntries(items.map((line) => [line.id, arrived(line)]))
    const closing = noStock ? { noStock, intakeId: recentDocs[0]?.id } : {}
    // What nobody answered may be on stock already: it is asked for again as it was.
    if (!unanswered.value) sent = { received, ...closing }
    const isDone = await save(() => write(`/orders/${id}/receive`, { body: sent }))
    return isDone ? booked : undefined
  }

  return {
    open,
    order,
    saving,
    error,
    unanswered,
    openReceiptDialog,
    count,
    shown,
    lacksCards,
    confirmReceipt,
  }
}
