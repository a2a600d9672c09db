/** Somebody has counted the cash that they took. */
export interface CashReconciliation {
  id: string
  name: string
  at: string
  expectedCash: number
  countedCash: number
  /** Below 0 when something is missing. */
  difference: number
  note?: string
}

/** The cash that the caller should hold. */
export interface CashClose {
  currencySymbol: string
  totals: { cashExpected: number }
  reconciliations: CashReconciliation[]
}

/** "cash", "card", and whatever else guests pay with. */
type PayCode = string

interface Takings {
  amount: number
  cashExpected: number
  byMethod: Record<PayCode, { amount: number }>
}

export interface CashReportPerson extends Takings {
  userId: string
  name: string
}

/** The takings of one day, read off its receipts. */
export interface CashReport {
  date: string
  currencySymbol?: string
  methods: PayCode[]
  totals: {
    amount: number
    count: number
    cashExpected: number
    byMethod: Record<PayCode, { amount: number; count: number }>
  }
  people: CashReportPerson[]
  /** What nobody here sold: self-service and online. */
  unattributed?: (Takings & { count: number }) | null
  reconciliations: CashReconciliation[]
  bySource: { source: string; amount: number }[]
  /** Beside the receipts. */
  tips?: { total: number; inApp: number } | null
  /** Already taken off the totals. */
  refundedCash: number
  refundedCashless: number
  netAfterRefunds?: number
}
