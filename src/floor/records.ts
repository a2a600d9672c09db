/** Plans are drawn in centimetres; at scale 1 a centimetre is one pixel. */
export interface FloorRoom {
  id: string
  name: string
  width: number
  height: number
  /** The buffet's own room comes and goes with the venue's buffet. */
  kind: 'room' | 'buffet'
  isActive: boolean
}

/** Where something stands: the box before it is turned about its own centre. */
export interface FloorBox {
  posX: number
  posY: number
  width: number
  height: number
  /** Degrees clockwise. */
  rotation: number
}

export type TableShape = 'round' | 'square' | 'rectangular'
export type SeatingType = 'chairs' | 'armchairs' | 'benches'

export interface FloorTable extends FloorBox {
  id: string
  roomId: string
  /** Unique in its room. */
  label: string
  shape: TableShape
  seatingTypes: SeatingType[]
  maxCapacity: number
  /** May be joined with others for a party. */
  movable: boolean
  /** Carries a printed code instead of an e-paper display. */
  epaperDisabled: boolean
}

export type ElementKind =
  'door' | 'window' | 'bar_counter' | 'stage' | 'column' | 'dead_zone' | 'camera' | 'other'

/** What stands in a room beside its tables. */
export interface FloorElement extends FloorBox {
  id: string
  roomId: string
  type: ElementKind
  /** Empty: the kind's own name is shown. */
  label: string
  /** Of columns; round without it. */
  shape?: 'round' | 'square'
  /** Guests sit at this bar counter; otherwise it only hands drinks to waiters. */
  barSeating?: boolean
  /** Stools at the counter. */
  barCapacity?: number
}

/** In the order in which legends list them. */
export const tableStatuses = [
  'free',
  'soon',
  'reserved',
  'seated',
  'seated_soon',
  'call',
  'payment',
  'receipt_out',
  'pay_failed',
  'pending',
  'cleanup',
] as const

export type TableStatus = (typeof tableStatuses)[number]

/** A table as it stands this minute. What isn't the case is left out. */
export interface TableState extends FloorTable {
  status: TableStatus
  sessionId?: string
  guestName?: string
  /** The last digits of the booking's phone number, to tell two guests of one name apart. */
  bookingPhoneTail?: string
  bookingStartAt?: string
  /** The booked guests should be here by now. */
  bookingOverdue?: boolean
  /** Absent until something is ordered: 0 is an order without cost. */
  orderTotal?: number
  waiterNote?: string
  /** Lines ordered by guests that wait for a waiter's yes. */
  heldItems: number
  /** The guest asks for a receipt on paper. */
  paperReceipt: boolean
  paymentMethod?: string
  tipAmount?: number
  payFailedNote?: string
  /** Dishes that stand ready to be carried out. */
  readyCount: number
}

/** A booked table. "pending": somebody sits there already and nobody has confirmed who. */
export interface Reservation {
  id: string
  startAt: string
  endAt: string
  partySize: number
  guestName: string
  guestPhone: string
  status: 'reserved' | 'pending' | 'seated' | 'closed' | 'noshow' | 'cancelled'
  /** "lastminute": a walk-in guest's hold on a table that is booked later. */
  origin?: 'lastminute'
  holdUntil?: string
  seatedAt?: string
  tableIds: string[]
  /** As the list shows them, joined by " + ". */
  tableLabels: string[]
  roomName: string
  /** The guests can be seated now. */
  seatable: boolean
  /** They are late enough to be marked as a no-show. */
  noShowCandidate: boolean
  noShowFeeAmount?: number
  /** The guest left a card, so the fee can be charged. */
  guestAuthorized: boolean
  noShowChargeStatus?: 'charged' | 'failed' | 'no_payouts' | 'refunded' | 'no_card' | 'no_fee'
  cancelledBy?: 'guest' | 'staff' | 'expired'
  cancelledAt?: string
}
