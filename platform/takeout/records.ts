import type { TicketTakeout } from '../../src/station/records.ts'
import type { TakeoutOrder } from '../../src/takeout/records.ts'

/** Said by the order's dishes or its session, not kept beside them. */
type ReadOff = 'sessionId' | 'status' | 'createdAt' | 'orderTotal' | 'items' | keyof TicketTakeout

/** What an order has beside its dishes when it is called by its number. */
export interface TakeoutDetails extends TicketTakeout, Partial<Omit<TakeoutOrder, ReadOff>> {
  packagingTotal?: number
  /** A courier has it. */
  leftAt?: string
  courierUserId?: string
  /** What the guest shows or says to get it. */
  pin?: string
}
