import type { Ref } from 'vue'
import { changeAndRead, changeOrLook } from '@/core/api/changeAndRead'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useActs } from '@/components/useActs'
import type { TakeoutOrder } from './records'

interface StatusReply {
  /** The money went back in the books, but the printer didn't take it out of its drawer. */
  refundDrawerNotMoved?: boolean
}

/**
 * What is done with an order at the counter. Each step happens once, also when its answer is lost: the
 * list then says whether it was done.
 */
export function useTakeoutActs(
  orders: Readonly<Ref<readonly TakeoutOrder[]>>,
  reload: () => Promise<unknown>,
  failing: BoardFailure,
) {
  const { busy, act } = useActs(async () => {
    await reload()
    // The order's next step has come under the finger: once paid, it would be handed out, too.
    await secondTapOver()
  }, failing)
  const { write } = createRepeatableWrite()
  /** Without a record, the order has left the counter. */
  const asNow = (id: string) => orders.value.find(({ sessionId }) => sessionId === id)

  function changeStatus(
    { sessionId }: TakeoutOrder,
    status: 'collected' | 'delivering' | 'cancelled',
    reason?: string,
  ) {
    return act(sessionId, async () => {
      const path = `/takeout/${sessionId}/status`
      const body = { status, reason: reason || undefined }
      const reply = await changeOrLook(
        write<StatusReply>(path, { method: 'PATCH', body }),
        reload,
        () => (asNow(sessionId)?.status ?? status) === status,
      )
      if (reply?.refundDrawerNotMoved) failing.refuse(new Error('CANCEL_REFUND_DRAWER_FAILED'))
    })
  }

  function takePayment({ sessionId }: TakeoutOrder, method: 'cash' | 'card') {
    const isPaid = () => asNow(sessionId)?.paidMethod === method
    return act(sessionId, () =>
      changeOrLook(
        write(`/takeout/${sessionId}/paid`, { method: 'PATCH', body: { method } }),
        reload,
        isPaid,
      ),
    )
  }

  function printBon({ sessionId, bonPrintedAt }: TakeoutOrder) {
    // The order says by itself what became of its ticket.
    const isPrinted = () => (asNow(sessionId)?.bonPrintedAt ?? null) !== (bonPrintedAt ?? null)
    return act(sessionId, () =>
      changeAndRead(write(`/takeout/${sessionId}/bon`), reload, isPrinted),
    )
  }

  return { busy, changeStatus, takePayment, printBon }
}
