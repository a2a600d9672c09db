/*
 * Turns the stored tip settings into a form with one choice of kind and three amount boxes, and
 * back into the record's flags and list.
 */
import type { VenueMoneySettings } from '../../records'
import { type Entry, amount, whole } from './entries'
import type { SettingsGroup } from '.'

export const money: SettingsGroup<MoneyFields, VenueMoneySettings> = {
  read: (venue) => ({
    tipEnabled: !!venue.tipEnabled,
    tipKind: venue.tipForced ? 'forced' : 'voluntary',
    tipDefaultPercent: venue.tipDefaultPercent ?? 10,
    tipAmounts: tipSlots(venue.tipAmounts),
  }),
  body: ({ tipEnabled, tipKind, tipDefaultPercent, tipAmounts }) => {
    // Tips can be forced only while they are on: with tips off, a chosen 'forced' is sent as
    // `tipForced` false and mode 'voluntary'.
    const tipForced = tipEnabled && tipKind === 'forced'
    return {
      tipEnabled,
      tipMode: tipForced ? 'percent' : 'voluntary',
      tipForced,
      tipDefaultPercent: whole(tipDefaultPercent, 0, 0, 100),
      tipAmounts: tipAmounts.map(amount).filter((tip) => tip > 0),
    }
  },
}

export interface MoneyFields {
  tipEnabled: boolean
  /** On every bill, or as the guests like. */
  tipKind: 'forced' | 'voluntary'
  tipDefaultPercent: Entry
  /** Always three, some of them empty. */
  tipAmounts: Entry[]
}

/**
 * Drops what isn't a positive number, then pads or cuts to three: [5, 0, 12] gives [5, 12, null].
 */
function tipSlots(stored: readonly unknown[] | null | undefined): Entry[] {
  const amounts = (stored ?? []).map(Number).filter((tip) => tip > 0)
  return [0, 1, 2].map((slot) => amounts[slot] ?? null)
}
