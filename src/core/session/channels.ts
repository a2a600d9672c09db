import { shallowRef } from 'vue'
import { apiCall } from '../api/client'
import { onSessionReset } from './sessionReset'

export type SalesChannel = 'dine_in' | 'counter' | 'takeout' | 'delivery'

/** What the venue does and has: it decides which screens, entries and buttons exist. */
export interface VenueChannels {
  /** Codes on e-paper, printed codes, tables without codes, or a venue without tables. */
  tableQrMode: 'dynamic' | 'static' | 'none' | 'no_tables' | null
  counterSaleEnabled: boolean
  selfServiceEnabled: boolean
  takeoutEnabled: boolean
  takeoutPickup: boolean
  takeoutDelivery: boolean
  tableServiceEnabled: boolean
  salesChannels: SalesChannel[]
  reservationsEnabled: boolean
  /** Whether reservations can be offered at all. */
  reservationsAvailable: boolean
  buffetEnabled: boolean
  usesEpaper: boolean
  virtualOrders: boolean
  /** Counter orders are called by number. */
  numberQueueEnabled: boolean
  eventsEnabled: boolean
  venueKind: string | null
  isDemo: boolean
  inNetwork: boolean
  /** Receipts from the venue's own printer, or PLU lists for a separate till. */
  fiscalMode: 'printer' | 'plu'
  fiscalEmergency: boolean
  fiscalEmergencySince: string | null
  fiscalEmergencyBy: string | null
  /** The device's position goes with receipts and closings. */
  fiscalGeoLog: boolean
  staffGeofence: { lat: number; lng: number; radiusM: number; toleranceMaxM: number } | null
  drawerAvailable: boolean
  drawerPrinter: 'novitus' | 'posnet'
  /** A plain ticket for each bagged takeout order. */
  deliveryBon: boolean
  pagers: boolean
  pagerCount: number
  pagerInput: 'buttons' | 'number'
  aggregatorOrders: boolean
  /** Platforms that send orders, and whose couriers bring them. */
  aggregators: { key: string; courier: 'theirs' | 'ours' | 'mixed' }[]
  hasKitchen: boolean
  hasBar: boolean
  stockTrackingEnabled: boolean
  currencySymbol: string
  city: string | null
  onboardingDone: boolean
  packagingBagFee: number
}

/** In force until the server has answered, and for whatever its reply lacks. */
export const defaultChannels: VenueChannels = {
  tableQrMode: null,
  counterSaleEnabled: true,
  selfServiceEnabled: false,
  takeoutEnabled: true,
  takeoutPickup: true,
  takeoutDelivery: false,
  tableServiceEnabled: true,
  salesChannels: ['dine_in', 'counter', 'takeout', 'delivery'],
  reservationsEnabled: true,
  reservationsAvailable: true,
  buffetEnabled: false,
  usesEpaper: false,
  virtualOrders: true,
  numberQueueEnabled: true,
  eventsEnabled: true,
  venueKind: null,
  isDemo: false,
  inNetwork: false,
  fiscalMode: 'printer',
  fiscalEmergency: false,
  fiscalEmergencySince: null,
  fiscalEmergencyBy: null,
  fiscalGeoLog: false,
  staffGeofence: null,
  drawerAvailable: false,
  drawerPrinter: 'novitus',
  deliveryBon: false,
  pagers: false,
  pagerCount: 20,
  pagerInput: 'buttons',
  aggregatorOrders: false,
  aggregators: [],
  hasKitchen: true,
  hasBar: true,
  stockTrackingEnabled: true,
  currencySymbol: 'zł',
  city: null,
  onboardingDone: false,
  packagingBagFee: 0,
}

/** The copy that every screen watches. It keeps its values until a new reply replaces them. */
export const venueChannels = shallowRef<VenueChannels>(defaultChannels)

let loaded: VenueChannels | null = null
let loading: Promise<VenueChannels> | null = null

/** The active venue's channels. Never fails: without an answer it gives the defaults themselves. */
export function loadVenueChannels(): Promise<VenueChannels> {
  if (loaded) return Promise.resolve(loaded)
  if (loading) return loading
  const request = fetchChannels().then((channels) => {
    // Meanwhile another venue took over: whoever waits wants to know about that one.
    if (request !== loading) return loadVenueChannels()
    loading = null
    if (!channels) return defaultChannels
    loaded = channels
    venueChannels.value = channels
    return channels
  })
  loading = request
  return request
}

async function fetchChannels(): Promise<VenueChannels | null> {
  try {
    const reply = await apiCall<Partial<VenueChannels>>('/venue/channels', {
      silentBackground: true,
    })
    return { ...defaultChannels, ...reply }
  } catch {
    return null
  }
}

/** Forgets the loaded record; a reply that is still on its way is for the venue of before. */
export function resetVenueChannels() {
  loaded = null
  loading = null
}

onSessionReset(resetVenueChannels)

type Tables = Pick<VenueChannels, 'tableQrMode'>
type Reservations = Tables & Pick<VenueChannels, 'reservationsAvailable'>

export function tableQrActive({ tableQrMode }: Tables): boolean {
  return tableQrMode === 'dynamic' || tableQrMode === 'static'
}

export function tableServiceOn(channels: Pick<VenueChannels, 'tableServiceEnabled'>): boolean {
  return channels.tableServiceEnabled
}

export function reservationsPossible(channels: Reservations): boolean {
  return channels.reservationsAvailable && channels.tableQrMode !== 'no_tables'
}

export function reservationsOn(
  channels: Reservations & Pick<VenueChannels, 'reservationsEnabled'>,
): boolean {
  return channels.reservationsEnabled && reservationsPossible(channels)
}
