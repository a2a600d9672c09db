/** The buffet's day: which services run and how far their dishes have come. */
export interface BuffetBoard {
  services: BuffetDayService[]
}

/** A breakfast, a lunch or a catering event, as this day sees it. */
export interface BuffetDayService {
  id: string
  name: string
  label?: string | null
  /** An event's own name, which goes before every other. */
  eventLabel?: string | null
  /** "off": switched off for the day. */
  state: 'on' | 'off' | 'other_day'
  items: BuffetDayItem[]
}

/** One dish of a service. Quantities are in its portion's unit. */
export interface BuffetDayItem {
  id: string
  name: string
  /** Who makes it. "buffet": nobody, it is taken from stock and laid out. */
  handledBy?: 'kitchen' | 'bar' | 'buffet'
  status: 'todo' | 'done'
  /** Part of the plan that the stations have received. */
  released: boolean
  /** Carried out to the buffet. */
  delivered: boolean
  /** Its leftovers have been written down. */
  closed: boolean
  portionUnit: string
  /** What one guest takes. */
  portionPerCover?: number | null
  prepareTotal?: number | null
  /** Where it is kept. */
  storageName?: string | null
  /** "HH:MM", or a moment for an event. */
  serveAt?: string | null
  /** The part that needn't be cooked again. */
  fromFridge?: { qty: number; storedDay?: string | null } | null
  /** Asked for and not yet brought. */
  refillPending: BuffetRefill[]
}

export interface BuffetRefill {
  id: string
  qty: number
  requestedByName?: string
}
