/*
 * Offers the automatic portion sizes until the venue has its own, and sends whichever list the
 * chosen mode calls for.
 */
import { automaticSizes } from '@/menu/portionSizes'
import type { PortionSize } from '@/menu/records'
import type { VenuePortionSettings } from '../../records'
import type { SettingsGroup } from '.'

export const portions: SettingsGroup<PortionFields, VenuePortionSettings> = {
  read: (venue) => ({
    portionsOn: !!venue.portionSizesEnabled,
    portionMode: venue.portionMode === 'custom' ? 'custom' : 'auto',
    portionSizes: copySizes(venue.portionSizes?.length ? venue.portionSizes : automaticSizes),
  }),
  // In 'auto' mode the form's own list is ignored. Names are trimmed before the filter, so a row
  // named ' ' drops out, as does one whose factor is zero, negative or not a number.
  body: ({ portionsOn, portionMode, portionSizes }) => ({
    portionSizesEnabled: portionsOn,
    portionMode,
    portionSizes: (portionMode === 'custom' ? portionSizes : automaticSizes)
      .map(({ name, factor, isDefault }) => ({
        name: name.trim(),
        factor: Number(factor),
        isDefault: !!isDefault,
      }))
      .filter(({ name, factor }) => name && factor > 0),
  }),
}

export interface PortionFields {
  portionsOn: boolean
  portionMode: 'auto' | 'custom'
  portionSizes: PortionSize[]
}

/**
 * Copies each size too, so that editing a row can't change the shared automatic sizes.
 */
function copySizes(sizes: readonly PortionSize[]): PortionSize[] {
  return sizes.map((size) => ({ ...size }))
}
