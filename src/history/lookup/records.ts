export type OrderKind = 'table' | 'bar' | 'delivery' | 'pickup' | 'counter'

/** The numbers under which a receipt is known: the printer's, its print's and the system's own. */
export interface ReceiptNumbers {
  receiptNo?: number | string | null
  printNo?: number | string | null
  number?: number | string | null
}

/** An order of a past or present day, with what it can be found by. */
export interface OrderLookupEntry {
  sessionId: string
  at: string
  kind: OrderKind
  number?: number | string | null
  /** The table or the bar stool. */
  place?: string | null
  guestName?: string | null
  /** All dishes in one line. */
  dishes: string
  takenBy: string[]
  total: number
  cancelled: boolean
  receipts: ReceiptNumbers[]
}

export interface LookupLine {
  qty: number
  name: string
  portionName?: string | null
  status: string
  unitPrice: number
  options: { group?: string | null; name: string; priceDelta?: number | null }[]
  removals: string[]
  note?: string | null
  cancelReason?: string | null
  at: string
  /** A name; "morenta" when the guest ordered in the guest app. */
  takenBy?: string | null
}

export interface LookupPayment {
  charge?: string | null
  kind?: string | null
  method?: string | null
  paidAt?: string | null
}

export interface LookupReceipt extends ReceiptNumbers {
  id: string
  at: string
  total: number
  method?: string | null
  issuedByName?: string | null
  status: string
}

/** One order with all that is known of it. */
export interface OrderLookupRecord {
  kind: OrderKind
  number?: number | string | null
  place?: string | null
  openedAt: string
  guestName?: string | null
  guestPhone?: string | null
  address?: string | null
  lines: LookupLine[]
  packagingFee?: number | null
  bagFee?: number | null
  deliveryFee?: number | null
  total: number
  payment?: LookupPayment | null
  receipts: LookupReceipt[]
  /** When the ticket that goes along with a takeout order was printed. */
  bonPrintedAt?: string | null
}
