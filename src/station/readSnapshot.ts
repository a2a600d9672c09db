import { normalizeCarriedOpen, type CarriedOpenItem } from '@/prep/productionFields'
import type { RefillRow, StationQueueSnapshot, StationTicket } from './records'

/** What a cook has to know about the list itself. */
export interface StationNotes {
  /** The stations follow from the person's role: the roster doesn't name them today. */
  byRole: boolean
  stations: string[]
  dayClosed: boolean
  carriedOpen: CarriedOpenItem[]
}

export const noNotes: StationNotes = {
  byRole: false,
  stations: [],
  dayClosed: false,
  carriedOpen: [],
}

/** What the station makes in batches, in the shapes in which the planners send it. */
export interface ProductionRows {
  rows: readonly unknown[]
  businessDay?: string
}

/** Servers of before sent the rows alone. */
export type SnapshotReply = StationQueueSnapshot | NonNullable<StationQueueSnapshot['orders']>

export function ticketsOf(reply: SnapshotReply): StationTicket[] {
  const rows = Array.isArray(reply) ? reply : (reply.orders ?? [])
  return rows.filter(isTicket)
}

/** Nothing from a server of before: what the screen shows then stays. */
export function productionOf(reply: SnapshotReply): ProductionRows | null {
  if (Array.isArray(reply)) return null
  const { orders = [], production = [], businessDay } = reply
  return { rows: [...orders.filter((row) => !isTicket(row)), ...production], businessDay }
}

export function notesOf(reply: SnapshotReply): StationNotes {
  if (Array.isArray(reply)) return noNotes
  const { stationsSource, stations = [], dayClosed, carriedOpen } = reply
  return {
    byRole: stationsSource === 'role',
    stations: stations
      .map((station) => (typeof station === 'string' ? station : (station.name ?? '')).trim())
      .filter(Boolean),
    dayClosed: dayClosed === true,
    carriedOpen: normalizeCarriedOpen(carriedOpen),
  }
}

function isTicket(row: StationTicket | RefillRow): row is StationTicket {
  const { refill, isRefill, kind } = row as RefillRow
  return !refill && !isRefill && kind !== 'refill'
}
