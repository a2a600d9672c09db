import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { printerPaths, type PrinterFamily } from '../printerFamily'
import type { FiscalReportCheck, FiscalReportKind } from './records'
import { canPrintDaily, canPrintShift, dailyHint, shiftHint, stillOpenText } from './reportRules'

interface ReportHost {
  /** The printer has printed it. */
  done(kind: FiscalReportKind): void
  /** Why it hasn't. */
  failed(text: string): void
}

/** A second tap on "print" isn't the answer to what came up in its place (ms). */
const readingTime = 500

const paths = { daily: 'daily-report', shift: 'reports/shift' } as const

/**
 * Daily and shift reports of the venue's printer. The host has its own buttons: `daily()` and
 * `shift()` ask, check with the server whether the report makes sense now, print it or say why not.
 * `<FiscalReportFlow :flow>` shows the questions.
 */
export function useReportFlow(family: () => PrinterFamily | undefined, host: ReportHost) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const check = shallowRef<FiscalReportCheck>()
  const kind = ref<FiscalReportKind>('daily')
  const asks = ref(false)
  /** Why a report isn't printed: nothing sold, or guests still come. */
  const refusal = ref<'empty' | 'open'>()
  let refusedAt = 0
  const busy = ref(false)
  /** Nobody knows whether this one was printed: asked for again, it isn't printed twice. */
  const unanswered = ref<FiscalReportKind>()

  const base = () => printerPaths[family() ?? 'novitus']

  async function refresh(): Promise<FiscalReportCheck | undefined> {
    const path = `${base()}/report-check`
    check.value = await apiCall<FiscalReportCheck>(path).catch(() => undefined)
    return check.value
  }

  function ask(asked: FiscalReportKind) {
    kind.value = asked
    asks.value = true
  }

  async function print() {
    const printed = kind.value
    try {
      await write(`${base()}/${paths[printed]}`)
      unanswered.value = undefined
      host.done(printed)
    } catch (error) {
      unanswered.value = outcomeUnknown(error) ? printed : undefined
      host.failed(errorText(labels, error))
    }
  }

  function refuse(reason: 'empty' | 'open') {
    refusal.value = reason
    refusedAt = Date.now()
  }

  async function printIfUseful() {
    if (unanswered.value !== kind.value) {
      const now = await refresh()
      if (now?.open && kind.value === 'daily') return refuse('open')
      if (now?.sales === false) return refuse('empty')
    }
    await print()
    void refresh()
  }

  async function confirm() {
    if (busy.value) return
    busy.value = true
    await printIfUseful()
    busy.value = false
    asks.value = false
  }

  /** While guests still come, a shift report tells what there is so far. */
  async function answerRefusal() {
    if (Date.now() - refusedAt < readingTime) return
    const printsShift = refusal.value === 'open' && canPrintShift(check.value)
    refusal.value = undefined
    if (!printsShift) return
    kind.value = 'shift'
    await confirm()
  }

  watch(family, (known) => known && refresh(), { immediate: true })
  // The daily report waits for the end of the day.
  onLive('presence.changed', () => family() && refresh())
  // No event tells that the doors have closed by the clock, or that something was sold.
  repeatEvery(60_000, () => family() && !canPrintDaily(check.value) && refresh())

  return reactive({
    kind,
    asks,
    refusal,
    busy,
    /** Whether guests still come; undefined while nobody knows. */
    isOpen: computed(() => check.value?.open),
    canDaily: computed(() => unanswered.value === 'daily' || canPrintDaily(check.value)),
    canShift: computed(() => unanswered.value === 'shift' || canPrintShift(check.value)),
    dailyHint: computed(() => dailyHint(check.value, labels)),
    shiftHint: computed(() => shiftHint(check.value, labels)),
    openText: computed(() => (check.value ? stillOpenText(check.value, labels) : '')),
    daily: () => ask('daily'),
    shift: () => ask('shift'),
    refresh,
    confirm,
    answerRefusal,
  })
}

export type ReportFlow = ReturnType<typeof useReportFlow>
