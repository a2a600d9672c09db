/*
 * Walks one device through choosing a second currency and checks when converted() gives a text and
 * when null. The display currency and its rates are module state, so the steps build on each
 * other.
 */
import { expect, test } from 'vitest'
import { signInAs } from '../../tests/screens/renderScreen'
import { useDisplayCurrency } from './displayCurrency'

test('amounts are converted once the rates of the chosen currency are there', async () => {
  await signInAs('waiter')
  localStorage.setItem('fxRates:GBP|2020-01-01', '{"PLN":4}')
  const { converted, setDisplay } = useDisplayCurrency()
  expect(converted(100, 'zł')).toBeNull()
  await setDisplay('GBP')
  expect(localStorage.getItem('fxRates:GBP|2020-01-01')).toBeNull()
  expect(converted(100, 'zl')).toMatch(/^≈ \d+\.\d\d £$/)
  expect(converted(0, 'zł')).toBe('≈ 0.00 £')
  // Null here because the amount is already in the display currency; the next one has no factor
  // for its code.
  expect(converted(100, '£')).toBeNull()
  expect(converted(100, 'XYZ')).toBeNull()
  await setDisplay('CHF')
  expect(converted(1, ' zł ')).toMatch(/ CHF$/)
})
