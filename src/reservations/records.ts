import type { FloorElement, FloorRoom, FloorTable, TableStatus } from '@/floor/records'

/** How a room's tables stand at a chosen moment. Only what is "free" can be booked. */
export interface FloorAvailabilityRoom {
  room: FloorRoom
  tables: (FloorTable & { status: TableStatus })[]
  elements: FloorElement[]
}

/** What a new booking says. */
export interface NewReservation {
  tableId: string
  partySize: number
  startAt: string
  guestName: string
  guestPhone: string
  /** Booked all the same, although the hour is past or the venue closed. */
  force?: true
}

/** What a change says; details that stay as they are are left out. */
export interface ReservationChange extends Pick<NewReservation, 'startAt' | 'partySize'> {
  guestName?: string
  guestPhone?: string
  tableId?: string
}

/** The venue's rules for bookings. */
export interface ReservationSettings {
  /** How long a party keeps its table (minutes). */
  reservationDurationMin: number
  /** So long before its guests come a table is kept free (minutes). */
  reservationTableGuaranteeMin: number
  reservationCleaningGapMin: number
  /** So long a table waits for guests who are late (minutes). */
  reservationHoldMin: number
  reservationFreeCancelHours: number
  /** 0: nobody is reminded. */
  reservationReminderHours: number
  /** So long before, the table's sign says that it is reserved (minutes). */
  epaperReservedAheadMin?: number
  /** Only guests who leave a card can book, also without a fee. */
  reservationsAuthorizedOnly: boolean
  /** For each table. */
  reservationNoShowFee: number
  reservationLastMinute: boolean
  reservationLastMinuteWaitMin: number
  reservationLastMinuteGapMin: number
  reservationAllowPreorder: boolean
  reservationPreorderPenaltyPct: number
}
