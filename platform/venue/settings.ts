/*
 * Puts a venue's settings together from several places and sorts changes back into them. Name and
 * position live on the venue, the payment account comes from the payouts, and the rest is a stored
 * record that starts from the seed. Reading builds a new object, so setting a field on it stores
 * nothing; changes go through changeSettings.
 */
import { automaticSizes } from '../../src/menu/portionSizes.ts'
import type { PortionSize } from '../../src/menu/records.ts'
import { isQrOwnerSwitchable, tableQrModeOf } from '../../src/venue/settings/tableQrMode.ts'
import type { VenueSettings } from '../../src/venue/records.ts'
import type { Endpoint } from '../server/endpoint.ts'
import { without } from '../server/without.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { payoutsOf } from './payouts.ts'
import { management, owners } from './rights.ts'
import { seedSettings } from './seed.ts'

/** Name and place are the venue's own, for everybody who knows it. */
type StoredSettings = Omit<VenueSettings, 'id' | 'name' | 'latitude' | 'longitude'>

const storedOf = stateOf((venue: Venue): StoredSettings => seedSettings(venue))

/** The venue's one record: channels, charges and portion sizes are read off it. */
export function settingsOf(venue: Venue): VenueSettings {
  const { id, name, position } = venue
  const place = position && { latitude: position.lat, longitude: position.lng }
  const { accountId: stripeAccountId, chargesEnabled: stripeChargesEnabled } = payoutsOf(venue)
  // Later fields win over stored ones of the same name. Without a position no coordinates are
  // added.
  return { ...storedOf(venue), id, name, ...place, stripeAccountId, stripeChargesEnabled }
}

export function changeSettings(venue: Venue, change: Partial<VenueSettings>) {
  const { name, latitude, longitude, tableQrEnabled } = change
  if (name?.trim()) venue.name = name.trim()
  if (latitude !== undefined || longitude !== undefined) {
    // One coordinate sent alone is joined with the known other one; if there is none, the position
    // becomes null. Comparing with undefined lets 0 pass as a coordinate.
    const lat = latitude ?? venue.position?.lat
    const lng = longitude ?? venue.position?.lng
    venue.position = lat === undefined || lng === undefined ? null : { lat, lng }
  }
  const stored = storedOf(venue)
  // The fields left out here live on the venue, or, like tableQrEnabled, are turned into another
  // field below.
  Object.assign(stored, without(change, 'id', 'name', 'latitude', 'longitude', 'tableQrEnabled'))
  const isSwitched = typeof tableQrEnabled === 'boolean'
  // Read after the assignment, so that the check sees a tableQrMode sent in the same change.
  if (isSwitched && isQrOwnerSwitchable(tableQrModeOf(settingsOf(venue)))) {
    stored.tableQrMode = tableQrEnabled ? 'static' : 'none'
  }
}

/** The sizes in which dishes are sold; none when the venue doesn't sell by size. */
export function portionSizesOf(venue: Venue): PortionSize[] | undefined {
  const { portionSizesEnabled, portionMode, portionSizes } = settingsOf(venue)
  if (!portionSizesEnabled) return undefined
  // Custom mode without any sizes falls back to the automatic ones, copied so that a caller can't
  // reorder or extend the shared list.
  return portionMode === 'custom' && portionSizes?.length ? portionSizes : [...automaticSizes]
}

export const settingsEndpoints: Endpoint[] = [
  management('GET', '/venue', ({ venue }) => settingsOf(venue)),

  owners<Partial<VenueSettings>>('PATCH', '/venue', ({ venue, body }) => {
    changeSettings(venue, body)
  }),
]
