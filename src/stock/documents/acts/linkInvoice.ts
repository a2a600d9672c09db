import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import type { PurchaseDocument } from '../records'

/**
 * Settles a delivery with an invoice, or without one parts it from its own, and gives it as it is
 * then. What was linked although its answer got lost has not failed.
 */
export async function linkInvoice(
  deliveryId: string,
  ksefInvoiceId: string | null,
): Promise<PurchaseDocument> {
  const path = `/market-intake/${deliveryId}`
  const [act, body] = ksefInvoiceId ? ['settle', { ksefInvoiceId }] : ['unsettle']
  try {
    return await apiCall(`${path}/${act}`, { method: 'POST', body })
  } catch (error) {
    if (!outcomeUnknown(error)) throw error
    const found = await apiCall<PurchaseDocument>(path)
    if (found.ksefInvoiceId !== ksefInvoiceId) throw error
    return found
  }
}
