/*
 * Checks how stored amounts become text or editable numbers: the step to kilos and litres,
 * rounding, and the abbreviations used without labels.
 */
import { expect, test } from 'vitest'
import { formatUnitAmount, splitUnitAmount, unitLabel } from './units'

// The unit is chosen before rounding, so 999.999 stays in grams though it reads 1 000. In binary
// 1.005 lies just below the half, where toFixed(2) would give 1.00.
test.each([
  [1500, 'g', '1,5 kg'],
  [999, 'g', '999 g'],
  [999.999, 'g', '1 000 g'],
  [-1500, 'ml', '-1,5 l'],
  [1005, 'g', '1,01 kg'],
  [8575, 'g', '8,58 kg'],
  [1500, 'szt', '1 500 szt'],
  [2, 'pcs', '2 szt'],
  [2, 'garnek', '2 garnek'],
  [null, 'g', '—'],
  [Number.NaN, 'g', '—'],
])('%s %s is written %s', (amount, unit, text) => {
  expect(formatUnitAmount(amount, unit).replaceAll('\u00a0', ' ')).toBe(text)
})

test('an editor gets the large unit and the way back', () => {
  expect(splitUnitAmount(2500, 'g', { kg: 'кг' })).toEqual({ value: 2.5, unit: 'кг', factor: 1000 })
  expect(splitUnitAmount(null, 'ml')).toEqual({ value: null, unit: 'ml', factor: 1 })
})

test('units without a text of their own keep the usual abbreviation', () => {
  expect(unitLabel('porcja')).toBe('porc.')
  expect(unitLabel('porcja', { porcja: 'ptn' })).toBe('ptn')
  expect(unitLabel(null)).toBe('')
})
