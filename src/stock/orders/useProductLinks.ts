import { onScopeDispose, shallowRef, watch } from 'vue'
import { useTask } from '@/core/api/useTask'
import { apiCall } from '@/core/api/client'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import type { StockProduct } from '../records'
import type { PurchaseOrder, PurchaseOrderLine } from './records'

/**
 * The stock cards on which the goods of a line may arrive: those in its own unit. Read once, and
 * only when some line lacks its card.
 */
export function useProductLinks(
  orders: () => readonly PurchaseOrder[] | undefined,
  reload: () => Promise<unknown>,
) {
  const products = shallowRef<readonly StockProduct[]>()
  const { running: linking, error: linkError, run: save } = useTask()
  let isAsked = false

  async function loadProducts() {
    if (isAsked) return
    isAsked = true
    const isTheirs = sameSession()
    try {
      const reply = await apiCall<StockProduct[]>('/products', { silentHours: true })
      if (isTheirs()) products.value = reply
    } catch {
      // The next list or dialog that needs them asks again.
      isAsked = false
    }
  }

  const forget = onSessionReset(() => {
    products.value = undefined
    isAsked = false
  })
  onScopeDispose(forget)
  const lacksCards = ({ status, items }: PurchaseOrder) =>
    status !== 'received' && items.some(({ productId }) => !productId)
  watch(orders, (list) => list?.some(lacksCards) && loadProducts(), { immediate: true })

  /** Undefined until the cards are known. */
  function candidates({ unit }: PurchaseOrderLine): readonly StockProduct[] | undefined {
    if (!products.value) return undefined
    return products.value.filter((product) => !product.unit || product.unit === unit)
  }

  /** Whether the goods of the line arrive on this card from now on. */
  async function link(orderId: string, lineId: string, productId: string | null) {
    if (!productId || linking.value) return false
    const path = `/orders/${orderId}/items/${lineId}`
    const isDone = await save(() => apiCall(path, { method: 'PATCH', body: { productId } }))
    if (isDone) await reload()
    return isDone
  }

  return { candidates, loadProducts, link, linking, linkError }
}
