import { ref, shallowRef } from 'vue'
import type { OrderSession } from '../order/useOrderSession'
import type { ReceiptSummary } from '../records'

export interface Closing {
  receipts: ReceiptSummary[]
  /** It was the party's last payment. */
  sessionClosed: boolean
}

/** What was paid, to be read out to the guests: also when they were the party's last. */
export function useReceiptSummary(session: OrderSession) {
  const { host, open, staysOpen, leaveIfEnded, change } = session
  const receipts = shallowRef<ReceiptSummary[]>([])
  const summaryOpen = ref(false)
  let sessionClosed = false

  /**
   * Takes a payment and shows its receipts. That the party has paid is heard at once, often before
   * the receipts are here, and must not close the dialog under them.
   */
  async function settle(pay: () => Promise<Closing>) {
    const { sessionId } = host
    staysOpen.value = true
    const paid = await change('close', async () => {
      const closing = await pay()
      // Over another party's order they would only mislead.
      if (!open.value || sessionId !== host.sessionId) return
      receipts.value = closing.receipts
      sessionClosed = closing.sessionClosed
      summaryOpen.value = true
    })
    if (!paid && sessionId === host.sessionId) dismiss()
  }

  function dismiss() {
    summaryOpen.value = false
    staysOpen.value = false
    if (sessionClosed) open.value = false
    else leaveIfEnded()
    sessionClosed = false
  }

  return { receipts, summaryOpen, settle, dismiss }
}
