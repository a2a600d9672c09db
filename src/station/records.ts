import type { ChatCount, Diner } from '../waiter/records'

export type StationKind = 'kitchen' | 'bar'

export type StationTab = 'orders' | 'production'

/** A place where dishes or drinks are made. */
export interface Station {
  id: string
  name: string
  kind: StationKind
  isActive: boolean
}

/** What a station has to know of an order that leaves the house or is called by number. */
export interface TicketTakeout {
  channel: 'counter' | 'pickup' | 'delivery'
  /** The order's number. */
  pickupCode: string
  slotAt?: string
  /** "togo": to be packed. */
  serveMode: 'here' | 'togo'
  contactName?: string
}

/** One order line that waits to be made. What isn't the case is left out. */
export interface StationTicket {
  /** Of the order line. */
  id: string
  sessionId: string
  name: string
  shortName?: string
  qty: number
  menuItemId: string
  status: 'new' | 'preparing'
  createdAt: string
  /** Not to be served sooner than this after it was ordered. */
  delayMinutes?: number
  /** What the dish usually takes, and what the station said this one will. */
  prepTimeMinutes?: number
  prepEtaMinutes?: number
  readyEtaAt?: string
  takeout?: TicketTakeout
  /** "bar": ordered at a stool, handed out over the counter. */
  objectType: 'table' | 'bar' | 'takeout'
  barLabel?: string
  stoolNo?: number
  tableLabel?: string
  roomName?: string
  seatNo?: number
  diner?: Diner
  guestLang?: string
  /** Added to an order already under way. */
  addOn: boolean
  portionName?: string
  options: string[]
  removals: string[]
  note?: string
  noteOriginal?: string
  /** The dish comes out of a pot that was cooked ahead: portions left in it. */
  potLeft?: number
  cancelState?: 'pending' | 'approved'
  /** "session": the whole table or order is to be cancelled. */
  cancelRequestScope?: 'session' | 'item'
  /** "GUEST": the guest asked for it. */
  cancelRequestReason?: string
  canAsk?: boolean
  chat?: ChatCount
}

/** A dish that its guest can be asked about. */
export type ChatDish = Pick<StationTicket, 'id' | 'name' | 'shortName' | 'diner' | 'takeout'>

/**
 * Everything a station shows, in one reply. Rows of production and refills come in several shapes,
 * so they are read field by field.
 */
export interface StationQueueSnapshot {
  orders?: (StationTicket | RefillRow)[]
  production?: unknown[]
  /** The venue's day, as YYYY-MM-DD. */
  businessDay?: string
  /** "role": nobody put this person on today's roster, so the stations follow from the role. */
  stationsSource?: string
  stations?: (string | { name?: string })[]
  /** No more sales today. */
  dayClosed?: boolean
  carriedOpen?: unknown
}

/** A waiter's request to fill up a dish of the buffet, which travels among the orders. */
export interface RefillRow {
  refill?: boolean
  isRefill?: boolean
  kind?: string
}

export interface RecipeReply {
  lines: { name: string; quantity: number; unit: string }[]
}

export interface TicketRecipe extends RecipeReply {
  hasRecipe: boolean
}
