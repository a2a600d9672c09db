/*
 * Carries the venue's identity and position between the record and the form. Coordinates are text
 * in the form and numbers in the record; the currency code is upper case in the form and lower
 * case when sent.
 */
import type { VenuePlaceSettings } from '../../records'
import { text } from './entries'
import type { SettingsGroup } from '.'

export const place: SettingsGroup<PlaceFields, VenuePlaceSettings> = {
  read: (venue) => ({
    name: text(venue.name),
    legalName: text(venue.legalName),
    nip: text(venue.nip),
    street: text(venue.street),
    postalCode: text(venue.postalCode),
    city: text(venue.city),
    country: text(venue.country),
    latStr: String(venue.latitude ?? ''),
    lngStr: String(venue.longitude ?? ''),
    phone: text(venue.phone),
    email: text(venue.email),
    website: text(venue.website),
    defaultLanguage: text(venue.defaultLanguage),
    currencySymbol: text(venue.currencySymbol),
    currencyCode: text(venue.currency).toUpperCase(),
  }),
  body: placeBody,
}

export interface PlaceFields extends Omit<
  VenuePlaceSettings,
  'latitude' | 'longitude' | 'currency'
> {
  /**
   * Kept as typed, so that an unfinished number isn't rewritten under the typist's hands.
   */
  latStr: string
  lngStr: string
  currencyCode: string
}

/** The number with which a typed coordinate begins. */
export function coordinate(value: string): number | undefined {
  // Parsing stops at the first character that doesn't fit: '52.2297 N' gives 52.2297, but
  // '52,2297' would give 52, so a comma must be a dot by now.
  const number = Number.parseFloat(value)
  return Number.isFinite(number) ? number : undefined
}

/**
 * A coordinate that can't be read becomes undefined, which JSON leaves out; 'PLN ' is sent as
 * 'pln'.
 */
export function placeBody(fields: PlaceFields): VenuePlaceSettings {
  return {
    name: fields.name.trim(),
    legalName: fields.legalName,
    nip: fields.nip,
    street: fields.street,
    postalCode: fields.postalCode,
    city: fields.city,
    country: fields.country,
    phone: fields.phone,
    email: fields.email,
    website: fields.website,
    defaultLanguage: fields.defaultLanguage,
    currencySymbol: fields.currencySymbol,
    currency: fields.currencyCode.trim().toLowerCase(),
    latitude: coordinate(fields.latStr),
    longitude: coordinate(fields.lngStr),
  }
}
