/*
 * Asks the printer how it is, by the path of its family, and sorts the outcome into the kinds of
 * `PrinterState`, from which the warning follows. A failed request is an outcome too: `ask`
 * returns it as `emulator` or `error` instead of rejecting.
 */
import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import {
  loadPrinterFamily,
  normalizePosnetStatus,
  printerPaths,
  type PrinterFamily,
} from '../printerFamily'
import type { FiscalPrinterStatus, PosnetPrinterState } from '../records'
import { printerWarning, type PrinterState } from './printerWarning'

/** How the venue's printer is, asked when somebody wants to know. */
export function usePrinterState() {
  const family = ref<PrinterFamily>()

  async function ask(): Promise<PrinterState> {
    // Kept after the first time, so later checks ask the printer alone.
    family.value ??= await loadPrinterFamily()
    try {
      const status =
        family.value === 'posnet'
          ? normalizePosnetStatus(await apiCall<PosnetPrinterState>(printerPaths.posnet))
          : await apiCall<FiscalPrinterStatus>(printerPaths.novitus)
      return { kind: 'ok', status }
    } catch (error) {
      // The error's message serves as its code; something thrown that is no `Error` gives an empty
      // one.
      const code = error instanceof Error ? error.message : ''
      return code === 'FISCAL_DEVICE_NOT_INSPECTABLE'
        ? { kind: 'emulator' }
        : { kind: 'error', code }
    }
  }

  const { answer, loading, load } = useLiveAnswer(ask)
  const state = computed<PrinterState>(() => answer.value ?? { kind: 'loading' })
  return { family, state, warning: computed(() => printerWarning(state.value)), loading, load }
}
