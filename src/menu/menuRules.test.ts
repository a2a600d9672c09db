/*
 * Pins down two sets of menu rules: exceptions to a category's sales channels, and the choice and
 * naming of tax rates.
 */
import { expect, test } from 'vitest'
import { itemChannelOn, setChannelOverride } from './salesChannels'
import { defaultVatGroup, highestVatCode, vatRateTitle } from './vatRates'

test('a dish keeps an exception only where it differs from its category', () => {
  const off = ['takeout' as const]
  const on = setChannelOverride(null, off, 'takeout', true)
  expect(on).toEqual({ takeout: 'on' })
  expect(itemChannelOn(on, off, 'takeout')).toBe(true)
  // Back in line with the category, the last exception goes and null is left, not an empty object.
  expect(setChannelOverride(on, off, 'takeout', false)).toBeNull()
  expect(setChannelOverride(on, off, 'counter', false)).toEqual({ takeout: 'on', counter: 'off' })
  expect(on).toEqual({ takeout: 'on' })
})

test('food and alcohol find their tax rates, also before any is loaded', () => {
  const rates = [
    { code: 'C', pct: 5 },
    { code: 'A', pct: 23 },
    { code: 'D', pct: 8 },
  ]
  expect([defaultVatGroup(rates), highestVatCode(rates)]).toEqual(['D', 'A'])
  expect([defaultVatGroup([]), highestVatCode([])]).toEqual(['B', 'A'])
  // A code without a rate is shown as it is, and null as nothing.
  expect(['A', 'X', null].map((code) => vatRateTitle(rates, code))).toEqual(['A — 23%', 'X', ''])
})
