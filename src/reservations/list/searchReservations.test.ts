/*
 * Searches three made-up bookings and compares the result with the expected ones, given as
 * positions in `guests`.
 */
import { expect, test } from 'vitest'
import type { Reservation } from '@/floor/records'
import { searchReservations } from './searchReservations'

const guests = [
  { guestName: 'Anna Kowalska', guestPhone: '+48 601-220 482' },
  { guestName: 'Żaneta 2', guestPhone: '512700118' },
  {},
] as Reservation[]

// '0122' is found because 601-220 482 loses its dash and space first.
test.each([
  ['', [0, 1, 2]],
  [' kowal ', [0]],
  ['ŻAN', [1]],
  ['0122', [0]],
  ['601 220', [0]],
  // One digit is in every number.
  ['2', [1]],
  ['Marek', []],
])('"%s" finds %j', (search, found) => {
  expect(searchReservations(guests, search)).toEqual(found.map((index) => guests[index]))
})
