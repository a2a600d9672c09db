import { computed, ref, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import type { StockProduct } from '../records'
import type { PurchaseOrder, PurchaseOrderLine } from './records'

/** The stock cards on which the goods of a line may arrive: those in its own unit. */
export function useProductLinks(
  orders: () => readonly PurchaseOrder[] | undefined,
  reload: () => Promise<unknown>,
) {
  const { running: linking, error, run: save } = useTask()
  /** All cards are much to read for orders of which each line has its own. */
  const isNeeded = ref(false)
  const cards = useLiveAnswer(
    async (isAsked) => (isAsked ? apiCall<readonly StockProduct[]>('/products') : undefined),
    { chosen: isNeeded },
  )
  const products = cards.answer

  /** For a dialog that opens: what failed before is asked for again. */
  function loadProducts() {
    cards.failure.value = ''
    if (!isNeeded.value) isNeeded.value = true
    else if (!products.value) void cards.load()
  }

  const linkError = computed({
    get: () => error.value || cards.failure.value,
    set: (text) => (error.value = cards.failure.value = text),
  })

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
    const isLinked = () =>
      !!orders()?.some(({ items }) =>
        items.some((line) => line.id === lineId && line.productId === productId),
      )
    const change = () => apiCall(path, { method: 'PATCH', body: { productId } })
    const isDone = await save(() => changeOrLook(change(), reload, isLinked))
    if (isDone) await reload()
    return isDone
  }

  const unread = computed(() => !products.value && !cards.loading.value)

  return { candidates, loadProducts, unread, link, linking, linkError }
}
