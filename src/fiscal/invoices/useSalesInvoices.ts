import { computed, reactive } from 'vue'
import { useActs } from '@/components/useActs'
import { useDialogAbout } from '@/components/useDialogAbout'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import type { KsefReceiptCandidate, KsefSalesInvoice, KsefStatus } from './records'

interface Lists {
  invoices: readonly KsefSalesInvoice[]
  candidates: readonly KsefReceiptCandidate[]
  external: readonly KsefReceiptCandidate[]
}

async function readLists(): Promise<Lists> {
  const [invoices, candidates, external] = await Promise.all([
    apiCall<Lists['invoices']>('/ksef/sales'),
    apiCall<Lists['candidates']>('/ksef/sales/candidates'),
    apiCall<Lists['external']>('/ksef/sales/external'),
  ])
  return { invoices, candidates, external }
}

/** Receipts that companies want invoices for, and the invoices that came of them. */
export function useSalesInvoices() {
  const labels = useLabels()
  const { answer: status, load: loadStatus } = useLiveAnswer(() =>
    apiCall<KsefStatus>('/ksef/status'),
  )
  const failing = useBoardFailure()
  const {
    answer: lists,
    loading,
    load,
  } = useLiveAnswer(readLists, { follows: ['invoice.changed'], failing })
  const { write } = createRepeatableWrite()
  const { busy, act } = useActs(() => undefined, failing)
  const dialog = useDialogAbout<KsefSalesInvoice>(({ id }) =>
    lists.value?.invoices.find((invoice) => invoice.id === id),
  )

  /** The lists tell whether a change was made whose answer was lost. */
  async function change<Reply>(
    { receiptId }: KsefReceiptCandidate,
    from: 'candidates' | 'external',
    request: () => Promise<Reply>,
  ) {
    try {
      const reply = await request()
      await load()
      return reply
    } catch (error) {
      await load()
      const isThere = lists.value?.[from].some((one) => one.receiptId === receiptId) ?? true
      if (!outcomeUnknown(error) || isThere) throw error
    }
  }

  function issue(receipt: KsefReceiptCandidate) {
    const { receiptId } = receipt
    return act(`issue:${receiptId}`, async () => {
      const invoice = await change(receipt, 'candidates', () =>
        write<KsefSalesInvoice>('/ksef/sales/issue', { body: { receiptId } }),
      )
      if (invoice) dialog.open(invoice)
    })
  }

  function markExternal(receipt: KsefReceiptCandidate) {
    const { receiptId, number } = receipt
    const told = fillText(labels.KSEF_EXTERNAL_DONE, { '%s': String(number) })
    const request = () => write('/ksef/sales/external', { body: { receiptId } })
    return act(`mark:${receiptId}`, () => change(receipt, 'candidates', request), told)
  }

  function unmark(receipt: KsefReceiptCandidate) {
    const path = `/ksef/sales/external/${receipt.receiptId}`
    const request = () => write(path, { method: 'DELETE' })
    return act(`mark:${receipt.receiptId}`, () => change(receipt, 'external', request))
  }

  return reactive({
    status,
    loadStatus,
    isIssuer: computed(() => status.value?.invoiceIssuer === 'morenta'),
    lists,
    loading,
    failure: failing.failure,
    load,
    busy,
    issue,
    markExternal,
    unmark,
    dialog,
  })
}
