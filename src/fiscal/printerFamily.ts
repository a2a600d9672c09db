import { defaultChannels, loadVenueChannels, type VenueChannels } from '@/core/session/channels'
import type { FiscalPrinterStatus, PosnetPrinterState } from './records'

/** Printers are spoken to in one of two ways; lists of receipts and retries are the same for both. */
export type PrinterFamily = VenueChannels['drawerPrinter']

/** Where the server takes the calls for a printer: `${printerPaths[family]}/drawer`. */
export const printerPaths = {
  novitus: '/fiscal/device',
  posnet: '/fiscal/posnet',
} as const satisfies Record<PrinterFamily, string>

/** The family of the venue's printer. Never fails. A screen asks once and keeps the answer. */
export async function loadPrinterFamily(): Promise<PrinterFamily> {
  return familyOf(await loadVenueChannels())
}

export function familyOf({ drawerPrinter }: Pick<VenueChannels, 'drawerPrinter'>): PrinterFamily {
  return drawerPrinter in printerPaths ? drawerPrinter : defaultChannels.drawerPrinter
}

/** Brings what a Posnet printer says of itself to the form that every screen reads. */
export function normalizePosnetStatus(state: PosnetPrinterState): FiscalPrinterStatus {
  const { mechanism, last, ours, inSync } = state
  return {
    identity: {
      model: state.model || 'POSNET',
      firmware: state.version ?? '',
      supported: true,
    },
    status: {
      online: true,
      paperOut: mechanism === 'paper',
      mechanismError: mechanism === 'cover' || mechanism === 'fault',
      busy: !state.ready,
      fiscalMode: state.fiscal,
      paperLow: state.paperLow,
    },
    lastReceipt: last
      ? {
          state: last.open ? 'open' : 'closed',
          receiptNo: last.receiptNo || null,
          at: last.at,
          printNo: last.printNo,
          total: last.totalGrosze / 100,
        }
      : null,
    ours,
    inSync,
  }
}
