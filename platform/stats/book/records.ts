import type { PaymentMethod } from '../../../src/waiter/records.ts'

/** What was ordered in one go: one dish, so many times. */
export interface VisitLine {
  menuItemId: string
  portionName?: string
  /** Of a whole portion: half of one takes half of its goods. */
  portionFactor?: number
  qty: number
  note?: string
  /** Of one, before any discount. */
  unitPrice: number
  /** Taken off the whole line. */
  discount: number
  discountKind?: 'option' | 'promotion' | 'staff'
  /** User id of whoever gave it. */
  discountBy?: string
  promotionId?: string
  cancelled?: boolean
  /** User id. */
  cancelledBy?: string
  /** Cancelled when it was made or poured already, and no loss was written down. */
  afterUse?: boolean
  orderedAt: string
  readyAt?: string
  servedAt?: string
  /** Which of the party's bills it stands on. */
  billNo?: number
  /** Number of the receipt that it stands on. */
  receiptNo?: number
}

/** One party of guests, from the door to the receipt: every figure is a sum over these. */
export interface Visit {
  id: string
  /** The business day, YYYY-MM-DD. */
  day: string
  /** Moments are ISO. */
  startAt: string
  channel: 'table' | 'bar' | 'counter' | 'pickup' | 'delivery'
  origin: 'reservation' | 'walkin' | 'guest'
  tableLabel?: string
  stoolNo?: number
  pickupCode?: string
  /** Of another company's application that the order came through. */
  provider?: string
  courierId?: string
  handedOverAt?: string
  partySize?: number
  /** User id of whoever served them. */
  staffId?: string
  /** The guests ordered by themselves. */
  self: boolean
  /** What most of it was paid with; "prepaid" before the venue had the order. */
  method?: PaymentMethod | 'prepaid'
  paidAt?: string
  tip?: number
  /** User id of whoever took the money, when it wasn't the one who served. */
  tipTakenBy?: string
  /** Added to a bill that isn't paid yet. */
  promisedTip?: number
  /** Packaging, bag, delivery and service; never a tip. */
  charges?: number
  splitCount?: number
  status: 'open' | 'closed' | 'cancelled' | 'noshow'
  /** A receipt came out, and nobody saw the money. */
  walkout?: boolean
  payFailed?: number
  callReactMin?: number
  callUnanswered?: boolean
  billWaitMin?: number
  lines: VisitLine[]
}
