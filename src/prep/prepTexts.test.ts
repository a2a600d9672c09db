/*
 * Pins the exact Polish wording of the text functions for amounts, top-up targets, lead times and
 * weekdays. The real label tables are used, so a changed label fails here just as changed logic
 * does; on a shared key the supplement wins, being spread last.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import type { Labels } from '@/core/i18n/labels'
import { beforeOpenText, prepDaysText, prepQuantityText, taskQuantityText } from './prepTexts'

const labels = { ...polishLabels, ...supplementLabels } as unknown as Labels
/**
 * Number and unit may be joined by a no-break space, which the expected texts, typed with plain
 * spaces, would not match.
 */
const plain = (text: string) => text.replaceAll('\u00a0', ' ')

test.each([
  [null, 'kg', ''],
  [0, 'szt', '0 szt'],
  [999, 'g', '999 g'],
  [1387.5, 'g', '1,39 kg'],
  [2, 'porcja', '2 porcje'],
  [5, 'garnek', '5 garnków'],
  [3, 'wiadro', '3 wiadro'],
])('%s of %s reads "%s"', (quantity, unit, text) => {
  expect(plain(prepQuantityText(labels, quantity, unit))).toBe(text)
})

test('without a quantity the target counts, in portions unless it says otherwise', () => {
  const text = (quantity: number | null, targetQty?: number, unit?: string) =>
    plain(taskQuantityText(labels, { quantity, targetQty, unit }))
  expect(text(3, 10, 'kg')).toBe('3 kg')
  expect(text(null, 2500, 'g')).toBe('dorób do 2,5 kg')
  expect(text(null, 10)).toBe('dorób do 10 porcji')
  expect(text(null)).toBe('')
})

// 120 divides by 60 and reads in hours, 90 doesn't and stays in minutes.
test.each([
  [null, ''],
  [0, 'na otwarcie'],
  [120, '2 godz. przed otwarciem'],
  [90, '90 min przed otwarciem'],
])('%s minutes before the doors open read "%s"', (minutes, text) => {
  expect(beforeOpenText(labels, minutes)).toBe(text)
})

// Day 9 doesn't exist and is dropped, so "1,9" leaves Tuesday alone.
test.each([
  [undefined, 'Codziennie'],
  ['  ', 'Codziennie'],
  ['0,2,6', 'Poniedziałek, Środa, Niedziela'],
  ['1,9', 'Wtorek'],
])('the weekdays "%s" read "%s"', (weekdays, text) => {
  expect(prepDaysText(labels, weekdays)).toBe(text)
})
