import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { isNative } from '@/core/api/device'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { printPurchaseOrder } from '@/stock/orders/printPurchaseOrder'
import { openPrintWindow } from '@/device/print/printWindow'
import { purchaseOrderDocFrom } from './orderDocuments'
import { generationNotice } from './orderTexts'
import type { OrderGenerationResult, PurchaseOrder, PurchaseOrderPrintData } from './records'
import type { usePurchaseOrders } from './usePurchaseOrders'

/** What is done with whole orders, one thing at a time. */
export function useOrderActs(purchase: ReturnType<typeof usePurchaseOrders>) {
  const { board, orders, load, show, saveAll } = purchase
  const labels = useLabels()
  const router = useRouter()
  const { write } = createRepeatableWrite()
  /** The order that something is being done with, or "all". */
  const busy = ref('')

  const find = (id: string) => orders.value?.find((order) => order.id === id)

  /** Whether it is done. Typed amounts are stored first, and without them nothing is done. */
  async function act(id: string, work: () => Promise<unknown>): Promise<boolean> {
    if (busy.value) return false
    busy.value = id
    board.failure.value = ''
    try {
      if (!(await saveAll())) return false
      await work()
      return true
    } catch (error) {
      board.refuse(error)
      return false
    } finally {
      busy.value = ''
    }
  }

  /** Fills the drafts from the shopping list. */
  const generatePurchaseOrders = (replaceDrafts: boolean) =>
    act('all', async () => {
      // Asked for twice, it finds nothing new: each need is ordered once.
      const reply = await apiCall<OrderGenerationResult | PurchaseOrder[]>('/orders/generate', {
        method: 'POST',
        body: { replaceDrafts },
      })
      const result = Array.isArray(reply) ? { orders: reply } : reply
      if (Array.isArray(result.orders)) show(result.orders)
      else await load()
      const notice = generationNotice(labels, result, replaceDrafts)
      if (notice) tell(notice)
    })

  function tell({ text, isWarning }: { text: string; isWarning: boolean }) {
    const toList = { text: labels.NAV_SHOPPING, run: () => router.push('/shopping?tab=radar') }
    showNotice({
      text,
      kind: 'orders-generated',
      color: isWarning ? 'warning' : 'success',
      timeout: isWarning ? 12_000 : 6000,
      // At the top it would lie on the name of the next dialog.
      low: !isWarning,
      actions: isWarning ? [toList] : [],
    })
  }

  /** Shows the paper for the supplier; with `isSending` the order counts as sent from then on. */
  async function openOrderDocument({ id, status }: PurchaseOrder, isSending: boolean) {
    // The browser lets a window open only within the tap.
    const target = openPrintWindow()
    if (!target && !isNative()) return board.refuse(new Error('POPUP_BLOCKED'))
    const isDone = await act(id, async () => {
      const data = await apiCall<PurchaseOrderPrintData>(`/orders/${id}/document`)
      const show = () =>
        printPurchaseOrder(purchaseOrderDocFrom(labels, data), labels.PROD_PRINT, target)
      // A window closes again when the order isn't sent; what lies over the phone's page can't.
      if (target) show()
      if (isSending && status === 'draft') {
        await changeOrLook(write(`/orders/${id}/send`), load, () => find(id)?.status === 'sent')
      }
      if (!target) show()
      if (isSending) await load()
    })
    if (!isDone) target?.close()
  }

  const cancel = ({ id }: PurchaseOrder) =>
    act(id, async () => {
      await changeOrLook(write(`/orders/${id}/cancel`), load, () => !!orders.value && !find(id))
      await load()
    })

  return { busy, act, generatePurchaseOrders, openOrderDocument, cancel }
}
