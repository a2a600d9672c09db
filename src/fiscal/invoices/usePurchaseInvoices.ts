/*
 * Reads the list of purchase invoices and keeps beside it the one that is open in full. Opening
 * fetches the invoice by its id, and marking changes its status and then reads the list again.
 * Failures of reading and opening share one place, while a failed marking has its own error.
 */
import { reactive, ref } from 'vue'
import { useActs } from '@/components/useActs'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import type { KsefPurchaseInvoice } from './records'

const most = 200

/** What suppliers have sent, and the one of it that is open. */
export function usePurchaseInvoices() {
  const failing = useBoardFailure()
  const { answer, loading, load } = useLiveAnswer(
    () => apiCall<readonly KsefPurchaseInvoice[]>('/ksef/purchases', { query: { limit: most } }),
    { failing },
  )
  const shown = ref<KsefPurchaseInvoice>()
  const isOpen = ref(false)
  const { busy: opening, act } = useActs(() => undefined, failing)
  const { running: marking, error: markError, begin, run } = useTask()

  /** Two taps may ask for two invoices: the one that is tapped last is shown. */
  let wanted = ''
  function open({ id }: KsefPurchaseInvoice) {
    wanted = id
    return act(id, async () => {
      const invoice = await apiCall<KsefPurchaseInvoice>(`/ksef/purchases/${id}`)
      if (wanted !== id) return
      begin()
      shown.value = invoice
      isOpen.value = true
    })
  }

  // If the answer is lost, the list that was read again decides: the change counts as made when
  // this id has the wanted status there.
  async function mark(status: 'received' | 'ignored') {
    const invoice = shown.value
    if (!invoice) return
    await run(async () => {
      const path = `/ksef/purchases/${invoice.id}/status`
      const request = apiCall(path, { method: 'PATCH', body: { status } })
      const isMarked = (one: KsefPurchaseInvoice) => one.id === invoice.id && one.status === status
      await changeAndRead(request, load, () => answer.value?.some(isMarked) ?? false)
      // Spread from the opened invoice and not taken from the list, whose entries come without
      // `lines`.
      shown.value = { ...invoice, status }
    })
  }

  return reactive({
    invoices: answer,
    loading,
    failure: failing.failure,
    load,
    opening,
    open,
    shown,
    isOpen,
    marking,
    markError,
    mark,
  })
}
