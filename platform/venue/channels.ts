/*
 * Derives the one description of a venue that its screens, its desk and the guest app go by.
 * channelsOf reads the settings, fills in a default where one is missing, and adds the stations
 * and the circumstances, which are kept apart from the settings. changeChannels goes the other way
 * and sorts each changed value into the place it is read from. A value that is stored under
 * another name has to be translated in both directions, or a change won't show up in the next
 * reading.
 */
import type { SalesChannel, VenueChannels } from '../../src/core/session/channels.ts'
import { tableQrModeOf } from '../../src/venue/settings/tableQrMode.ts'
import type { VenueSettings } from '../../src/venue/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { guestPrice } from '../menu/packagingPrices.ts'
import { sistersOf } from './network.ts'
import { changeSettings, settingsOf } from './settings.ts'

/** What is no setting: it changes with the day, or the platform decides it. */
const circumstancesOf = stateOf((venue: Venue) => ({
  isDemo: false,
  inNetwork: false,
  fiscalMode: 'printer' as VenueChannels['fiscalMode'],
  fiscalEmergency: false,
  fiscalEmergencySince: null as string | null,
  fiscalEmergencyBy: null as string | null,
  onboardingDone: !venue.isNew,
}))

/** What the venue does and has, as all its screens need to know it. */
export function channelsOf(venue: Venue): VenueChannels {
  const settings = settingsOf(venue)
  const tableQrMode = tableQrModeOf(settings)
  const hasTables = tableQrMode !== 'no_tables'
  const { counterSaleEnabled, takeoutEnabled, takeoutPickup, takeoutDelivery } = settings
  // Takeout and delivery each need the common switch as well as their own. With takeoutEnabled
  // alone set to true, takeout is sold, as pickup defaults to true, but delivery isn't, as its
  // default is false.
  const sells: Record<SalesChannel, boolean> = {
    dine_in: hasTables,
    counter: counterSaleEnabled ?? true,
    takeout: (takeoutEnabled ?? false) && (takeoutPickup ?? true),
    delivery: (takeoutEnabled ?? false) && (takeoutDelivery ?? false),
  }
  // A station that has been switched off doesn't count, so a venue whose one kitchen is inactive
  // has no kitchen.
  const hasStation = (kind: string) =>
    stationsOf(venue).some((station) => station.isActive && station.kind === kind)
  const aggregators = settings.aggregatorProviders ?? []
  // The circumstances are spread last, so they win over a field of the same name above them.
  return {
    tableQrMode,
    counterSaleEnabled: sells.counter,
    selfServiceEnabled: settings.selfServiceEnabled ?? false,
    takeoutEnabled: takeoutEnabled ?? false,
    takeoutPickup: takeoutPickup ?? true,
    takeoutDelivery: takeoutDelivery ?? false,
    tableServiceEnabled: hasTables,
    salesChannels: (Object.keys(sells) as SalesChannel[]).filter((channel) => sells[channel]),
    reservationsEnabled: settings.reservationsEnabled ?? true,
    reservationsAvailable: hasTables,
    buffetEnabled: settings.buffetEnabled ?? false,
    usesEpaper: settings.usesEpaper ?? false,
    virtualOrders: settings.virtualOrders ?? false,
    numberQueueEnabled: settings.numberQueueEnabled ?? true,
    eventsEnabled: settings.eventsEnabled ?? true,
    venueKind: settings.venueKind ?? null,
    fiscalGeoLog: settings.fiscalGeoLog ?? false,
    staffGeofence: staffGeofence(settings),
    drawerAvailable: (settings.fiscalPrinterModel ?? 'posnet_emu') !== 'posnet_emu',
    drawerPrinter: settings.fiscalPrinterModel === 'posnet' ? 'posnet' : 'novitus',
    deliveryBon: settings.deliveryBon ?? false,
    pagers: settings.pagersEnabled ?? false,
    pagerCount: settings.pagerCount ?? 20,
    pagerInput: settings.pagerInput ?? 'buttons',
    aggregatorOrders: aggregators.length > 0,
    aggregators,
    hasKitchen: hasStation('kitchen'),
    hasBar: hasStation('bar'),
    stockTrackingEnabled: settings.stockTrackingEnabled ?? true,
    currencySymbol: settings.currencySymbol || 'zł',
    city: settings.city || null,
    packagingBagFee: settings.packagingBagCharge ? bagPrice(venue, settings) : 0,
    ...circumstancesOf(venue),
  }
}

/**
 * Null means no geofence. It is on unless switched off explicitly, so an unset switch counts as
 * on, but it needs both coordinates, and a 0 counts as missing.
 */
function staffGeofence({ staffGeofenceEnabled, latitude, longitude }: VenueSettings) {
  if (staffGeofenceEnabled === false || !latitude || !longitude) return null
  return { lat: latitude, lng: longitude, radiusM: 150, toleranceMaxM: 100 }
}

/**
 * A price of 2 and a quantity of 3 make 6; without a quantity one bag is charged.
 */
function bagPrice(venue: Venue, settings: VenueSettings): number {
  const { packagingBagProductId, packagingBagQty } = settings
  return guestPrice(venue, packagingBagProductId) * (packagingBagQty ?? 1)
}

/** Changes what the channels say where it is kept: in the settings, or with the circumstances. */
export function changeChannels(venue: Venue, change: Partial<VenueChannels>) {
  // These three are stored in the settings under other names, so they are taken out before the
  // rest is sorted by name.
  const { drawerAvailable, drawerPrinter, pagers, ...others } = change
  // Switching the drawer off wins over a printer named in the same change, because 'posnet_emu' is
  // the model that channelsOf reads as having no drawer. With drawerAvailable true and no
  // drawerPrinter this is undefined, and the model stays as it is.
  const printer = drawerAvailable === false ? 'posnet_emu' : drawerPrinter
  const circumstances = circumstancesOf(venue)
  const entries = Object.entries(others)
  // A name counts as a circumstance if the object has that key, even when its value is null. A new
  // circumstance therefore needs its key there from the start, or its changes end up in the
  // settings.
  const isCircumstance = ([name]: [string, unknown]) => name in circumstances
  Object.assign(circumstances, Object.fromEntries(entries.filter(isCircumstance)))
  // Pagers are compared with undefined, since a plain truth test would drop the change that
  // switches them off.
  changeSettings(venue, {
    ...Object.fromEntries(entries.filter((entry) => !isCircumstance(entry))),
    ...(printer && { fiscalPrinterModel: printer }),
    ...(pagers !== undefined && { pagersEnabled: pagers }),
  })
}

/**
 * Whether the venue has sisters is worked out from the call, so this endpoint replaces the
 * inNetwork that channelsOf takes from the circumstances.
 */
export const channelEndpoints: Endpoint[] = [
  staff('GET', '/venue/channels', (call) => ({
    ...channelsOf(call.venue),
    inNetwork: sistersOf(call).length > 0,
  })),
]
