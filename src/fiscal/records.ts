/** What stands on a receipt when it comes out of the venue's printer, or waits for it. */
export interface ReceiptLine {
  id: string
  name: string
  qty: number
  unitPrice: number
  /** Taken off the whole line. */
  discount: number
  /** What the guest pays for the line. */
  value: number
  vatCode: 'A' | 'B' | 'C' | 'D' | 'E'
  /** A surcharge on the whole bill: the till has a key for it, and no code. */
  markup?: boolean
  /** The line's code on the venue's separate till. */
  plu: string | null
}

/**
 * A receipt as lists show it. "error": it did not print; "plu": punched on the venue's own till;
 * "emerg": punched on the backup till; any other is printed.
 */
export interface FiscalReceipt {
  id: string
  /** In the system; the printer counts for itself. */
  number: number
  receiptNo: string | null
  status: 'ok' | 'error' | 'plu' | 'emerg'
  total: number
  createdAt: string
  source: 'table' | 'counter' | 'takeout'
  channel?: 'pickup' | 'delivery'
  tableLabel?: string
  /** For a stool at the bar. */
  objectType?: 'bar'
  /** Of a bill that was split. */
  billNo?: number
  splitCount?: number
  /** "mixed": partly in cash, partly by card. */
  paidMethod: 'card' | 'cash' | 'mixed'
  buyerNip?: string
  invoicePrintedAt?: string
  errorKey?: string
  errorMessage?: string
  correctedGrosze: number
  canCopy: boolean
}

/** A receipt that somebody has to punch on the backup till. */
export interface EmergencyReceipt extends Pick<FiscalReceipt, 'id' | 'number' | 'total'> {
  missingPlu: number
  items: Pick<ReceiptLine, 'qty' | 'plu' | 'markup' | 'name' | 'value'>[]
}

/** Something that the printer's owner has to have looked after before it stops selling. */
export type PrinterHealthAlert =
  | { kind: 'memory'; freeKb: number }
  | { kind: 'reports' | 'ram'; done: number; limit: number }
  | { kind: 'inspection'; date: string; days: number }

interface LastReceipt {
  receiptNo: number | string | null
  /** The printer's own clock: "YYYY-MM-DD HH:MM". */
  at: string
  printNo: number
}

/** What the system holds as the last receipt, beside what the printer says. */
interface Agreement {
  ours?: { receiptNo: number | string | null; total: number; createdAt: string } | null
  /** False when the printer printed a receipt that the system doesn't hold as printed. */
  inSync?: boolean | null
}

/** How the venue's printer is, whatever its make. */
export interface FiscalPrinterStatus extends Agreement {
  identity: { model: string; firmware: string; supported: boolean }
  status: {
    online: boolean
    paperOut: boolean
    mechanismError: boolean
    busy: boolean
    /** False while it only practises; null when it doesn't say. */
    fiscalMode: boolean | null
    paperLow: boolean
  }
  lastReceipt: (LastReceipt & { state: 'open' | 'closed'; total: number }) | null
  /** What fits across the paper, in dots. */
  logoWidth?: number
}

/** The same as printers of the other family tell it. */
export interface PosnetPrinterState extends Agreement {
  model?: string
  version?: string
  mechanism?: string | null
  ready: boolean
  fiscal: boolean | null
  paperLow: boolean
  last?: (LastReceipt & { open: boolean; totalGrosze: number }) | null
  graphicWidth?: number
  header?: string
}
