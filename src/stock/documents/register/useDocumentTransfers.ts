import { ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import type { StockTransfer } from '../../transfers/records'
import { usePurchaseTransfer } from '../acts/usePurchaseTransfer'
import type { PurchaseTransfers } from '../records'

/** What of a document's goods went to the network's other venues, and the way to send more. */
export function useDocumentTransfers(documentId: string) {
  const { begin, ...transfer } = usePurchaseTransfer()
  const transfers = shallowRef<readonly StockTransfer[]>([])
  /** What was sent, or why it couldn't be. */
  const notice = ref('')

  async function load() {
    if (!transfer.targets.value.length) return
    try {
      const reply = await apiCall<PurchaseTransfers>(`/stock-transfers/purchase/${documentId}`)
      transfers.value = reply.transfers
    } catch {
      // The document can be read without them.
    }
  }
  watch(transfer.targets, load, { immediate: true })

  async function start() {
    notice.value = ''
    notice.value = await begin(documentId)
  }

  function takeSent(summary: string) {
    if (summary) notice.value = summary
    void load()
  }

  return { ...transfer, transfers, notice, start, takeSent }
}
