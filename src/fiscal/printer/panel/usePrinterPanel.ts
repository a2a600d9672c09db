import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { useRouter } from 'vue-router'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels } from '@/core/session/channels'
import { managesReceipts } from '../../fiscalRights'
import { familyOf, printerPaths, type PrinterFamily } from '../../printerFamily'
import type {
  CashMovement,
  DrawerCash,
  DrawerLogEntry,
  FiscalReportCheck,
  FiscalTotals,
  PrinterRepositoryState,
  PrinterServiceInfo,
} from '../../reports/records'
import { useReportFlow } from '../../reports/useReportFlow'
import { isPeriod, type Period } from './printerFigures'

const panelPages: Record<PrinterFamily, string> = {
  novitus: '/manager/printer',
  posnet: '/manager/printer-posnet',
}

interface PanelRecords {
  totals: FiscalTotals
  cash?: number | null
  log?: readonly DrawerLogEntry[]
  /** Whether guests are still served; unknown when nobody could say. */
  isOpen?: boolean
  repository?: PrinterRepositoryState
  service?: PrinterServiceInfo
}

interface PanelQuestion {
  title: string
  message: string
  confirm: string
  act: () => unknown
}

const codeOf = (error: unknown) => (error instanceof Error ? error.message : '')

/** A figure that can't be read leaves its place empty; the others stand. */
async function orNothing<Answer>(path: string): Promise<Answer | undefined> {
  try {
    return await apiCall<Answer>(path)
  } catch {
    return undefined
  }
}

/**
 * The venue's printer, as the manager works with it. Both families of printers take the same orders;
 * only one has a memory that can be asked for papers, and tells how they reach the tax office.
 */
export function usePrinterPanel(family: PrinterFamily) {
  const labels = useLabels()
  const auth = useAuthStore()
  const router = useRouter()
  const base = printerPaths[family]
  const manages = computed(() => managesReceipts(auth))

  const failing = useBoardFailure()
  const loadingFailed = ref('')

  async function readFigures(): Promise<PanelRecords> {
    const totals = await apiCall<FiscalTotals>(`${base}/totals`)
    const [cash, log, check, repository, service] = await Promise.all([
      manages.value ? orNothing<DrawerCash>(`${base}/cash`) : undefined,
      manages.value ? orNothing<DrawerLogEntry[]>(`${base}/drawer/log`) : undefined,
      orNothing<FiscalReportCheck>(`${base}/report-check`),
      family === 'novitus' ? orNothing<PrinterRepositoryState>(`${base}/repository`) : undefined,
      family === 'novitus' ? orNothing<PrinterServiceInfo>(`${base}/service-info`) : undefined,
    ])
    return { totals, cash: cash?.cash, log, isOpen: check?.open, repository, service }
  }

  /**
   * "none": the venue has no printer yet, and receipts are only played. "elsewhere": it has one of the
   * other family, whose page takes the place of this one.
   */
  async function read(): Promise<PanelRecords | 'none' | 'elsewhere'> {
    try {
      const records = await readFigures()
      loadingFailed.value = ''
      return records
    } catch (error) {
      loadingFailed.value = codeOf(error)
      if (loadingFailed.value !== 'FISCAL_DEVICE_NOT_INSPECTABLE') throw error
      const own = familyOf(await loadVenueChannels())
      if (own === family) return 'none'
      // Whoever searched for a place on this page finds it there.
      await router.replace({ path: panelPages[own], query: router.currentRoute.value.query })
      return 'elsewhere'
    }
  }

  const { answer, loading, load, show } = useLiveAnswer(read, { failing })
  const figures = computed(() => (typeof answer.value === 'object' ? answer.value : undefined))

  const { write } = createRepeatableWrite()
  const busy = ref('')
  /** Nobody knows whether cash was moved: only the same order, given again, can't move it twice. */
  const unanswered = ref('')
  const actFailure = useBoardFailure(undefined, Infinity)

  async function act(key: string, request: () => Promise<unknown>, told: string) {
    if (busy.value) return
    busy.value = key
    actFailure.failure.value = ''
    try {
      await request()
      unanswered.value = ''
      confirmDone(told, 5000)
      await secondTapOver()
    } catch (error) {
      unanswered.value = outcomeUnknown(error) ? key : ''
      actFailure.refuse(error)
    } finally {
      busy.value = ''
    }
  }

  const amount = ref<number | null>(null)

  const refuse = (code: string) => actFailure.refuse(new Error(code))

  function moveCash(key: string, movement: CashMovement) {
    if ('amount' in movement && !(movement.amount > 0)) return refuse('FISCAL_CASH_AMOUNT')
    const request = async () => {
      const { cash } = await write<DrawerCash>(`${base}/cash`, { body: movement })
      amount.value = null
      if (figures.value) show({ ...figures.value, cash })
    }
    return act(key, request, labels.PRINTER_CASH_DONE)
  }

  async function openDrawer() {
    await act('drawer', () => apiCall(`${base}/drawer`, { method: 'POST' }), labels.DRAWER_OPENED)
    const log = await orNothing<DrawerLogEntry[]>(`${base}/drawer/log`)
    if (log && figures.value) show({ ...figures.value, log })
  }

  function printPeriod(period: Period) {
    if (!isPeriod(period)) return refuse('FISCAL_REPORT_RANGE')
    const request = () => write(`${base}/reports/periodic`, { body: { ...period } })
    return act('periodic', request, labels.PRINTER_REPORT_DONE)
  }

  const printCashState = () =>
    act('cash-state', () => write(`${base}/reports/cash-state`), labels.PRINTER_REPORT_DONE)

  const printCopies = (day: string) =>
    act('copies', () => write(`${base}/copies`, { body: { day } }), labels.PRINTER_COPIES_DONE)

  const question = shallowRef<PanelQuestion>()
  const isAsking = ref(false)

  function ask(asked: PanelQuestion) {
    question.value = asked
    isAsking.value = true
  }

  function confirm() {
    isAsking.value = false
    question.value?.act()
  }

  const reports = useReportFlow(() => family, {
    done(kind) {
      actFailure.failure.value = ''
      confirmDone(
        kind === 'daily' ? labels.FISCAL_DAILY_REPORT_DONE : labels.PRINTER_REPORT_DONE,
        5000,
      )
      void load()
    },
    failed: refuse,
  })
  // Once the doors have closed, all cash may be taken out.
  watch(
    () => reports.isOpen,
    (_open, before) => before && load(),
  )

  return reactive({
    family,
    manages,
    figures,
    hasNoPrinter: computed(() => answer.value === 'none'),
    loading: computed(() => loading.value || answer.value === 'elsewhere'),
    loadFailure: failing.failure,
    /** The platform's service enters the address: nothing can be checked at the venue. */
    hasNoAddress: computed(() => loadingFailed.value === 'FISCAL_DEVICE_ADDRESS_MISSING'),
    load,
    failure: actFailure.failure,
    refuse,
    busy,
    unanswered,
    amount,
    moveCash,
    openDrawer,
    printPeriod,
    printCashState,
    printCopies,
    question,
    isAsking,
    ask,
    confirm,
    reports,
  })
}

export type PrinterPanelState = ReturnType<typeof usePrinterPanel>
