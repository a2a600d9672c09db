/** What happened today to one party served. */
export interface SessionHistoryEvent {
  sessionId: string
  type: HistoryEventType
  time: string
  /** A text, or a record of payment or cancellation details written as JSON. */
  detail?: string
  /** Major units. */
  amount?: number
  actor?: string
  byGuest?: boolean
}

export type HistoryEventType =
  | 'opened'
  | 'order_added'
  | 'item_ready'
  | 'item_served'
  | 'item_cancelled'
  | 'bill_closed'
  | 'closed'
  | 'paid_online'
  | 'paid_in_app'
  | 'moved'
  | 'seat_moved'
  | 'cleaned'
  | 'waiter_called'
  | 'bill_requested'
  | 'kitchen_note'
  | 'attended'
  | 'res_transferred'
  | 'promo_code'
  | 'guest_left'
  | 'reservation_cancelled'

export interface SessionSummary {
  sessionId: string
  objectType: 'table' | 'bar' | 'takeout' | 'counter'
  channel?: 'counter' | 'pickup' | 'delivery'
  /** The table's label or the bar's name. */
  label?: string
  stoolNo?: number
  pickupCode?: string
  openedAt: string
  /** This entry stands for a reservation that was cancelled. */
  cancelledReservation?: boolean
}

/** The whole day, as the history page reads it. */
export interface SessionHistory {
  sessions: SessionSummary[]
  events: SessionHistoryEvent[]
  currency: string
}
