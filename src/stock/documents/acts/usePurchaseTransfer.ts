import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { TransferRow } from '../../transfers/transferPlan'
import { useTransferTargets } from '../../transfers/useTransferTargets'
import type { PurchaseTransfers } from '../records'

/** Passes goods of a purchase on to other venues, through the one dialog for that. */
export function usePurchaseTransfer() {
  const labels = useLabels()
  /** None for those who don't send goods away, and outside a network. */
  const targets = useTransferTargets()
  const isOpen = ref(false)
  const loading = ref(false)
  const purchaseId = ref('')
  const rows = shallowRef<readonly TransferRow[]>([])

  /** Opens it where something is left to pass on; else gives the text that says why not. */
  async function begin(id: string): Promise<string> {
    if (loading.value) return ''
    loading.value = true
    try {
      const reply = await apiCall<PurchaseTransfers>(`/stock-transfers/purchase/${id}`)
      purchaseId.value = id
      rows.value = reply.rows
      isOpen.value = reply.rows.length > 0
      return isOpen.value ? '' : labels.TRANSFER_NOTHING_LEFT
    } catch (error) {
      return errorText(labels, error)
    } finally {
      loading.value = false
    }
  }

  return { targets, isOpen, loading, purchaseId, rows, begin }
}
