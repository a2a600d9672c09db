/** How far a line has come. "pending_confirm": a guest ordered it and a waiter has to agree. */
export type OrderLineStatus =
  'pending_confirm' | 'new' | 'preparing' | 'ready' | 'served' | 'cancelled'

/** The guest at the table who ordered a line in the guest app. */
export interface Diner {
  name?: string
  dinerNo: number
}

export interface OrderLineOption {
  optionName: string
  /** An ingredient to leave out. */
  removal: boolean
}

/** One line of an order, as the waiter sees it. What isn't the case is left out. */
export interface OrderLine {
  id: string
  menuItemId: string
  name: string
  shortName?: string
  qty: number
  /** Major units, with the options. */
  unitPrice: number
  /** Off the whole line, in minor units. */
  discountMinor: number
  discountLabel?: { staff: boolean; name: string }
  status: OrderLineStatus
  /** Why a guest's line waits: the stock doesn't cover it, or the guest isn't near. */
  holdReason?: 'stock' | 'location'
  guestDistanceM?: number
  diner?: Diner
  /** The bill, which is also the seat, that the line belongs to. */
  billNo?: number
  paidAt?: string
  /** The guest's or waiter's words, or a label key. */
  cancelReason?: string
  /** A station was asked to agree to a cancellation. */
  cancelState?: 'pending' | 'approved'
  guestLang?: string
  portionName?: string
  options: OrderLineOption[]
  note?: string
  /** The note before it was translated. */
  noteOriginal?: string
  prepEtaMinutes?: number
}

export type PaymentMethod = 'cash' | 'card' | 'blik' | 'mixed' | 'morenta'

/** "seated" while guests are served. */
type SessionStatus = 'seated' | 'closed' | 'cancelled'

export interface SessionOrder {
  status: SessionStatus
  /** 0: nothing has been ordered yet. */
  orderTotal: number
  /** Oldest first; cancelled and paid ones stay. */
  items: OrderLine[]
  /** Number of bills; 0 while there is one for everybody. */
  splitCount: number
  closedBills: number[]
  issuedBills: number[]
  /** By bill number. */
  billNames: Record<string, string>
  billMethods: Record<string, PaymentMethod>
  receiptIssued: boolean
  serviceChargePct: number
  tipQuickAmounts: number[]
  /** Guests who joined the table in the guest app. */
  appGuests: number
  objectType: 'table' | 'bar' | 'takeout'
  loyaltyReward: boolean
}

/** A receipt as the waiter reads it out after a payment. */
export interface ReceiptSummary {
  /** Number and name of the bill. */
  label: string
  lines: ReceiptLine[]
  total: number
}

interface ReceiptLine {
  qty: number
  name: string
  portionName?: string
  seatNo?: number
  total: number
}

/** A dish that stands ready to be carried to its table. */
export interface ReadyItem {
  /** Of the order line. */
  id: string
  sessionId: string
  tableLabel?: string
  roomName?: string
  menuItemId: string
  name: string
  shortName?: string
  qty: number
  portionName?: string
  seatNo?: number
  diner?: Diner
  options: string[]
  removals: string[]
  note?: string
  readyAt: string
}

/** Something a guest asks of the waiter beside food: a chair, another table, an answer. */
export interface GuestRequest {
  id: string
  kind: 'bring' | 'move' | 'special' | 'question'
  text: string
  tableLabel?: string
  overdue: boolean
}

export interface BarStool {
  stoolNo: number
  status: 'seated' | 'free'
  sessionId?: string
  orderTotal: number
}

/** A message between a guest and the staff about one order line. */
export interface ItemChatMessage {
  id: string
  sender: 'guest' | 'staff'
  text: string
  lang: string
  /** The words before they were translated. */
  original?: string
}

export interface ChatCount {
  count: number
  /** Not yet read by the staff. */
  unread: number
}
