import { mdiBagChecked, mdiGlassCocktail, mdiMoped, mdiPound, mdiTableFurniture } from '@mdi/js'
import type { StationTicket } from '../records'
import { readyAt } from './ticketTimes'

/** What one party or order still waits for at this station. */
export interface SessionGroup {
  sessionId: string
  /** Stands for all where it comes to their place. */
  first: StationTicket
  tickets: StationTicket[]
  /** Portions. */
  count: number
  /** When the first of its tickets should be ready (ms). */
  readyAt: number
}

/** The parties among the tickets, the most urgent first. */
export function sessionGroups(tickets: readonly StationTicket[]): SessionGroup[] {
  const groups = new Map<string, SessionGroup>()
  for (const ticket of tickets) {
    const { sessionId, qty } = ticket
    const known = groups.get(sessionId)
    if (known) {
      known.tickets.push(ticket)
      known.count += qty
      known.readyAt = Math.min(known.readyAt, readyAt(ticket))
    } else {
      const group = { sessionId, first: ticket, tickets: [ticket], count: qty }
      groups.set(sessionId, { ...group, readyAt: readyAt(ticket) })
    }
  }
  return [...groups.values()].sort((a, b) => a.readyAt - b.readyAt)
}

export function placeIcon({ takeout, objectType }: StationTicket): string {
  if (takeout?.channel === 'counter') return mdiPound
  if (takeout?.channel === 'delivery') return mdiMoped
  if (takeout) return mdiBagChecked
  return objectType === 'bar' ? mdiGlassCocktail : mdiTableFurniture
}

export const sortModes = ['tables', 'oldest', 'newest'] as const

export type SortMode = (typeof sortModes)[number]

/** Tickets table by table, the most urgent first, or simply by their age. */
export function sortTickets(groups: readonly SessionGroup[], mode: SortMode): StationTicket[] {
  if (mode === 'tables') {
    return groups.flatMap(({ tickets }) =>
      tickets.toSorted((a, b) => readyAt(a) - readyAt(b) || orderedAt(a) - orderedAt(b)),
    )
  }
  const direction = mode === 'oldest' ? 1 : -1
  const all = groups.flatMap(({ tickets }) => tickets)
  return all.sort((a, b) => direction * (orderedAt(a) - orderedAt(b)))
}

function orderedAt({ createdAt }: StationTicket): number {
  return Date.parse(createdAt)
}
