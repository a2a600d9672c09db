/** One business day, visit by visit. Times of day are texts on the venue's clock. */
export interface DayJournal {
  /** YYYY-MM-DD. */
  day: string
  summary: JournalSummary
  rows: JournalVisit[]
}

export interface JournalSummary {
  visits: number
  /** The bills of the visits that began that day, paid or not, without tips. */
  revenue: number
  tips: number
  avgStayMin: number | null
  avgServeMin: number | null
  /** How many visits had one. */
  problems: number
}

export interface JournalVisit {
  sessionId: string
  channel: 'table' | 'bar' | 'counter' | 'pickup' | 'delivery'
  tableName: string | null
  stoolNo: number | null
  pickupCode: string | null
  /** The other company that sent the order. */
  provider: string | null
  partySize: number
  staffName: string | null
  courierName: string | null
  /** "cancelled" and "noshow" among others. */
  status: string
  /** A receipt came out, and nobody confirmed the money. */
  walkout: boolean
  /** Something took too long. */
  slow: boolean
  callUnanswered: boolean
  problem: boolean
  /** Payments that didn't go through. */
  payFailed: number
  startAt: string | null
  firstOrderAt: string | null
  paidAt: string | null
  /** To the courier. */
  handedOverAt: string | null
  /** Minutes, as all that end so; null where nobody knows. */
  stayMin: number | null
  billWaitMin: number | null
  callReactMin: number | null
  amount: number
  tip: number | null
  /** 0 while there is one bill for everybody. */
  splitCount: number
  items: JournalLine[]
  receipts: JournalReceipt[]
}

export interface JournalLine {
  name: string
  portionName: string | null
  qty: number
  note: string | null
  /** "bar", or a kitchen of any name. */
  station: string
  orderedAt: string | null
  readyAt: string | null
  servedAt: string | null
  /** From the order to the table. */
  serveMin: number | null
  slow: boolean
  amount: number
  cancelled: boolean
}

export interface JournalReceipt {
  id: string
  number: string
  billNo: number | null
  total: number
  /** A picture of it can be shown. */
  hasImage: boolean
}
