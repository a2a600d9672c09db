/*
 * Checks the expected times, place names and sort orders of tickets against one fixed moment. Each
 * case changes a few fields of a plain table ticket, so what it expects follows from those fields
 * alone.
 */
import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import { polishLabels } from '@/core/i18n/polish'
import type { StationTicket } from '../records'
import { sessionGroups, sortTickets, type SortMode } from './sessionGroups'
import { placeHints, placeTag, sessionLabel, ticketPlaceLabel } from './ticketPlaces'
import {
  isTicketEnding,
  isTicketOverdue,
  notBeforeMinutes,
  shownEtaMinutes,
  startInMinutes,
} from './ticketTimes'

const labels = polishLabels as unknown as Labels
const now = Date.parse('2025-07-04T18:00:00Z')
/**
 * Negative minutes lie in the past; every ticket time here is counted from the same `now`.
 */
const inMinutes = (minutes: number) => new Date(now + minutes * 60_000).toISOString()

function ticket(given: Partial<StationTicket> = {}): StationTicket {
  return {
    id: 'line',
    sessionId: 'party',
    name: 'Żurek',
    qty: 1,
    menuItemId: 'zurek',
    status: 'new',
    createdAt: inMinutes(-10),
    objectType: 'table',
    tableLabel: '4',
    roomName: 'Sala',
    addOn: false,
    options: [],
    removals: [],
    ...given,
  }
}

// Part minutes are rounded up, so 7.2 gives 8. A time that has passed yields none, and the 20
// minutes the station announced take over.
test.each<[string, Partial<StationTicket>, number]>([
  ['as announced', { readyEtaAt: inMinutes(7.2), prepEtaMinutes: 20 }, 8],
  [
    'as the station last said, once that has passed',
    { readyEtaAt: inMinutes(-1), prepEtaMinutes: 20 },
    20,
  ],
  ['as the dish usually takes', { prepTimeMinutes: 12 }, 12],
  ['five minutes when nobody knows', {}, 5],
])('the expected time is %s', (_, given, minutes) => {
  expect(shownEtaMinutes(ticket(given), now)).toBe(minutes)
  // A number typed by the cook beats all the other sources.
  expect(shownEtaMinutes(ticket(given), now, 3)).toBe(3)
})

test('a ticket is late from its minute on, and ending in the last two before', () => {
  // At 0 the ticket is already late and has no minutes left, so it isn't ending any more; 2 is
  // still within the limit and 3 is not.
  const states = [-1, 0, 2, 3].map((minutes) => {
    const one = ticket({ readyEtaAt: inMinutes(minutes) })
    return [isTicketOverdue(one, now), isTicketEnding(one, now)]
  })
  expect(states).toEqual([
    [true, false],
    [true, false],
    [false, true],
    [false, false],
  ])
  // Without a ready time the ticket sorts after everything else and can be neither late nor
  // ending.
  expect(isTicketOverdue(ticket(), now) || isTicketEnding(ticket(), now)).toBe(false)
})

test('a dish for later says when to start, and hurries nobody until then', () => {
  // Ordered 10 minutes ago with a delay of 30, it may be served in 20 minutes; less 12 minutes of
  // preparation, it has to be started in 8. The ready time in 2 minutes would make it ending if
  // the delay didn't hold that back.
  const later = ticket({ delayMinutes: 30, prepTimeMinutes: 12, readyEtaAt: inMinutes(2) })
  expect([startInMinutes(later, now), notBeforeMinutes(later, now)]).toEqual([8, 20])
  expect(isTicketEnding(later, now)).toBe(false)
  expect(startInMinutes({ ...later, status: 'preparing' }, now)).toBeNull()
  expect(startInMinutes({ ...later, prepTimeMinutes: undefined }, now)).toBeNull()
})

test('rooms and guests are named only where they could be mixed up', () => {
  const ola = { name: 'Ola', dinerNo: 1 }
  const inside = ticket({ diner: ola })
  const outside = ticket({ sessionId: 'b', roomName: 'Taras' })
  // Shares the default session with `inside`, so that party has guests 1 and 2 and both need
  // naming. This one has no name and is called by number.
  const secondGuest = ticket({ diner: { dinerNo: 2 } })
  const tag = (one: StationTicket, all: StationTicket[], alone = false) =>
    placeTag(labels, one, placeHints(all), alone)

  expect(tag(inside, [inside])).toBe('4')
  // Table 4 exists in both Sala and Taras here, which brings in the room. Ola stays unnamed, being
  // the only guest of her party.
  expect(tag(inside, [inside, outside])).toBe('4 · Sala')
  expect(tag(secondGuest, [inside, secondGuest])).toBe('4 · Gość 2')
  // When the list shows only this place, the place is left out and just the guest remains.
  expect(tag(inside, [inside, secondGuest], true)).toBe('Ola')
  expect(sessionLabel(labels, outside, placeHints([inside, outside]))).toBe('4 · Taras')
})

test('orders go by their number, stools by their bar', () => {
  // Built from local time because slots are shown on the device's clock; that way 09:05 comes out
  // in whatever zone the test runs.
  const slotAt = new Date(2025, 6, 4, 9, 5).toISOString()
  const order = (channel: 'counter' | 'pickup' | 'delivery') =>
    ticket({ takeout: { channel, pickupCode: '47', slotAt, serveMode: 'togo' } })
  const stool = ticket({ objectType: 'bar', tableLabel: undefined, barLabel: 'Bar', stoolNo: 3 })
  const tags = [order('counter'), order('pickup'), order('delivery'), stool].map((one) =>
    placeTag(labels, one, placeHints([one]), false),
  )
  expect(tags).toEqual(['Nr 47', '#47 · 09:05', '#47 · Kurier · 09:05', 'Bar · Hoker 3'])
  const seat = ticket({ seatNo: 2 })
  expect(ticketPlaceLabel(labels, seat, placeHints([seat]))).toBe('4 · K2')
})

// By tables, the party goes first because its earliest ready time, 1 minute, beats the 5 of the
// other, and within it the ticket without a ready time comes last. The other two modes ignore
// parties and go by age: 30, 20 and 1 minutes.
test.each<[SortMode, string[]]>([
  ['tables', ['urgent', 'same table', 'old']],
  ['oldest', ['old', 'urgent', 'same table']],
  ['newest', ['same table', 'urgent', 'old']],
])('sorted by %s', (mode, ids) => {
  const tickets = [
    ticket({ id: 'old', sessionId: 'b', createdAt: inMinutes(-30), readyEtaAt: inMinutes(5) }),
    ticket({ id: 'same table', createdAt: inMinutes(-1) }),
    ticket({ id: 'urgent', createdAt: inMinutes(-20), readyEtaAt: inMinutes(1) }),
  ]
  expect(sortTickets(sessionGroups(tickets), mode).map(({ id }) => id)).toEqual(ids)
})
