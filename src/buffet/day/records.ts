import type { BuffetKind, BuffetStyle } from '../menu/records'
import type { BuffetBoard, BuffetDayItem, BuffetDayService } from '../records'

/** The buffet of one business day, as the crew plans and serves it. */
export interface BuffetDay extends BuffetBoard {
  businessDay: string
  /** The day that was asked for. */
  day?: string
  /** False: the venue keeps no stock. */
  stockTracking?: boolean
  /** So many days ahead, typed covers feed the shopping list. */
  forecastDays?: number
  services: BuffetDayPlan[]
  fridge: FridgeLeftover[]
}

export interface BuffetDayPlan extends BuffetDayService {
  kind: BuffetKind
  startTime: string
  endTime: string
  style: BuffetStyle
  event: { date: string; time: string } | null
  covers: BuffetCovers
  plan: BuffetPlanState
  items: BuffetPlanItem[]
  /** How many dishes its template has. */
  templateItems: number
  /** Those that are not in this day's plan. */
  available: { id: string; name: string }[]
  shortages?: BuffetShortages
  totals: BuffetServiceTotals
}

/** How many guests are expected, and who says so. */
export interface BuffetCovers {
  forecast: number | null
  effective: number
  /** The usual number on this weekday. */
  suggestion: number | null
  source: CoversSource
  upcoming: { day: string; forecast: number | null; source: CoversSource; from: string | null }[]
}

export type CoversSource = 'typed' | 'saved' | 'weekday' | 'suggestion' | 'last' | 'default'

interface BuffetPlanState {
  /** Dishes that the stations haven't received yet. */
  drafts: number
  remindedAt: string | null
  autoReleased: boolean
  /** "auto": the day sent it by itself when it was opened. */
  releasedBy: string
  coversSource: CoversSource
  coversFrom?: string
  /** The guests for whom it was reckoned last. */
  guestsToday: number
  /** Others are expected by now. */
  stale: boolean
  changeNote: PlanChangeNote | null
}

export interface PlanChangeNote {
  guestsFrom?: number
  guestsTo?: number
  timeFrom?: string
  timeTo?: string
  at: string
}

export interface BuffetPlanItem extends BuffetDayItem {
  category: string
  prepStationId: string | null
  plannedQty: number | null
  takeRate: number
  qtyEdited: boolean
  refillDoneQty: number
  returnedQty: number | null
  staffQty: number | null
  wasteQty: number | null
  /** Taken from the fridge into what is done. */
  carriedQty: number
  /** Waiting in the fridge. */
  leftoverQty: number
  leftoverSince?: string
  leftoverExpiresAt?: string
  leftoverExpired?: boolean
  cookQty: number | null
  potLeft?: number | null
  reservedForBuffet?: number
  costPerCover: number
  costTotal: number
  hasRecipe: boolean
  shortage: ShortageLine[]
  shortfall?: ShortageLine[]
  dueTime?: string | null
  deliveredByName?: string
  doneByName?: string
  oneOffDay?: string
}

export interface ShortageLine {
  name: string
  missing: number
  unit: string
  ingredientId?: string
}

interface BuffetShortages {
  /** Dishes that lack something. */
  rows: number
  /** What is missing, or only how many ingredients. */
  items: ShortageLine[] | number
}

export interface BuffetServiceTotals {
  total: number
  prepared: number
  closed: boolean
  costPerCover: number
  costTotal: number
  realCostPerCover: number
  realCostTotal: number
  /** Dishes whose ingredients have no price. */
  costUnknown: number
  wasteValue: number
  wastePerCover: number
  /** From servers that don't tell them beside it. */
  shortages?: BuffetShortages
}

/** What came back from a buffet and is kept cold. */
export interface FridgeLeftover {
  /** That of its dish. */
  id: string
  name: string
  serviceName: string
  qty: number
  unit: string
  value: number | null
  storedDay: string
  since: string
  expiresAt: string
  ageDays: number
  daysLeft: number
  expired: boolean
  inTodaysPlan: boolean
}

/** What became of a dish, written down when its service ends. */
export interface BuffetCloseLine {
  itemId: string
  returnedQty: number
  staffQty: number
  wasteQty: number
}

export interface BuffetProtocol {
  venueName: string
  businessDay: string
  services: ProtocolService[]
}

export interface ProtocolService {
  name: string
  covers: number
  lines: ProtocolLine[]
  totals: {
    producedValue: number
    returnedValue: number
    staffValue: number
    wasteValue: number
    /** Percent. */
    wastePct: number
    realCost: number
    costPerCover: number
    /** Nobody has said what became of these. */
    openCount: number
    openValue: number
  }
}

export interface ProtocolLine {
  name: string
  unit: string
  portionPerCover: number | null
  produced: number | null
  eaten: number | null
  returned: number | null
  staff: number | null
  waste: number | null
  producedValue: number
  closed: boolean
  closedByName?: string
}
