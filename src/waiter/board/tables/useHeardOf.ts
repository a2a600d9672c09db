import { onLive } from '@/core/live/onLive'
import type { LiveEventType } from '@/core/live/events'

const aboutParties = ['order.changed', 'session.changed', 'table.state.changed'] as const
const aboutBookings = [
  'reservation.created',
  'reservation.cancelled',
  'reservation.held',
  'reservation.changed',
  'reservation.noshow',
  'reservation.conflict',
  'reservation.unverified',
] as const

/** After any of these some table may look different. */
export const tableEvents: readonly LiveEventType[] = [...aboutParties, ...aboutBookings]

/** By the id of its session; nobody in particular stands for the whole floor. */
export type Party = string | undefined

/**
 * The parties of whom something was heard since their tables were last read. Most events of an
 * evening are about one of them, and the rooms where the others sit needn't be asked for anew.
 */
export function useHeardOf() {
  /** With the number of the last event about each. */
  const heardOf = new Map<Party, number>()
  let events = 0
  const hear = (party?: Party) => heardOf.set(party, ++events)

  onLive<{ sessionId?: string } | undefined>(aboutParties, (change) => hear(change?.sessionId))
  onLive(aboutBookings, () => hear())

  /**
   * Begins a reading, and ends it with `done`. Until then another one is about the same parties, too:
   * it may overtake this one.
   */
  function begin() {
    const about = new Map(heardOf)
    return {
      parties: [...about.keys()],
      done() {
        for (const [party, event] of about) if (heardOf.get(party) === event) heardOf.delete(party)
      },
    }
  }

  return { hear, begin }
}
