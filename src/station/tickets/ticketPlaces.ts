import type { Labels } from '@/core/i18n/labels'
import { stoolLabel } from '@/floor/barStools'
import { dinerText } from '@/waiter/dinerText'
import type { StationTicket, TicketTakeout } from '../records'

/** What must be added so that no two places, and no two guests at one table, are mixed up. */
export interface PlaceHints {
  /** Table labels that more than one room uses. */
  inSeveralRooms: ReadonlySet<string>
  /** Parties of which several guests have ordered by themselves. */
  severalDiners: ReadonlySet<string>
  /** The tickets come from more than one room. */
  severalRooms: boolean
}

export function placeHints(tickets: readonly StationTicket[]): PlaceHints {
  const atTables = tickets.filter(({ takeout, objectType }) => !takeout && objectType !== 'bar')
  return {
    inSeveralRooms: severalOf(atTables, 'tableLabel', ({ roomName }) => roomName),
    severalDiners: severalOf(tickets, 'sessionId', ({ diner }) => diner?.dinerNo),
    severalRooms: new Set(tickets.flatMap(({ roomName }) => roomName || [])).size > 1,
  }
}

/** The keys under which the tickets hold more than one value. */
function severalOf(
  tickets: readonly StationTicket[],
  key: 'tableLabel' | 'sessionId',
  valueOf: (ticket: StationTicket) => string | number | undefined,
): ReadonlySet<string> {
  const first = new Map<string, string | number>()
  const several = new Set<string>()
  for (const ticket of tickets) {
    const [name, value] = [ticket[key], valueOf(ticket)]
    if (!name || value === undefined || value === '') continue
    if (!first.has(name)) first.set(name, value)
    else if (first.get(name) !== value) several.add(name)
  }
  return several
}

/** Who ordered it, where that has to be said. */
function dinerName(labels: Labels, ticket: StationTicket, hints: PlaceHints): string {
  const { diner, sessionId } = ticket
  return diner && hints.severalDiners.has(sessionId) ? dinerText(labels, diner) : ''
}

/** The party or order as its button names it: "12 · Taras", "Bar · Hoker 3", "#47". */
export function sessionLabel(labels: Labels, ticket: StationTicket, hints: PlaceHints): string {
  const { takeout, objectType, barLabel, stoolNo, tableLabel = '—' } = ticket
  if (takeout) return `#${takeout.pickupCode}`
  if (objectType === 'bar') return stoolLabel(labels, barLabel, stoolNo)
  return joined(tableLabel, roomSuffix(ticket, hints))
}

/** "2× Żurek — 12", where a ticket is talked about beside the list. */
export function ticketTitle(labels: Labels, ticket: StationTicket, hints: PlaceHints): string {
  const { qty, shortName, name } = ticket
  return `${qty}× ${shortName || name} — ${sessionLabel(labels, ticket, hints)}`
}

/** The place in the words that need no other ticket beside it. */
export function ticketPlaceLabel(labels: Labels, ticket: StationTicket, hints: PlaceHints): string {
  const { takeout, objectType, barLabel, stoolNo, tableLabel = '—', seatNo } = ticket
  if (takeout?.channel === 'counter') return `${labels.COUNTER_NR_SHORT} ${takeout.pickupCode}`
  if (takeout) return joined(`${labels.TAKEOUT_TITLE} ${takeout.pickupCode}`, slotTime(takeout))
  if (objectType === 'bar') return stoolLabel(labels, barLabel, stoolNo)
  if (seatNo) return joined(tableLabel, `${labels.SEAT_SHORT}${seatNo}`)
  return joined(tableLabel, dinerName(labels, ticket, hints))
}

/** With the room as well, where the tickets come from several. */
export function placeInFull(labels: Labels, ticket: StationTicket, hints: PlaceHints): string {
  const room = ticket.takeout || !hints.severalRooms ? '' : (ticket.roomName ?? '')
  return joined(ticketPlaceLabel(labels, ticket, hints), room)
}

/** What the closed ticket says of its place; nothing when the list shows only this place. */
export function placeTag(
  labels: Labels,
  ticket: StationTicket,
  hints: PlaceHints,
  onlyThisPlace: boolean,
): string {
  const { takeout } = ticket
  if (takeout) return onlyThisPlace ? '' : takeoutTag(labels, takeout)
  const place = onlyThisPlace ? '' : sessionLabel(labels, ticket, hints)
  return joined(place, dinerName(labels, ticket, hints))
}

function takeoutTag(labels: Labels, takeout: TicketTakeout): string {
  const { channel, pickupCode } = takeout
  if (channel === 'counter') return `${labels.COUNTER_NR_SHORT} ${pickupCode}`
  const courier = channel === 'delivery' ? labels.ROLE_COURIER : ''
  return joined(`#${pickupCode}`, courier, slotTime(takeout))
}

function roomSuffix({ tableLabel = '', roomName }: StationTicket, hints: PlaceHints): string {
  return hints.inSeveralRooms.has(tableLabel) ? (roomName ?? '') : ''
}

let clock: Intl.DateTimeFormat | undefined

/** On this device's clock. */
function slotTime({ slotAt }: TicketTakeout): string {
  clock ??= new Intl.DateTimeFormat([], { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' })
  return slotAt ? clock.format(new Date(slotAt)) : ''
}

function joined(...parts: string[]): string {
  return parts.filter(Boolean).join(' · ')
}
