import type { VenueHardwareSettings, VenueSettings } from '../../records'
import { tableQrModeOf } from '../tableQrMode'
import { isOn, text } from './entries'
import { counter, type CounterFields } from './counter'
import { guest, type GuestFields } from './guest'
import { hardware } from './hardware'
import { money, type MoneyFields } from './money'
import { place, type PlaceFields } from './place'
import { portions, type PortionFields } from './portions'
import { sales, type SalesFields } from './sales'
import { takeout, type TakeoutFields } from './takeout'

/**
 * One group of the venue's settings: how its fields are read from the record, with a default for
 * what it lacks, and what is sent of them.
 */
export interface SettingsGroup<Fields, Body> {
  read: (venue: Partial<VenueSettings>) => Fields
  body: (fields: VenueFields) => Body
  /** Fields whose change saves nothing by itself. */
  quiet?: readonly (keyof Fields)[]
}

/** What no group sends. */
function readOthers(venue: Partial<VenueSettings>) {
  return {
    venueId: text(venue.id),
    qrMode: tableQrModeOf(venue),
    usesEpaper: !!venue.usesEpaper,
    /** What the platform offers this venue at all. */
    counterSaleAvailable: isOn(venue.counterSaleAvailable),
    takeoutAvailable: isOn(venue.takeoutAvailable),
    virtualOrders: !!venue.virtualOrders,
    selfServiceEnabled: !!venue.selfServiceEnabled,
    numberQueueEnabled: isOn(venue.numberQueueEnabled),
    hotelMode: !!venue.hotelMode,
    stripeAccountId: text(venue.stripeAccountId),
    stripeChargesEnabled: venue.stripeChargesEnabled === true,
    lastOrderKitchenMin: venue.lastOrderKitchenMin ?? 0,
    lastOrderBarMin: venue.lastOrderBarMin ?? 0,
    hasCoords: typeof venue.latitude === 'number' && typeof venue.longitude === 'number',
    /** For showing amounts. */
    currency: venue.currencySymbol || 'zł',
  }
}

export const settingsGroups = {
  place,
  hardware,
  sales,
  takeout,
  counter,
  money,
  guest,
  portions,
}

export type VenueSettingsGroup = keyof typeof settingsGroups

export type VenueFields = PlaceFields &
  VenueHardwareSettings &
  SalesFields &
  TakeoutFields &
  CounterFields &
  MoneyFields &
  GuestFields &
  PortionFields &
  ReturnType<typeof readOthers>

export function readVenueFields(venue: Partial<VenueSettings>): VenueFields {
  return {
    ...place.read(venue),
    ...hardware.read(venue),
    ...sales.read(venue),
    ...takeout.read(venue),
    ...counter.read(venue),
    ...money.read(venue),
    ...guest.read(venue),
    ...portions.read(venue),
    ...readOthers(venue),
  }
}
