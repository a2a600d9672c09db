/*
 * Checks the doubt about tax numbers and the stored form of delivery days, without any page.
 */
import { expect, test } from 'vitest'
import { isWrongNip, readDeliveryDays, writeDeliveryDays } from './supplierFacts'

test.each([
  ['', false],
  ['5213017228', false],
  [' pl 521-301-72-28 ', false],
  ['5213017229', true],
  ['521301722', true],
  // The weighted sum leaves 10, which no digit equals.
  ['1002000000', true],
  ['DE123', false],
])('the tax number "%s" is doubted: %s', (nip, doubted) => {
  expect(isWrongNip(nip)).toBe(doubted)
})

test('delivery days are kept from Sunday on, and what is no day is left out', () => {
  expect(writeDeliveryDays([1, 0])).toBe('0,1')
  // The part after the last comma is dropped before conversion, since Number('') is 0 and would
  // add a Sunday.
  expect(readDeliveryDays('0,1,x,')).toEqual([0, 1])
  expect(readDeliveryDays('')).toEqual([])
})
