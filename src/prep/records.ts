import type { StationKind } from '@/station/records'

/** What is made: a semi-finished product, a dish that is cooked in pots, or whatever the name says. */
export type PrepKind = 'semi' | 'dish' | 'manual'

/** What is to be made ahead on one business day. */
export interface PrepPlan {
  businessDay: string
  /** What the venue's clock shows. */
  localTime: string
  guestsToday: number | null
  /** The guests for whom the template's quantities were written. */
  guestsBaseline: number | null
  tasks: PrepTask[]
}

interface PrepWork {
  id: string
  refType: PrepKind
  ingredientId?: string
  menuItemId?: string
  name: string
  quantity: number | null
  /** A measure, "porcja", "garnek", or whatever somebody typed. */
  unit?: string
  /** "HH:MM"; empty or null: as soon as possible. */
  targetTime?: string | null
  note?: string | null
  station?: StationKind
  stationId?: string
  stationName?: string
}

export interface PrepTask extends PrepWork, PrepTimes {
  asap: boolean
  overdue: boolean
  status: 'todo' | 'done'
  /** The station has it on its screen. */
  released: boolean
  source?: 'template'
  /** In the dish's pot. */
  leftQty?: number | null
  leftUnit?: string
  /** What was really made, where somebody said so. */
  producedQty?: number | null
  doneAt?: string
  doneByName?: string
}

/**
 * What the day as a whole says of one task. Fridge, shortfall and sources come in several shapes,
 * so they are read field by field.
 */
export interface PrepTimes {
  startBy?: string | null
  /** There is no fixed quantity: it is filled up to this one. */
  targetQty?: number | null
  fromFridge?: unknown
  shortfall?: unknown
  buffetSources?: unknown
}

export interface PrepTaskInput {
  refType?: PrepKind
  ingredientId?: string
  menuItemId?: string
  name?: string
  quantity?: number | null
  unit?: string
  targetTime?: string
  note?: string
  station?: StationKind
  stationId?: string
}

export interface PrepSemi {
  id: string
  name: string
  unit: string
  stockQuantity: number
}

export interface PrepDish {
  id: string
  name: string
  /** Left in the pot. */
  preparedPortions: number
  /** What usually sells on this weekday. */
  suggestedPortions: number | null
}

export interface PrepStation {
  id: string
  name: string
  kind: StationKind
}

export interface PrepRecipe {
  quantity: number | null
  factor: number
  lines: { name: string; quantity: number; unit: string }[]
}

/** Work that comes back on its weekdays. */
export interface PrepTemplate extends PrepWork {
  /** Ready so long before the doors open; null: at the time of `targetTime`. */
  minutesBeforeOpen: number | null
  /** "0,2,6": Monday, Wednesday and Sunday; empty is every day. */
  weekdays: string
  active: boolean
}

export interface PrepTemplateInput extends PrepTaskInput {
  minutesBeforeOpen?: number | null
  weekdays?: string
  active?: boolean
}

/** Everything that the business day asks of kitchen and bar. */
export interface PrepDay {
  sections: {
    prep: ({ id: string } & PrepTimes)[]
    buffet: PrepDayService[]
    events: PrepDayEvent[]
  }
  /** What all of it takes out of the store. */
  rawTotals: unknown
}

interface PrepDayService {
  serviceId: string
  serviceName: string
  startTime?: string | null
  rows: unknown[]
}

interface PrepDayEvent {
  eventId: string
  name: string
  eventTime?: string | null
  rows: unknown[]
}

export interface PrepAiContext {
  dishesWithRecipe: number
  suggestedGuests: number
  seats?: number
}

export interface PrepAiProposal {
  batch: PrepAiBatchEntry[]
  lines: PrepAiLine[]
  note: string
}

/** A dish that had better be cooked in pots. */
export interface PrepAiBatchEntry {
  menuItemId: string
  name: string
  category: string
  portions?: number
  why: string
}

export interface PrepAiLine {
  refType: PrepKind
  ingredientId?: string
  menuItemId?: string
  name: string
  quantity: number | null
  unit?: string
  minutesBeforeOpen: number | null
  weekdays: string
  why: string
}

/** What is really there of something that was made ahead. */
export interface LeftoverCount {
  kind: 'menu_item' | 'ingredient'
  refId: string
  countedQty: number
}
