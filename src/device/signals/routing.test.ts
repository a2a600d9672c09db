/*
 * Pins down in two tables who hears which event. The first puts every role through
 * `signalForEvent` and compares the names of those who get a sound; the second checks the exact
 * sound of a booking for one role.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import {
  reservationSignalFor,
  signalForEvent,
  type RoutedSignalEvent,
  type SignalDetail,
} from './routing'

beforeEach(() => setActivePinia(createPinia()))

/**
 * The filter below keeps this order, so the expected names in the table must follow it.
 */
const all = ['owner', 'manager', 'kitchen', 'bar', 'waiter', 'supply', 'courier']

test.each<[RoutedSignalEvent, SignalDetail, buffetDesk: boolean, heardBy: string]>([
  ['food.ready', {}, false, 'owner manager waiter'],
  ['takeout.ready', {}, false, 'owner manager bar waiter'],
  ['guest.arrived', {}, false, 'owner manager bar waiter'],
  ['buffet.refill', {}, true, 'kitchen'],
  ['buffet.refill', { handledBy: 'bar', stationKind: 'kitchen' }, true, 'bar'],
  ['buffet.refill', { handledBy: 'buffet' }, true, 'owner manager waiter supply'],
  ['buffet.refill', { handledBy: 'buffet' }, false, ''],
  ['buffet.plan', { kitchen: 0, bar: 3 }, true, 'bar'],
  ['buffet.plan', { buffet: 2 }, true, 'waiter supply'],
  ['buffet.plan', { buffet: 2 }, false, ''],
  ['staff.message', { toUserId: 'me' }, false, all.join(' ')],
  ['staff.message', { toUserId: 'somebody' }, false, ''],
  ['staff.message', {}, false, ''],
])('%s %o (buffet desk: %s) is heard by: %s', (type, detail, buffetDesk, heardBy) => {
  // Any sound counts as heard; which one it is goes unchecked here. An empty result means that
  // nobody hears the event.
  const hearing = all.filter((role) =>
    signalForEvent(type, detail, { role, userId: 'me', buffetDesk }),
  )
  expect(hearing.join(' ')).toBe(heardBy)
})

/**
 * Counts from the moment of the run in days of 86,400,000 ms, so the rows don't age.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString()

// The rows also fix how a start is read: "soon" is no date and still sounds, and 90 minutes to go
// outweigh a `startAt` three days off. A held booking sounds for any day, while a change has to be
// a move.
test.each<[RoutedSignalEvent, SignalDetail, string, string | undefined]>([
  ['reservation.created', { startAt: inDays(0) }, 'waiter', 'reservation.new'],
  ['reservation.created', { startAt: 'soon' }, 'waiter', 'reservation.new'],
  ['reservation.created', { startAt: inDays(3), minutesUntil: 90 }, 'bar', 'reservation.new'],
  ['reservation.held', { startAt: inDays(3) }, 'waiter', 'reservation.new'],
  ['reservation.changed', { startAt: inDays(0) }, 'waiter', undefined],
  ['reservation.changed', { startAt: inDays(0), kind: 'moved' }, 'waiter', 'reservation.new'],
  ['reservation.noshow', {}, 'manager', 'reservation.alarm'],
  ['reservation.noshow', {}, 'kitchen', undefined],
])('%s %o sounds for the %s as %s', async (type, detail, role, kind) => {
  expect(await reservationSignalFor(type, detail, role)).toBe(kind)
})
