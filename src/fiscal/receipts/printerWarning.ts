import { noAnswerCodes } from '@/core/api/errors'
import type { LabelKey } from '@/core/i18n/labels'
import type { FiscalPrinterStatus } from '../records'

/** How the printer is, as far as it could be asked. */
export type PrinterState =
  | { kind: 'loading' }
  | { kind: 'ok'; status: FiscalPrinterStatus }
  /** The venue has no printer yet. */
  | { kind: 'emulator' }
  | { kind: 'error'; code: string }

/**
 * Nothing that anybody could mend at the printer: it has no address yet, or nobody could ask how it is,
 * since the server or the network is away or the server itself is in trouble.
 */
const notThePrinters: string[] = [
  'FISCAL_DEVICE_ADDRESS_MISSING',
  'INTERNAL_ERROR',
  ...Object.values(noAnswerCodes),
]

/** What keeps the printer from printing, or soon will, as words that say what to do. */
export function printerWarning(state: PrinterState): LabelKey | undefined {
  if (state.kind === 'error') {
    if (state.code === 'FISCAL_DEVICE_BUSY') return 'FISCAL_ERR_NO_REPLY'
    return notThePrinters.includes(state.code) ? undefined : 'FISCAL_ERR_OFFLINE'
  }
  if (state.kind !== 'ok') return undefined
  const { identity, status, inSync } = state.status
  if (!identity.supported) return 'FISCAL_ERR_NOT_SUPPORTED'
  if (status.paperOut) return 'FISCAL_ERR_PAPER'
  if (status.mechanismError) return 'FISCAL_ERR_MECHANISM'
  if (!status.online || status.busy) return 'FISCAL_ERR_NO_REPLY'
  if (inSync === false) return 'FISCAL_PRINTER_OUT_OF_SYNC'
  if (status.paperLow) return 'FISCAL_PAPER_LOW'
  return undefined
}
