import { ref, shallowRef } from 'vue'
import { apiCall, apiPostRaw } from '@/core/api/client'
import { compressPhoto } from '@/media/compressPhoto'
import { linkInvoice } from '../../acts/linkInvoice'
import type { InvoiceLoadResult, PurchaseDocument } from '../../records'
import { lineFromReading } from '../lines/intakeLine'
import { filesForm, type DocumentReading } from './useDocumentReading'
import type { IntakeForm } from '../useIntakeForm'
import type { IntakeGoods } from '../lines/useIntakeGoods'

type Verification = Required<InvoiceLoadResult>['draft']

/** Invoices come from the state's system, once it is clear which one is meant. */
export function useInvoiceReading(form: IntakeForm, goods: IntakeGoods, reading: DocumentReading) {
  const { files, read } = reading
  /** What the server still has to know before it gets the invoice. */
  const needs = shallowRef<Pick<InvoiceLoadResult, 'reason' | 'draft'>>()
  /** As it is typed from the printout. */
  const invoiceNumber = ref('')
  const grossTotal = ref<number | null>(null)
  /** The document that booked it before. */
  const already = shallowRef<InvoiceLoadResult['already']>()
  const openWz = shallowRef<Required<InvoiceLoadResult>['openWz']>([])

  function apply(result: InvoiceLoadResult) {
    const { status, reason, draft, receipt, lines = [] } = result
    const isWanting = status === 'needs'
    needs.value = isWanting ? { reason, draft } : undefined
    invoiceNumber.value = draft?.invoiceNumber ?? ''
    grossTotal.value = draft?.grossTotal ?? null
    already.value = status === 'already' ? result.already : undefined
    if (isWanting) return
    form.setHead(receipt ?? null)
    files.value = []
    openWz.value = (status === 'loaded' && result.openWz) || []
    const read = status === 'already' ? [] : lines
    form.setLines(read.map((line) => lineFromReading(line, goods.cards.value, { priced: false })))
  }

  const load = () =>
    read(async () => {
      if (!files.value.length) return
      const photos = await Promise.all(
        files.value.map((file) => compressPhoto(file, 4000, 0.88, { maxBytes: 3.5 * 1024 * 1024 })),
      )
      apply(await apiPostRaw('/market-intake/invoice-load', filesForm(photos)))
    })

  /** Asks for the invoice of a scanned code, or again for the one that was found. */
  function verify(scanned?: string) {
    const qrUrl = scanned ?? needs.value?.draft?.qrUrl
    if (!qrUrl) return
    return read(async () => {
      const body: Verification = {
        qrUrl,
        invoiceNumber: invoiceNumber.value.trim() || null,
        grossTotal: grossTotal.value,
      }
      apply(await apiCall('/market-intake/invoice-verify', { method: 'POST', body }))
    })
  }

  /** The goods came in with this delivery: the invoice only settles it. */
  async function settle({ id }: Pick<PurchaseDocument, 'id'>): Promise<boolean> {
    const ksefInvoiceId = form.head.value?.ksefId
    let isDone = false
    if (!ksefInvoiceId) return isDone
    await read(async () => {
      await linkInvoice(id, ksefInvoiceId)
      isDone = true
    })
    return isDone
  }

  return { needs, invoiceNumber, grossTotal, already, openWz, load, verify, settle }
}
