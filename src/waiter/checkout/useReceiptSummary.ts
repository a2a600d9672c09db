import { ref, shallowRef, watch } from 'vue'
import { confirmDone, showNotice } from '@/components/notices/notices'
import { outcomeUnknown } from '@/core/api/errors'
import { joined } from '@/core/i18n/joined'
import { useLabels } from '@/core/i18n/labels'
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
  const { host, open, order, staysOpen, paying, error, load, leaveIfEnded, change } = session
  const labels = useLabels()
  const receipts = shallowRef<ReceiptSummary[]>([])
  const summaryOpen = ref(false)
  let sessionClosed = false
  let attempts = 0
  /** A payment of which nobody knows yet whether it went through. */
  let doubted: { sessionId: string; payable: Payable } | undefined

  function tellPaid({ name }: Payable) {
    confirmDone(`${joined(host.tableLabel, name)}: ${labels.ORDER_BILL_PAID}`, 6000)
  }

  // Known once the network is back; with the last payment, the dialog closes in the same moment.
  watch(
    order,
    () => {
      if (!doubted || paying.value || doubted.sessionId !== host.sessionId) return
      const { payable } = doubted
      if (!payable.isPaid()) return
      doubted = undefined
      error.value = ''
      tellPaid(payable)
    },
    { flush: 'sync' },
  )

  /**
   * Takes a payment and shows its receipts. That the party has paid is heard at once, often before
   * the receipts are here, and must not close the dialog under them.
   */
  async function settle(pay: () => Promise<Closing>, payable: Payable) {
    const { sessionId } = host
    const { name, isPaid } = payable
    doubted = undefined
    const attempt = ++attempts
    staysOpen.value = true
    let refused = false
    const paid = await change('close', async () => {
      paying.value = true
      const closing = await pay()
        .catch((failure: unknown) => {
          refused = !outcomeUnknown(failure)
          throw failure
        })
        .finally(() => (paying.value = false))
      // Over another party's order they would only mislead.
      if (!open.value || sessionId !== host.sessionId) return
      receipts.value = closing.receipts
      sessionClosed = closing.sessionClosed
      summaryOpen.value = true
    })
    if (paid || sessionId !== host.sessionId) return
    const reason = error.value
    await load({ silentBackground: true }).catch(() => undefined)
    if (attempt !== attempts) return
    if (isPaid()) {
      // What would say so has left the screen, and cash may lie in a hand.
      error.value = ''
      // A colleague was quicker; or the money is booked, and only the answer was lost. Why a manager may
      // only look on is said by the lock itself.
      if (refused && reason) {
        const bill = joined(host.tableLabel, name)
        showNotice({ text: [bill, reason], color: 'error', timeout: 0 })
      } else tellPaid(payable)
    } else if (!refused) doubted = { sessionId, payable }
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
