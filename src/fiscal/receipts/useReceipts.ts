/*
 * Holds together what the receipts page shows and does: the live list, the printer's state, the
 * report flow and the actions on single receipts. Actions go through `act`, which runs one at a
 * time and marks its key in `acting`; printing, retries and pictures differ in the work they hand
 * to it. After a retry both the list and the printer are read again, since either may have
 * changed. Rights decide whether reports and giving up the printer are offered.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useAuthStore } from '@/core/session/auth'
import { emergencyMode, loadEmergencyMode, switchEmergencyMode } from '../emergency/emergencyMode'
import { managesReceipts } from '../fiscalRights'
import { printerPaths } from '../printerFamily'
import type { FiscalReceipt } from '../records'
import { useReportFlow } from '../reports/useReportFlow'
import type { FiscalReceiptSpec } from './records'
import { usePrinterState } from './usePrinterState'

const listed = 100

/** The receipts of the last hours, the printer they come from, and what can be done about both. */
export function useReceipts() {
  const labels = useLabels()
  const auth = useAuthStore()
  const { write } = createRepeatableWrite()
  const manages = computed(() => managesReceipts(auth))

  const printer = reactive(usePrinterState())
  const onlyWithNip = ref(false)
  // Read again when the filter changes or one of the followed events comes in; without the filter,
  // `nip` is null rather than 0.
  const list = useLiveAnswer(
    (nip: boolean) =>
      apiCall<FiscalReceipt[]>('/fiscal/receipts', {
        query: { limit: listed, nip: nip ? 1 : null },
      }),
    {
      chosen: onlyWithNip,
      follows: ['fiscal.receipt_failed', 'fiscal.receipt_recovered', 'fiscal.pending_changed'],
    },
  )

  const { running, error, run } = useTask()
  /** What runs, such as "copy:" with the receipt's id: only its button shows progress. */
  const acting = ref('')

  function tell(text: string) {
    showNotice({ text, color: 'success' })
  }

  async function act(key: string, work: () => Promise<unknown>) {
    // A press while something runs is dropped and gives false, so `acting` keeps the key of the
    // work under way.
    if (running.value) return false
    acting.value = key
    const isDone = await run(work)
    acting.value = ''
    return isDone
  }

  function print(key: string, path: string) {
    return act(key, async () => {
      await write(path)
      tell(labels.FISCAL_COPY_DONE)
      // Still part of the work, so `running` stays true meanwhile and the guard in `act` drops the
      // second tap of a double tap, which would print another copy.
      await secondTapOver()
    })
  }

  // Until the family is known, the calls go to the Novitus path.
  const base = () => printerPaths[printer.family ?? 'novitus']

  const copyLast = () => print('copy-last', `${base()}/copy-last`)

  // A receipt with id 'a1' is copied at `/fiscal/posnet/receipts/a1/copy` for Posnet and at
  // `/fiscal/receipts/a1/copy` otherwise, not below the device's path as `copyLast` is.
  function copy({ id }: Pick<FiscalReceipt, 'id'>) {
    const from = printer.family === 'posnet' ? printerPaths.posnet : '/fiscal'
    return print(`copy:${id}`, `${from}/receipts/${id}/copy`)
  }

  /** The doors may have closed meanwhile: then there can be a daily report. */
  const refresh = () =>
    Promise.all([list.load(), printer.load(), manages.value && reports.refresh()])

  function retry({ id }: FiscalReceipt) {
    return act(`retry:${id}`, async () => {
      // Not awaited here: the promise itself goes to `changeOrLook`, together with the way to read
      // the list and to judge by it.
      const request = write<{ adopted?: boolean }>(`/fiscal/receipts/${id}/retry`)
      // Without an answer, the list tells whether it came out.
      const isPrinted = () =>
        !!list.answer.value?.some((one) => one.id === id && one.status !== 'error')
      // There may be no answer to take `adopted` from when the list had to tell; the empty object
      // then stands in and no notice is shown.
      const { adopted } = (await changeOrLook(request, list.load, isPrinted)) ?? {}
      // The frame says so of every receipt that came out after all; once is enough.
      const kind = 'fiscal.receipt_recovered'
      if (adopted) showNotice({ kind, text: labels.FISCAL_RECEIPT_ADOPTED, color: 'success' })
      await refresh()
    })
  }

  const detail = shallowRef<FiscalReceiptSpec>()
  const picture = ref('')

  function look({ id }: FiscalReceipt) {
    return act(`spec:${id}`, async () => {
      const spec = await apiCall<FiscalReceiptSpec>(`/fiscal/receipts/${id}/spec`)
      // Emptied before the new receipt is set, so the picture of the one looked at before never
      // stands beside it.
      picture.value = ''
      detail.value = spec
    })
  }

  function loadPicture({ id }: FiscalReceiptSpec) {
    return act(`img:${id}`, async () => {
      const { dataUrl } = await apiCall<{ dataUrl: string }>(`/fiscal/receipts/${id}/image`)
      // Meanwhile the details may have been closed or changed for another receipt; a late picture
      // is then dropped.
      if (detail.value?.id === id) picture.value = dataUrl
    })
  }

  // Without the right to manage receipts the flow gets no family, just as while the family isn't
  // known yet. A report that is done clears the error of an earlier attempt and has the printer's
  // state read again, without waiting for it.
  const reports = useReportFlow(() => (manages.value ? printer.family : undefined), {
    done(kind) {
      error.value = ''
      tell(kind === 'daily' ? labels.FISCAL_DAILY_REPORT_DONE : labels.PRINTER_REPORT_DONE)
      void printer.load()
    },
    failed: (text) => (error.value = text),
  })

  void loadEmergencyMode()
  // Goes through `act` too, so the printer can't be given up in the middle of a print or a retry
  // started here.
  const giveUpPrinter = () => act('emergency', () => switchEmergencyMode(true))

  // `reactive` unwraps the refs, so members are read without `.value`; destructuring the result
  // would cut the values off from later changes.
  return reactive({
    manages,
    printer,
    reports,
    receipts: list.answer,
    loading: list.loading,
    failure: list.failure,
    load: list.load,
    refresh,
    onlyWithNip,
    running,
    acting,
    error,
    act,
    tell,
    copyLast,
    copy,
    retry,
    detail,
    picture,
    look,
    loadPicture,
    canGiveUpPrinter: computed(() => manages.value && !emergencyMode.value?.on),
    giveUpPrinter,
  })
}

export type Receipts = ReturnType<typeof useReceipts>
