import type { ChatCount, Diner } from '../waiter/records'

export type StationKind = 'kitchen' | 'bar'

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

export interface TicketRecipe {
  hasRecipe: boolean
  lines: { name: string; quantity: number; unit: string }[]
}
