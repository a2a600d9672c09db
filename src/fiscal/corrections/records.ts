type CorrectionKind = 'return' | 'complaint' | 'mistake'

export interface CorrectableLine {
  receiptItemId: string
  name: string
  /** As sold. */
  qty: number
  unitPriceGrosze: number
  valueGrosze: number
  /** Given back by earlier corrections. */
  correctedQty: number
  remainingQty: number
}

/** A receipt with what can still be given back of it. */
export interface CorrectableReceipt {
  receiptId: string
  number: number
  documentRef: string
  /** By the venue's clock: "YYYY-MM-DD HH:MM". */
  saleDate: string
  soldByName?: string
  lines: CorrectableLine[]
  serviceCharge?: { name: string; grossGrosze: number; returnedGrosze: number }
}

/** What the guest gets back. Its value is up to the server. */
export interface ReceiptCorrection {
  kind: CorrectionKind
  lines: { receiptItemId: string; qty: number }[]
  reason: string
  refundMethod: 'cash' | 'none'
  protocolSigned: boolean
  /** The goods can be sold again. */
  stockBack: boolean
}

export interface CorrectionEntry {
  id: string
  kind: CorrectionKind
  grossGrosze: number
  vatGrosze: number
  documentRef: string
  refundMethod: 'cash' | 'card' | 'transfer' | 'none'
  lines: { qty: number; name: string }[]
  reason: string
  createdByName: string
  soldByName?: string
  protocolSigned: boolean
}

/** The corrections of one month. */
export interface CorrectionRegister {
  from: string
  to: string
  count: number
  totalGrosze: number
  rows: CorrectionEntry[]
}
