/*
 * Puts one typed value at a time over the defaults and checks the number that is saved for it.
 */
import { expect, test } from 'vitest'
import { defaultRules, rulesToSave, type NumberRule } from './reservationRules'

const switches = {
  reservationsAuthorizedOnly: false,
  reservationLastMinute: false,
  reservationAllowPreorder: true,
}

// Empty, unreadable and negative values give the default, while a typed 0 stays 0. Bounds then
// apply, so 300 becomes 240.
test.each<[NumberRule, number | string | null, number]>([
  ['reservationDurationMin', null, 90],
  ['reservationDurationMin', 10, 15],
  ['reservationFreeCancelHours', '', 2],
  ['reservationReminderHours', 0, 0],
  ['reservationHoldMin', -5, 30],
  ['reservationHoldMin', 'x', 30],
  ['reservationNoShowFee', null, 0],
  ['reservationNoShowFee', '12,349', 12.35],
  ['epaperReservedAheadMin', 300, 240],
  ['epaperReservedAheadMin', 5, 15],
  ['reservationLastMinuteWaitMin', 12.4, 12],
])('%s of %j is saved as %d', (rule, typed, saved) => {
  const body = rulesToSave({ ...defaultRules, ...switches, [rule]: typed })
  expect(body).toEqual({ ...defaultRules, ...switches, [rule]: saved })
})
