import type { DeliveryOutcome } from '../../src/courier/records.ts'
import type { TicketTakeout } from '../../src/station/records.ts'
import type { TakeoutOrder } from '../../src/takeout/records.ts'

/** Said by the order's dishes or its session, not kept beside them. */
type ReadOff = 'sessionId' | 'status' | 'createdAt' | 'orderTotal' | 'items' | keyof TicketTakeout

/** What an order has beside its dishes when it is called by its number. */
export interface TakeoutDetails extends TicketTakeout, Partial<Omit<TakeoutOrder, ReadOff>> {
  packagingTotal?: number
  /** What the guest shows or says to get it. */
  pin?: string
  /** Beyond what the counter needs to know of a delivery. */
  delivery?: DeliveryDetails
}

export interface DeliveryDetails {
  /** Whoever has taken it, or got it from somebody. */
  courierUserId?: string
  /** It is on the road. */
  leftAt?: string
  /** How the guest pays at the door. */
  collectMethod?: 'cash' | 'card'
  /** Wanted as soon as possible, instead of at a time. */
  asap?: boolean
  proof?: DeliveryProof
}

interface DeliveryProof {
  at: string
  outcome: DeliveryOutcome
  note?: string
  /** A data URL. */
  photo?: string
}
