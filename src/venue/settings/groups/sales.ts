/*
 * Carries the switches for ways of selling between the record and the form. What a record lacks is
 * on for some switches and off for others, so each line of `read` picks its own default. Sending
 * also depends on `qrMode`, which this group doesn't read itself but finds among the venue's other
 * fields.
 */
import type { VenueSalesSettings } from '../../records'
import { type Entry, isOn, whole } from './entries'
import { isQrOwnerSwitchable, tableQrModeOf } from '../tableQrMode'
import type { SettingsGroup } from '.'

export const sales: SettingsGroup<SalesFields, VenueSalesSettings> = {
  // The code switch has no stored value to read: it is on exactly when the mode worked out from
  // the record is 'static'.
  read: (venue) => ({
    epaperActive: venue.epaperActive ?? true,
    reservationsEnabled: isOn(venue.reservationsEnabled),
    counterSaleEnabled: isOn(venue.counterSaleEnabled),
    eventsEnabled: isOn(venue.eventsEnabled),
    tableQrEnabled: tableQrModeOf(venue) === 'static',
    selfOrderActive: venue.selfOrderActive ?? true,
    takeoutEnabled: !!venue.takeoutEnabled,
    takeoutPickup: venue.takeoutPickup ?? true,
    takeoutDelivery: !!venue.takeoutDelivery,
    hotelRoomService: !!venue.hotelRoomService,
    hotelPayInRoom: !!venue.hotelPayInRoom,
    hotelChargeToRoom: !!venue.hotelChargeToRoom,
    geofenceEnabled: venue.guestGeofenceEnabled ?? true,
    geofenceRadius: venue.guestGeofenceRadiusM ?? 100,
    stocktakeBlind: !!venue.stocktakeBlind,
    stockTracking: isOn(venue.stockTrackingEnabled),
    buffetEnabled: !!venue.buffetEnabled,
  }),
  // Undefined keeps a field out of the JSON: bookings for a venue without tables, and the code
  // switch where the owner can't turn it. A radius of 5 is sent as 10, 5000 as 2000, and an empty
  // one as 100.
  body: (fields) => ({
    epaperActive: fields.epaperActive,
    reservationsEnabled: fields.qrMode === 'no_tables' ? undefined : fields.reservationsEnabled,
    counterSaleEnabled: fields.counterSaleEnabled,
    eventsEnabled: fields.eventsEnabled,
    tableQrEnabled: isQrOwnerSwitchable(fields.qrMode) ? fields.tableQrEnabled : undefined,
    selfOrderActive: fields.selfOrderActive,
    takeoutEnabled: fields.takeoutEnabled,
    takeoutPickup: fields.takeoutPickup,
    takeoutDelivery: fields.takeoutDelivery,
    hotelRoomService: fields.hotelRoomService,
    hotelPayInRoom: fields.hotelPayInRoom,
    hotelChargeToRoom: fields.hotelChargeToRoom,
    guestGeofenceEnabled: fields.geofenceEnabled,
    guestGeofenceRadiusM: whole(fields.geofenceRadius, 100, 10, 2000),
    stocktakeBlind: fields.stocktakeBlind,
    stockTrackingEnabled: fields.stockTracking,
    buffetEnabled: fields.buffetEnabled,
  }),
  // Its own dialog asks first, and saves it.
  quiet: ['stockTracking'],
}

/**
 * Settings that the form holds under shorter names.
 */
type GeofenceAndStock = 'guestGeofenceEnabled' | 'guestGeofenceRadiusM' | 'stockTrackingEnabled'

/**
 * Required, because `read` gives a value even to those fields that the record may lack.
 */
export interface SalesFields extends Required<Omit<VenueSalesSettings, GeofenceAndStock>> {
  geofenceEnabled: boolean
  geofenceRadius: Entry
  stockTracking: boolean
}
