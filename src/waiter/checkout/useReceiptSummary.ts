import { ref, shallowRef } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { outcomeUnknown } from '@/core/api/errors'
import { joined } from '@/core/i18n/joined'
import type { OrderSession } from '../order/useOrderSession'
import type { ReceiptSummary } from '../records'

interface Closing {
  receipts: ReceiptSummary[]
  /** It was the party's last payment. */
  sessionClosed: boolean
}

/** What the guests' money is taken for. */
interface Payable {
  /** Of one bill among several. */
  name?: string
  isPaid: () => boolean
}

/** What was paid, to be read out to the guests: also when they were the party's last. */
export function useReceiptSummary(session: OrderSession) {
  const { host, open, staysOpen, error, load, leaveIfEnded, change } = session
  const receipts = shallowRef<ReceiptSummary[]>([])
  const summaryOpen = ref(false)
  let sessionClosed = false

  /**
   * Takes a payment and shows its receipts. That the party has paid is heard at once, often before
   * the receipts are here, and must not close the dialog under them.
   */
  async function settle(pay: () => Promise<Closing>, { name, isPaid }: Payable) {
    const { sessionId } = host
    staysOpen.value = true
    let refused = false
    const paid = await change('close', async () => {
      const closing = await pay().catch((failure: unknown) => {
        refused = !outcomeUnknown(failure)
        throw failure
      })
      // Over another party's order they would only mislead.
      if (!open.value || sessionId !== host.sessionId) return
      receipts.value = closing.receipts
      sessionClosed = closing.sessionClosed
      summaryOpen.value = true
    })
    if (paid || sessionId !== host.sessionId) return
    const reason = error.value
    if (refused) await load({ silentBackground: true }).catch(() => undefined)
    if (refused && isPaid()) {
      // A colleague was quicker. What would say so has left the screen, and cash may lie in a hand.
      error.value = ''
      showNotice({ text: [joined(host.tableLabel, name), reason], color: 'error', timeout: 0 })
    }
    dismiss()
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
