/** Whether a fiscal report makes sense now. */
export interface FiscalReportCheck {
  open: boolean
  /** When the doors close today, as HH:MM. */
  until?: string
  /** False when nothing was sold since the last daily report. */
  sales: boolean
  openMinutesToday: number | null
}

export type FiscalReportKind = 'daily' | 'shift'

interface Takings {
  total: number
  receipts?: number
}

/** What the printer has taken since its last daily report, beside what was sold today. */
export interface FiscalTotals {
  printer: Takings & {
    /** The rate as a number, or as printers of one family write it: "23,00". */
    byLetter: { letter: string; rate?: number | string; gross: number }[]
    uniqueNumber?: string
    /** False while it only practises. */
    fiscal?: boolean
  }
  system: Takings & { byLetter: { letter: string; gross: number }[] }
  /** The printer's total less the system's. */
  difference: number
}

/** Cash put into the drawer or taken out of it, beside what guests pay. */
export type CashMovement =
  { direction: 'in' | 'out'; amount: number } | { direction: 'out'; all: true }

/** The cash in the drawer by the printer's own counter. */
export interface DrawerCash {
  cash: number
}

/** Somebody opened the drawer. */
export interface DrawerLogEntry {
  id: string
  userName: string
  at: string
}

/** How the printer sends its documents to the tax office. */
export interface PrinterRepositoryState {
  pending: number
  /** By the venue's clock: "YYYY-MM-DD HH:MM". */
  lastSentAt?: string
}

export interface PrinterServiceInfo {
  inspectionDate?: string
  /** Used so far. */
  paperMm?: number
  drawerOpenings?: number
}
