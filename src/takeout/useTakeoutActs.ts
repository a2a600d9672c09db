import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useActs } from '@/components/useActs'
import type { TakeoutOrder } from './records'

interface StatusReply {
  /** The money went back in the books, but the printer didn't take it out of its drawer. */
  refundDrawerNotMoved?: boolean
}

/** What is done with an order at the counter. Each step happens once, also when its answer is lost. */
export function useTakeoutActs(reload: () => Promise<unknown>, failing: BoardFailure) {
  const { busy, act } = useActs(async () => {
    await reload()
    // The order's next step has come under the finger: once paid, it would be handed out, too.
    await secondTapOver()
  }, failing)
  const { write } = createRepeatableWrite()

  function changeStatus(
    { sessionId }: TakeoutOrder,
    status: 'collected' | 'delivering' | 'cancelled',
    reason?: string,
  ) {
    return act(sessionId, async () => {
      const path = `/takeout/${sessionId}/status`
      const body = { status, reason: reason || undefined }
      const reply = await write<StatusReply>(path, { method: 'PATCH', body })
      if (reply.refundDrawerNotMoved) failing.refuse(new Error('CANCEL_REFUND_DRAWER_FAILED'))
    })
  }

  function takePayment({ sessionId }: TakeoutOrder, method: 'cash' | 'card') {
    return act(sessionId, () =>
      write(`/takeout/${sessionId}/paid`, { method: 'PATCH', body: { method } }),
    )
  }

  function printBon({ sessionId }: TakeoutOrder) {
    return act(sessionId, async () => {
      try {
        await write(`/takeout/${sessionId}/bon`)
      } catch (error) {
        // The order says by itself what became of its ticket.
        await reload()
        throw error
      }
    })
  }

  return { busy, changeStatus, takePayment, printBon }
}
