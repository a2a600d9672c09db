import type { StationTicket } from '../records'

/*
 * All times of a ticket follow from its record and the screen's one clock. Minutes are whole, and
 * what lies in the past has none.
 */

const usualMinutes = 5

function minutesUntil(moment: number, now: number): number | null {
  const minutes = Math.ceil((moment - now) / 60_000)
  return minutes > 0 ? minutes : null
}

/** When the ticket should be ready (ms); after everything else when nobody knows. */
export function readyAt({ readyEtaAt }: StationTicket): number {
  return readyEtaAt ? Date.parse(readyEtaAt) : Number.MAX_SAFE_INTEGER
}

export function isTicketOverdue(ticket: StationTicket, now: number): boolean {
  return readyAt(ticket) <= now
}

export function waitingMinutes({ createdAt }: StationTicket, now: number): number {
  return Math.max(0, Math.floor((now - Date.parse(createdAt)) / 60_000))
}

/** How long it will still take: as typed here, as announced, or as the dish usually takes. */
export function shownEtaMinutes(ticket: StationTicket, now: number, edit?: number): number {
  return edit ?? minutesToReady(ticket, now) ?? preparationMinutes(ticket) ?? usualMinutes
}

/** The waiter asked for the dish later: minutes until it may be served. */
export function notBeforeMinutes(ticket: StationTicket, now: number): number | null {
  return ticket.delayMinutes ? minutesUntil(earliestServing(ticket), now) : null
}

/** Minutes until a delayed dish has to be started. */
export function startInMinutes(ticket: StationTicket, now: number): number | null {
  const preparation = preparationMinutes(ticket)
  if (!ticket.delayMinutes || ticket.status !== 'new' || preparation === undefined) return null
  return minutesUntil(earliestServing(ticket) - preparation * 60_000, now)
}

/** The last two minutes before the ticket should be ready. */
export function isTicketEnding(ticket: StationTicket, now: number, edit?: number): boolean {
  return (
    minutesToReady(ticket, now) !== null &&
    notBeforeMinutes(ticket, now) === null &&
    shownEtaMinutes(ticket, now, edit) <= 2
  )
}

export function preparationMinutes(ticket: StationTicket): number | undefined {
  return ticket.prepEtaMinutes ?? ticket.prepTimeMinutes
}

function minutesToReady(ticket: StationTicket, now: number): number | null {
  return ticket.readyEtaAt ? minutesUntil(readyAt(ticket), now) : null
}

function earliestServing({ createdAt, delayMinutes = 0 }: StationTicket): number {
  return Date.parse(createdAt) + delayMinutes * 60_000
}
