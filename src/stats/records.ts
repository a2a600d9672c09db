import type { VenueRole } from '../core/session/roles.ts'

/** What owners and managers read: money in the venue's currency, percent from 0 to 100. */

export type PriceBasis = 'net' | 'gross'

export type VatStatus = 'active' | 'exempt' | 'notregistered' | null

/** Reports with amounts tell on which basis these are, and whether they can be had on the other. */
export interface StatsReport {
  priceBasis?: PriceBasis
  priceBasisSwitchable?: boolean
  /** Null while the venue's company has no tax number. */
  vatStatus?: VatStatus
}

interface Takings {
  revenue: number
  bills: number
}

export interface SoldItem {
  menuItemId: string
  name: string
  qty: number
  revenue: number
}

export interface SalesReport extends StatsReport {
  totals: Takings & { avgBill: number; items: number }
  byChannel: { self: { revenue: number }; staff: { revenue: number } }
  /** What came through other companies' applications. */
  byProvider?: { key: string; orders: number; revenue: number }[]
  bySessionType: { table: Takings; bar: Takings; counter?: Takings; takeout?: Takings }
  /** 0 is Monday. Hours without sales are left out. */
  heatmap: { dow: number; hour: number; revenue: number }[]
  topItems: SoldItem[]
  bottomItems?: SoldItem[]
  byWaiter: (Takings & { userId: string; name: string })[]
  /** YYYY-MM-DD. */
  byDay: (Takings & { day: string })[]
}

/** By how well a dish sells, and by how much is left on it. */
export type MenuClass = 'star' | 'plow' | 'puzzle' | 'dog'

export interface MenuReportItem {
  menuItemId: string
  name: string
  klass: MenuClass
  units: number
  price: number
  unitCost: number
  marginPct: number
  /** What all sold units left after their ingredients. */
  contribution: number
}

export interface MenuReport extends StatsReport {
  /** Without it nobody knows the cost of ingredients: it isn't zero. */
  stockTracking: boolean
  foodCost: {
    pct: number
    cost: number
    revenue: number
    kitchen: { pct: number }
    bar: { pct: number }
  }
  counts: Record<MenuClass, number>
  items: MenuReportItem[]
}

export interface NetworkVenue extends StatsReport, Takings {
  venueId: string
  name: string
  foodCostPct: number
  laborPct: number
  primeCostPct: number
  lossPct: number
}

/** The owner's venues side by side. */
export interface NetworkReport extends StatsReport {
  count: number
  totals: { revenue: number; foodCostPct: number; primeCostPct: number }
  venues: NetworkVenue[]
}

export interface VarianceReport extends StatsReport {
  stockTracking: boolean
  losses: {
    totalCost: number
    wasteCost: number
    staffCost: number
    totalPct: number
    wastePct: number
    staffPct: number
  }
  variance: {
    stocktakeCount: number
    shortValue: number
    /** Of what the sold ingredients cost. */
    shortPctOfCogs: number
    surplusValue: number
    items: { name: string; unit: string; delta: number; value: number }[]
  }
}

export interface LaborReportPerson {
  userId: string
  name: string
  role: VenueRole
  hours: number
  overtimeMinutes: number
  late: { count: number; minutes: number }
  /** Days. */
  absences: { sick: number; leave: number; absent: number }
  cost: number
  /** Nobody has said what an hour of theirs costs. */
  noRate: boolean
  tips?: number
}

export interface LaborReport extends StatsReport {
  /** Ingredients and labour. */
  primeCost: { pct: number }
  cogs: number
  laborCost: number
  laborPct: number
  laborHours: number
  /** Sales per hour of work. */
  splh: number
  overhead?: { missing: boolean; total: number; fixed: number; variable: number; pct: number }
  operating?: { profit: number; pct: number }
  staff: LaborReportPerson[]
  /** Those paid in the guests' application belong to nobody in particular. */
  tips: { inApp: number }
  /** Without a published schedule nobody was late. */
  crewPlanned?: boolean
}

