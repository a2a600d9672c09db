import type { VenueChannels } from '../../src/core/session/channels.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** What the venue does and has. Every setting that changes it writes into this one record. */
export const channelsOf = stateOf((venue: Venue): VenueChannels => ({
  tableQrMode: 'static',
  counterSaleEnabled: true,
  selfServiceEnabled: true,
  takeoutEnabled: true,
  takeoutPickup: true,
  takeoutDelivery: true,
  tableServiceEnabled: true,
  salesChannels: ['dine_in', 'counter', 'takeout', 'delivery'],
  reservationsEnabled: true,
  reservationsAvailable: true,
  buffetEnabled: true,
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
  drawerAvailable: true,
  drawerPrinter: 'novitus',
  deliveryBon: true,
  pagers: true,
  pagerCount: 20,
  pagerInput: 'buttons',
  aggregatorOrders: false,
  aggregators: [],
  hasKitchen: true,
  hasBar: true,
  stockTrackingEnabled: true,
  currencySymbol: 'zł',
  city: 'Warszawa',
  onboardingDone: !venue.isNew,
  packagingBagFee: 1,
}))

export const channelEndpoints: Endpoint[] = [
  staff('GET', '/venue/channels', ({ venue }) => channelsOf(venue)),
]
