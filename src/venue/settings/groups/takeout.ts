/*
 * Turns the venue's record into the form values of the takeout settings, and those back into the
 * body of a save. `read` fills gaps with defaults, while `body` brings typed numbers into range,
 * so a field may hold odd input until it is sent. After a save without an answer, useVenueSettings
 * runs the stored record through both and compares the bodies.
 */
import { clamp } from '@/core/clamp'
import { normalizeAggregators } from '@/takeout/aggregators'
import type { VenueTakeoutSettings } from '../../records'
import { type Entry, amount, text, whole } from './entries'
import type { SettingsGroup } from '.'

export const takeout: SettingsGroup<TakeoutFields, VenueTakeoutSettings> = {
  // useVenueSettings watches the keys that `read({})` returns, so a field left out here would
  // start no autosave.
  read: (venue) => ({
    takeoutMinOrder: venue.takeoutMinOrder ?? 0,
    aggregatorProviders: normalizeAggregators(venue.aggregatorProviders),
    takeoutSlotMinutes: venue.takeoutSlotMinutes ?? 15,
    takeoutSlotCapacity: venue.takeoutSlotCapacity ?? 4,
    takeoutLeadMinutes: venue.takeoutLeadMinutes ?? 30,
    takeoutPayAtCounter: !!venue.takeoutPayAtCounter,
    takeoutDeliveryFee: venue.takeoutDeliveryFee ?? 0,
    takeoutDeliveryPerKm: venue.takeoutDeliveryPerKm ?? 0,
    takeoutRadiusM: venue.takeoutRadiusM ?? 5000,
    packagingBagProductId: text(venue.packagingBagProductId),
    packagingBagQty: venue.packagingBagQty ?? 1,
    packagingCharge: !!venue.packagingCharge,
    packagingBagCharge: !!venue.packagingBagCharge,
  }),
  // Slot minutes left empty or at 0 become 15 before the limits apply; 3 becomes 5, and 200
  // becomes 120. An `undefined` quantity drops out of the JSON, so without a bag product none is
  // sent.
  body: (fields) => ({
    takeoutMinOrder: clamp(amount(fields.takeoutMinOrder), 0),
    aggregatorProviders: fields.aggregatorProviders,
    takeoutSlotMinutes: clamp(Number(fields.takeoutSlotMinutes) || 15, 5, 120),
    takeoutSlotCapacity: clamp(Math.round(fields.takeoutSlotCapacity ?? 20), 0, 100),
    takeoutLeadMinutes: clamp(Number(fields.takeoutLeadMinutes) || 0, 0, 600),
    takeoutPayAtCounter: fields.takeoutPayAtCounter,
    takeoutDeliveryFee: clamp(amount(fields.takeoutDeliveryFee), 0),
    takeoutDeliveryPerKm: clamp(amount(fields.takeoutDeliveryPerKm), 0, 1000),
    takeoutRadiusM: clamp(Number(fields.takeoutRadiusM) || 5000, 100, 100_000),
    packagingBagProductId: fields.packagingBagProductId,
    packagingBagQty: fields.packagingBagProductId
      ? whole(fields.packagingBagQty, 1, 1, 10)
      : undefined,
    packagingCharge: fields.packagingCharge,
    packagingBagCharge: fields.packagingBagCharge,
  }),
}

/**
 * Optional numbers become `Entry` too, because their type includes `undefined`; other settings
 * keep their type.
 */
export type TakeoutFields = {
  [Field in keyof Required<VenueTakeoutSettings>]: VenueTakeoutSettings[Field] extends
    number | undefined
    ? Entry
    : VenueTakeoutSettings[Field]
}