export interface KdsReport {
  overall: { count: number; prepMin: number; serveMin: number }
  byStation: Record<'kitchen' | 'bar', { prepMin: number; count: number }>
  /** The slowest first. */
  byItem: { name: string; count: number; prepMin: number }[]
}

export interface ReservationsReport {
  bookings: {
    total: number
    honored: number
    honoredPct: number
    noshow: number
    noshowPct: number
    cancelled: number
    cancelledPct: number
    avgLeadHours: number
    avgPartySize: number
    covers: number
  }
  /** Where seated guests came from. */
  mix: {
    total: number
    reservation: number
    reservationPct: number
    walkin: number
    walkinPct: number
    guest: number
    guestPct: number
  }
  /** When guests make their bookings. */
  byHour: { hour: number; bookings: number }[]
  /** 0 is Monday. */
  byDow: { dow: number; bookings: number; noshow: number }[]
}

interface ByPerson {
  userId?: string
  name: string
  value: number
}

interface LostLines {
  value: number
  count: number
  byWaiter: ByPerson[]
}

export interface DiscountsReport extends StatsReport {
  discounts: {
    totalDiscount: number
    totalDiscountPct: number
    modifierDiscount: number
    promotionDiscount: number
    byWaiter: { userId?: string; name: string; total: number }[]
    /** Lines from before the menu's price was kept with them. */
    unpriced: { count: number }
  }
  fullyFree: LostLines
  /** The goods of some had left the store, and nobody wrote down a loss. */
  cancellations: LostLines & { stockLeftNoWriteoff: LostLines }
  staffDiscounts?: {
    uses: number
    total: number
    byPerson: { userId: string; name: string; uses: number; amount: number }[]
    byDiscount: { promotionId: string; name: string; uses: number; amount: number }[]
  }
}

export interface PaymentMixReport {
  receipts: number
  byMethod: { method: string; amount: number; pct: number }[]
  byDay: { day: string; total: number; cash: number; cashPct: number }[]
}

/** Dishes cooked ahead, in portions. */
export interface PrepReconciliation {
  byDish: {
    menuItemId: string
    name: string
    produced: number
    sold: number
    writtenOff: number
    /** Evenings on which somebody counted. */
    checkedDays: number
    /** Negative when portions went missing. */
    varianceSum: number
  }[]
}

interface BuffetFigures {
  covers: number
  /** Guests for whom nobody wrote down what was cooked: they aren't in the cost. */
  coversNotProduced: number
  costPerCover: number
  producedCost: number
  wastePerCover: number
  wasteValue: number
  /** Back into the fridge. */
  returnedValue: number
  staffValue: number
}

interface BuffetServiceFigures extends BuffetFigures {
  serviceId: string
  name: string
  /** "in_progress" while guests eat. */
  state: string
  wastePct: number
}

export interface BuffetStatsReport {
  summary: BuffetFigures & { inProgressCovers?: number }
  inProgressCovers?: number
  services: BuffetServiceFigures[]
}

interface TextCount {
  text: string
  count: number
}

/** How the guests' assistant did. */
export interface WaiterStats {
  total: number
  freeSharePct: number
  avgAiLatencyMs: number
  aliasCount: number
  bySource: Partial<Record<'rule' | 'cache' | 'ai' | 'denied' | 'error', number>>
  topQuestions: TextCount[]
  topMisses: TextCount[]
  topItems: TextCount[]
}

interface Calls {
  cost: number
  requests: number
}

export interface AiUsageReport {
  total: number
  requests: number
  symbol?: string
  byAccount: (Calls & { account: string })[]
  training?: Calls
}

/** The owner's limits in percent; null where there is none. */
export interface StatsTargets {
  foodCostTarget: number | null
  laborTarget: number | null
  primeCostTarget: number | null
  varianceThreshold: number | null
}
