/*
 * Reads the documents of one kind and month from the export address and either prints them or
 * saves them as CSV. Both ways run through the same task, so they share one busy state and one
 * error.
 */
import { ref } from 'vue'
import { useTask } from '@/core/api/useTask'
import { apiCall } from '@/core/api/client'
import { formatMonth } from '@/core/i18n/dates'
import { useLabels } from '@/core/i18n/labels'
import { saveTextFile } from '@/device/files/saveTextFile'
import { openPrintWindow } from '@/device/print/printWindow'
import { purchaseDocumentKinds } from '../documentKinds'
import type { PurchaseDocument, PurchaseDocumentKind } from '../records'
import { monthCsv } from './monthCsv'
import { printMonth } from './printMonth'

interface Month {
  kind: PurchaseDocumentKind
  month: string
}

/** A month's documents as the office wants them: on paper, or as a file for the accountant. */
export function useMonthFiles() {
  const labels = useLabels()
  const { running: busy, error, run: attempt } = useTask()
  // It keeps its last value when the work is over, so it says something only together with `busy`.
  const making = ref<'paper' | 'file'>('paper')

  const read = ({ kind, month }: Month) =>
    apiCall<PurchaseDocument[]>('/market-intake/export', { query: { month, kind } })

  async function print(month: Month) {
    making.value = 'paper'
    // Only within the tap does the browser let it open.
    const openedWindow = openPrintWindow()
    const done = await attempt(async () => {
      printMonth(labels, await read(month), month, openedWindow)
    })
    // The window was opened before anything was read, so a failed read would leave it behind
    // empty.
    if (!done) openedWindow?.close()
  }

  async function exportCsv(month: Month) {
    making.value = 'file'
    // The file is saved within the task too, so `busy` covers the saving as well as the reading.
    await attempt(async () => {
      const { title, file } = purchaseDocumentKinds[month.kind]
      const text = monthCsv(labels, await read(month))
      const name = `${file}-${month.month}.csv`
      await saveTextFile(text, name, `${labels[title]} — ${formatMonth(month.month)}`)
    })
  }

  return { busy, making, error, print, exportCsv }
}
