import type { OrderLineStatus } from '../waiter/records'

/** A packaging product that guests can be charged for. */
export interface PackagingPrice {
  productId: string
  name: string
  /** Gross, for one piece; without one it isn't charged. */
  guestPrice?: number | null
  /** The bag of a whole order. */
  bag: boolean
  /** The menu's categories that use it, and how many pieces for one dish. */
  categories: { name: string; qty: number }[]
}

export interface PackagingPriceList {
  items: PackagingPrice[]
  /** Why nothing can be charged: "plu" for a venue with a till of its own, else its printer. */
  blocked?: string | null
}

/** "ready": everything is made and waits for the guest or the courier; "delivering": on its way. */
export type TakeoutStatus =
  'placed' | 'preparing' | 'ready' | 'delivering' | 'collected' | 'cancelled'

/** An order that is called by its number: sold at the counter, picked up or brought. */
export interface TakeoutOrder {
  /** The key of every request about the order. */
  sessionId: string
  channel: 'counter' | 'pickup' | 'delivery'
  serveMode: 'here' | 'togo'
  status: TakeoutStatus
  /** The order's number; that of a pager, when the guest has one. */
  pickupCode: string
  /** When it is due. */
  slotAt: string
  createdAt?: string
  /** When the kitchen starts an order that is due later. */
  prepStartAt?: string
  /** Dishes with their packaging, without the bag and the delivery. */
  orderTotal: number
  bagFee?: number
  deliveryFee?: number
  /**
   * Whoever pays "at_register" or "on_pickup" owes the counter until `paidAt`. "at_door", the courier
   * takes the money; everybody else has paid.
   */
  payment: 'at_register' | 'on_pickup' | 'at_door' | 'online' | 'aggregator'
  paidAt?: string | null
  paidMethod?: 'cash' | 'card' | null
  chargedAmount?: number
  /** Whoever collects it has to show that it is theirs. */
  needsPickupCheck: boolean
  pickupVerifiedAt?: string | null
  pickupVerifyMethod?: 'qr' | 'pin' | 'manual' | null
  /** "pending": the guest wants to cancel, and the kitchen hasn't decided yet. */
  guestCancelState?: 'pending' | null
  contactName?: string
  contactPhone?: string
  addressLine?: string
  addressCity?: string
  /** A hint for the courier. */
  addressNote?: string
  /** The platform that sent the order; "own" or nothing for the venue's own ones. */
  provider?: string | null
  /** The order's number there. */
  externalNo?: string
  bonPrintedAt?: string | null
  /** Why the last ticket for the bag wasn't printed. */
  bonError?: string | null
  items: TakeoutLine[]
}

export interface TakeoutLine {
  menuItemId: string
  qty: number
  name: string
  portionName?: string
  options: string[]
  removals: string[]
  note?: string
  status: OrderLineStatus
}
