import type { VenueSettings } from '../records'
import { tableQrModeOf } from '../settings/tableQrMode'

interface ChannelAnswers {
  takeout: boolean
  /** By the venue's own couriers. */
  delivery: boolean
  reservations: boolean
  buffet: boolean
  tips: 'voluntary' | 'forced' | 'none'
  /** What a forced one adds to the bill. */
  percent: number
  /** Nobody is asked about reservations in a venue without them. */
  hasTables: boolean
}

export function channelAnswers(venue: Partial<VenueSettings>): ChannelAnswers {
  const tipKind = venue.tipForced ? 'forced' : 'voluntary'
  return {
    takeout: !!venue.takeoutEnabled,
    delivery: !!venue.takeoutDelivery,
    reservations: venue.reservationsEnabled ?? true,
    buffet: !!venue.buffetEnabled,
    tips: venue.tipEnabled ? tipKind : 'none',
    percent: venue.tipDefaultPercent || 10,
    hasTables: tableQrModeOf(venue) !== 'no_tables',
  }
}

/** Only what the answers decide: a venue without tips keeps the percent it had. */
export function changeOfChannels(answers: ChannelAnswers): Partial<VenueSettings> {
  const { takeout, delivery, reservations, buffet, tips, percent, hasTables } = answers
  const isForced = tips === 'forced'
  return {
    takeoutEnabled: takeout,
    takeoutPickup: takeout,
    takeoutDelivery: takeout && delivery,
    ...(hasTables && { reservationsEnabled: reservations }),
    buffetEnabled: buffet,
    tipEnabled: tips !== 'none',
    ...(tips !== 'none' && { tipForced: isForced, tipMode: isForced ? 'percent' : 'voluntary' }),
    ...(isForced && { tipDefaultPercent: percent }),
  }
}
