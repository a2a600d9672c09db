/*
 * Keeps the KSeF status and three lists of receipts and invoices, and reads them again after each
 * change made here. A change is sent first, then the fresh data is read, and a check on that data
 * tells whether it took effect when no answer came. Actions on receipts go through `act`, under a
 * key made of the action and the receipt's id. The lists also follow the live event for invoices,
 * which is how a pending invoice gets its final state.
 */
import { computed, reactive } from 'vue'
import { useActs } from '@/components/useActs'
import { useDialogAbout } from '@/components/useDialogAbout'
import { changeAndRead } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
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

/**
 * The lists are read together and replaced as one. If one request fails, the whole reading fails,
 * so a receipt can't be shown from a new list beside an invoice from an old one.
 */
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
  const failing = useBoardFailure()
  const { answer: status, load: loadStatus } = useLiveAnswer(
    () => apiCall<KsefStatus>('/ksef/status'),
    { failing },
  )
  const {
    answer: lists,
    loading,
    load: loadLists,
  } = useLiveAnswer(readLists, { follows: ['invoice.changed'], failing })
  /** Whether an invoice can be sent is as much a part of it as the receipts that wait for one. */
  const load = () => Promise.all([loadStatus(), loadLists()])
  const { write } = createRepeatableWrite()
  const { busy, act } = useActs(() => undefined, failing)
  // The invoice is looked up by id in the current lists, so an open dialog can show its new state
  // after they are read again.
  const dialog = useDialogAbout<KsefSalesInvoice>(({ id }) =>
    lists.value?.invoices.find((invoice) => invoice.id === id),
  )

  /** The receipt leaves this list. */
  function takeFrom<Reply>(
    from: 'candidates' | 'external',
    { receiptId }: KsefReceiptCandidate,
    change: Promise<Reply>,
  ) {
    // Lists that were not read prove nothing, so they count as "not gone" instead of as success.
    const isGone = () => lists.value?.[from].every((one) => one.receiptId !== receiptId) ?? false
    return changeAndRead(change, load, isGone)
  }

  /** Who writes the invoices, and the way into KSeF. */
  function changeStatus(change: Promise<unknown>, isMade: (now: KsefStatus) => boolean) {
    // Reads the status alone, as the lists don't depend on this change. A status that is missing
    // doesn't confirm it.
    return changeAndRead(change, loadStatus, () => !!status.value && isMade(status.value))
  }

  function issue(receipt: KsefReceiptCandidate) {
    const { receiptId } = receipt
    return act(`issue:${receiptId}`, async () => {
      // Must be taken before the request goes out. A buyer may have earlier invoices: with A known
      // before and A and B afterwards, B is the one that was just issued.
      const before = new Set(lists.value?.invoices.map(({ id }) => id))
      const request = write<KsefSalesInvoice>('/ksef/sales/issue', { body: { receiptId } })
      const answered = await takeFrom('candidates', receipt, request)
      // Without an answer it is the one that has come for this buyer.
      const isIts = (one: KsefSalesInvoice) =>
        !before.has(one.id) && one.buyerNip === receipt.buyerNip
      const invoice = answered ?? lists.value?.invoices.find(isIts)
      if (invoice) dialog.open(invoice)
    })
  }

  function markExternal(receipt: KsefReceiptCandidate) {
    const { receiptId, number } = receipt
    const told = fillText(labels.KSEF_EXTERNAL_DONE, { '%s': String(number) })
    // Kept as a function so that nothing is sent until `act` runs its callback.
    const request = () => write('/ksef/sales/external', { body: { receiptId } })
    return act(`mark:${receiptId}`, () => takeFrom('candidates', receipt, request()), told)
  }

  function unmark(receipt: KsefReceiptCandidate) {
    const path = `/ksef/sales/external/${receipt.receiptId}`
    const request = () => write(path, { method: 'DELETE' })
    // Shares its key with `markExternal`, since both move the same receipt, just in opposite
    // directions.
    return act(`mark:${receipt.receiptId}`, () => takeFrom('external', receipt, request()))
  }

  return reactive({
    status,
    changeStatus,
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

/**
 * Lets a component take `changeStatus` as a prop without repeating its signature.
 */
export type ChangeKsefStatus = ReturnType<typeof useSalesInvoices>['changeStatus']
