import type { PortionSize } from '../menu/records'

/**
 * The venue's settings as the server keeps them. It refuses no group for being alone, and what is
 * absent or null counts as that field's default.
 */
export interface VenueSettings
  extends
    Stored<VenuePlaceSettings>,
    Stored<VenueHardwareSettings>,
    Stored<VenueSalesSettings>,
    Stored<VenueTakeoutSettings>,
    Stored<VenueCounterSettings>,
    Stored<VenueMoneySettings>,
    Stored<VenueGuestSettings>,
    Stored<VenuePortionSettings>,
    Stored<OtherVenueSettings> {
  id: string
}

type Stored<Group> = { [Field in keyof Group]?: Group[Field] | null }

/** Who the venue is and where. */
export interface VenuePlaceSettings {
  name: string
  legalName: string
  /** The tax number. */
  nip: string
  street: string
  postalCode: string
  city: string
  country: string
  phone: string
  email: string
  website: string
  defaultLanguage: string
  /** Such as "zł"; `currency` is its code. */
  currencySymbol: string
  currency: string
  latitude?: number
  longitude?: number
}

export interface VenueHardwareSettings {
  /** "posnet_emu": no printer yet, receipts are only played. */
  fiscalPrinterModel: 'posnet_emu' | 'novitus' | 'elzab' | 'posnet'
  fiscalPrinterDevice: string
  /** The device's position goes with receipts and closings. */
  fiscalGeoLog: boolean
  /** Staff devices may sell only at the venue. */
  staffGeofenceEnabled: boolean
  /** A plain ticket for each order that leaves in a bag. */
  deliveryBon: boolean
}

export interface VenueSalesSettings {
  epaperActive: boolean
  reservationsEnabled?: boolean
  counterSaleEnabled: boolean
  eventsEnabled: boolean
  /** Only written; the record says it by `tableQrMode`. */
  tableQrEnabled?: boolean
  /** Guests may order from their phones now. */
  selfOrderActive: boolean
  takeoutEnabled: boolean
  takeoutPickup: boolean
  takeoutDelivery: boolean
  hotelRoomService: boolean
  hotelPayInRoom: boolean
  hotelChargeToRoom: boolean
  /** Guests who order from their phones must be near the venue. */
  guestGeofenceEnabled: boolean
  guestGeofenceRadiusM: number
  /** Stock is counted without a look at what should be there. */
  stocktakeBlind: boolean
  stockTrackingEnabled: boolean
  buffetEnabled: boolean
}

export interface VenueTakeoutSettings {
  takeoutMinOrder: number
  aggregatorProviders: AggregatorProvider[]
  takeoutSlotMinutes: number
  /** Orders in one slot. */
  takeoutSlotCapacity: number
  takeoutLeadMinutes: number
  takeoutPayAtCounter: boolean
  takeoutDeliveryFee: number
  takeoutDeliveryPerKm: number
  takeoutRadiusM: number
  /** The bag of a whole order; empty without one. */
  packagingBagProductId: string
  packagingBagQty?: number
  packagingCharge: boolean
  packagingBagCharge: boolean
}

/** A platform that sends orders, and whose couriers bring them. */
export interface AggregatorProvider {
  key: string
  courier: 'theirs' | 'ours' | 'mixed'
}

export interface VenueCounterSettings {
  pagersEnabled: boolean
  pagerCount: number
  pagerInput: 'buttons' | 'number'
  counterPreorderEnabled: boolean
  selfServiceMinOrder: number
}

export interface VenueMoneySettings {
  tipEnabled: boolean
  tipMode: 'percent' | 'voluntary'
  /** Added to every bill. */
  tipForced: boolean
  tipDefaultPercent: number
  tipAmounts: number[]
}

/** What guests are told, also by the virtual waiter. */
export interface VenueGuestSettings {
  venueTypes: string[]
  venueProfile: string
  amenities: string[]
  wifiMode: 'none' | 'open' | 'password' | 'card'
  wifiSsid: string
  wifiPassword: string
  parkingInfo: string
  accessInfo: string
  toiletInfo: string
  eventsInfo: string
  /** From so many order lines on, the order is read back to the guests. */
  waiterReadbackThreshold: number
}

export interface VenuePortionSettings {
  portionSizesEnabled: boolean
  portionMode: 'auto' | 'custom'
  portionSizes: PortionSize[]
}

/** What no group writes: the platform sets it, or a single screen of its own. */
interface OtherVenueSettings {
  /** Codes on e-paper, printed codes, tables without codes, or a venue without tables. */
  tableQrMode: 'dynamic' | 'static' | 'none' | 'no_tables'
  tableServiceEnabled: boolean
  tablesNoQr: boolean
  usesEpaper: boolean
  /** Guests can order from their phones. */
  virtualOrders: boolean
  counterSaleAvailable: boolean
  takeoutAvailable: boolean
  /** A kiosk that numbers orders. */
  selfServiceEnabled: boolean
  numberQueueEnabled: boolean
  hotelMode: boolean
  /** The payout account at the card processor. */
  stripeAccountId: string
  stripeChargesEnabled: boolean
  /** Minutes before closing; 0 is until closing. */
  lastOrderKitchenMin: number
  lastOrderBarMin: number
  lastOrderCourierMin: number
  slug: string
  venueKind: string
  buffetForecastDays: number
  /** Who writes the invoices for receipts with a buyer's tax number. */
  invoiceIssuer: 'accountant' | 'morenta'
}

export interface VenuePhoto {
  id: string
  dataUrl: string
}

/** A question that guests ask, answered in the venue's own words. */
export interface VenueAnswer {
  id: string
  question: string
  answer: string
  isActive: boolean
}

/** The venue's account at the card processor, onto which guests' payments go. */
export interface PayoutAccount {
  /** The platform offers such payments at all. */
  configured: boolean
  accountId: string | null
  /** It takes guests' payments. */
  chargesEnabled: boolean
  /** It pays out to the venue. */
  payoutsEnabled: boolean
  /** The processor waits for the owner's form. */
  formDue: boolean
  /** The platform's share in percent. */
  fees: { venue: number; delivery: number } | null
}

/** A device that has worked for the venue. */
export interface VenueDevice {
  id: string
  /** What the owner calls it. */
  label: string
  /** "android", "ios", "windows", "mac", or a browser. */
  platform: string
  /** Only on a company device can staff work while the venue locks its devices. */
  type: 'company' | 'private'
  deviceKey: string
  /** A private one may be worked on until then. */
  grantedUntil: string | null
  lastSeenAt: string | null
  active: boolean
}
