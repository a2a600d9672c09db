/*
 * Carries what guests are told between the record and the form almost one to one; only the
 * read-back threshold changes its name and may be empty while somebody types.
 */
import type { VenueGuestSettings } from '../../records'
import { type Entry, text, whole } from './entries'
import type { SettingsGroup } from '.'

export const guest: SettingsGroup<GuestFields, VenueGuestSettings> = {
  // Both lists become new arrays, so adding to or removing from them in the form leaves the
  // record's own arrays alone.
  read: (venue) => ({
    venueTypes: [...(venue.venueTypes ?? [])],
    venueProfile: text(venue.venueProfile),
    // `wifiMode` says more.
    amenities: (venue.amenities ?? []).filter((slug) => slug !== 'wifi'),
    wifiMode: venue.wifiMode ?? 'none',
    wifiSsid: text(venue.wifiSsid),
    wifiPassword: text(venue.wifiPassword),
    parkingInfo: text(venue.parkingInfo),
    accessInfo: text(venue.accessInfo),
    toiletInfo: text(venue.toiletInfo),
    eventsInfo: text(venue.eventsInfo),
    readbackThreshold: venue.waiterReadbackThreshold ?? 4,
  }),
  // Only the profile is trimmed. A threshold of 150 is sent as 99, and an empty or zero one as 4.
  body: (fields) => ({
    venueTypes: fields.venueTypes,
    venueProfile: fields.venueProfile.trim(),
    amenities: fields.amenities,
    wifiMode: fields.wifiMode,
    wifiSsid: fields.wifiSsid,
    wifiPassword: fields.wifiPassword,
    parkingInfo: fields.parkingInfo,
    accessInfo: fields.accessInfo,
    toiletInfo: fields.toiletInfo,
    eventsInfo: fields.eventsInfo,
    waiterReadbackThreshold: whole(fields.readbackThreshold, 4, 1, 99),
  }),
}

export interface GuestFields extends Omit<VenueGuestSettings, 'waiterReadbackThreshold'> {
  readbackThreshold: Entry
}
