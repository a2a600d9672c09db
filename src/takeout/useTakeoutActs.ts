import type { Ref } from 'vue'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useActs } from '@/components/useActs'
import type { TakeoutOrder } from './records'
import { tellOrderCancelled } from './tellOrderCancelled'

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
  /** Without a record, the order has left the counter. */
  const asNow = (id: string) => orders.value.find(({ sessionId }) => sessionId === id)
  const numberOf = (id: string) => `#${asNow(id)?.pickupCode ?? ''}`
  async function showNext() {
    await reload()
    // The order's next step has come under the finger: once paid, it would be handed out, too.
    await secondTapOver()
  }
  const { busy, act } = useActs(showNext, failing, numberOf)
  const labels = useLabels()
  const { writeOrLook } = createRepeatableWrite()

  function changeStatus(
    { sessionId, pickupCode }: TakeoutOrder,
    status: 'collected' | 'delivering' | 'cancelled',
    reason?: string,
  ) {
    return act(sessionId, async () => {
      const path = `/takeout/${sessionId}/status`
      const body = { status, reason: reason || undefined }
      const isChanged = () => (asNow(sessionId)?.status ?? status) === status
      const wanted = { method: 'PATCH', body } as const
      const reply = await writeOrLook<StatusReply>(path, wanted, reload, isChanged)
      if (reply?.refundDrawerNotMoved) {
        failing.refuse(new Error('CANCEL_REFUND_DRAWER_FAILED'), `#${pickupCode}`)
      }
    })
  }

  function takePayment({ sessionId }: TakeoutOrder, method: 'cash' | 'card') {
    const isPaid = () => asNow(sessionId)?.paidMethod === method
    const wanted = { method: 'PATCH', body: { method } } as const
    return act(sessionId, () => writeOrLook(`/takeout/${sessionId}/paid`, wanted, reload, isPaid))
  }

  function printBon({ sessionId, bonPrintedAt }: TakeoutOrder) {
    const isPrinted = () => (asNow(sessionId)?.bonPrintedAt ?? null) !== (bonPrintedAt ?? null)
    return act(sessionId, async () => {
      try {
        await writeOrLook(`/takeout/${sessionId}/bon`, {}, reload, isPrinted)
      } catch (error) {
        // The order says by itself what became of its ticket.
        await reload()
        throw error
      }
    })
  }

  // Its card leaves the list while somebody packs it.
  onLive<{ sessionId: string; pickupCode?: string }>(
    'takeout.cancelled',
    ({ sessionId, pickupCode }) => {
      if (asNow(sessionId) && !busy.has(sessionId)) tellOrderCancelled(labels, pickupCode)
    },
  )

  return { busy, changeStatus, takePayment, printBon }
}
