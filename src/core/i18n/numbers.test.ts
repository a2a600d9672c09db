/*
 * Checks how numbers, quantities and amounts are written. The first table stubs the page's
 * language to compare separators; the tests after it stub none and expect the Polish form, the
 * last resort of numberLocale. Expected texts pass through a helper that makes the special blanks
 * visible.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import {
  currencySymbol,
  formatDifference,
  formatMoney,
  formatMoneyShort,
  formatNumber,
  formatPercent,
  formatQuantity,
} from './numbers'

/** In these tables "_" stands for the no-break space and "'" for the narrow one. */
const visible = (text: string) => text.replaceAll('\u00a0', '_').replaceAll('\u202f', "'")

afterEach(() => vi.unstubAllGlobals())

// The separators are read from a number in the millions and then applied from four digits on, so
// Spanish, too, writes 1.234,50, where Intl by itself would leave four digits ungrouped.
test.each([
  ['en-GB', '1,234.50_zł', '1,234,567.5', '12.3_%'],
  ['pl', '1_234,50_zł', '1_234_567,5', '12,3_%'],
  ['de', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['es', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['fr', "1'234,50_zł", "1'234'567,5", '12,3_%'],
  ['it', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['pt', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['ru', '1_234,50_zł', '1_234_567,5', '12,3_%'],
  ['uk', '1_234,50_zł', '1_234_567,5', '12,3_%'],
  ['cs', '1_234,50_zł', '1_234_567,5', '12,3_%'],
  ['ro', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['nl', '1.234,50_zł', '1.234.567,5', '12,3_%'],
  ['tr', '1.234,50_zł', '1.234.567,5', '12,3_%'],
])('a page in %s writes %s, %s and %s', (lang, money, number, percent) => {
  vi.stubGlobal('document', { documentElement: { lang } })
  expect(visible(formatMoney(1234.5))).toBe(money)
  expect(visible(formatNumber(1234567.5))).toBe(number)
  expect(visible(formatPercent(12.345))).toBe(percent)
})

// 8.575 is stored as slightly less than it reads, yet has to round up. -0.001 rounds to "-0",
// which loses its minus because no digit from 1 to 9 is left.
test.each([
  [8.575, '8,58'],
  [1.005, '1,01'],
  [-8.575, '-8,58'],
  [-0.001, '0'],
  [2.5, '2,5'],
  [999.999, '1_000'],
  ['12.5', '12,5'],
  [undefined, '—'],
  [Number.NaN, '—'],
  ['dwa', '—'],
])('%s with at most two decimals is %s', (value, text) => {
  expect(visible(formatNumber(value, { max: 2 }))).toBe(text)
})

// The minus expected here is the typographic one, not the hyphen that formatNumber writes; zero
// gets no sign.
test.each([
  [1.5, '+1,5_kg'],
  [-0.5, '−0,5_kg'],
  [0, '0_kg'],
  [undefined, '—'],
])('a difference of %s is %s', (difference, text) => {
  expect(visible(formatDifference(difference, 'kg'))).toBe(text)
})

// The minimum is lowered to the maximum, so 2 and 0 become 0 and 0, and 2.5 is rounded to 3. Intl
// would throw a RangeError for a minimum above the maximum.
test('a wish for more decimals than allowed gives those allowed', () => {
  expect(formatNumber(2.5, { min: 2, max: 0 })).toBe('3')
  expect(formatNumber(2, { min: 1 })).toBe('2,0')
})

describe('money', () => {
  // A missing amount counts as 0 here, while formatNumber writes a dash for it. An empty symbol
  // also drops the blank before it; only undefined brings the default "zł".
  test.each([
    [null, undefined, '0,00_zł', '0_zł'],
    [12, undefined, '12,00_zł', '12_zł'],
    [12.5, undefined, '12,50_zł', '12,50_zł'],
    [5, '', '5,00', '5'],
    [1234, 'EUR', '1_234,00_EUR', '1_234_EUR'],
    [Number.NaN, undefined, '—_zł', '—_zł'],
  ])('%s in %s is %s, in short %s', (amount, symbol, long, short) => {
    expect(visible(formatMoney(amount, symbol))).toBe(long)
    expect(visible(formatMoneyShort(amount, symbol))).toBe(short)
  })

  test.each([
    ['pln', 'zł'],
    [null, 'zł'],
    ['EUR', 'EUR'],
  ])('the currency %s is shown as %s', (code, symbol) => {
    expect(currencySymbol(code)).toBe(symbol)
  })
})

test('a unit stands only beside a number', () => {
  expect(visible(formatQuantity(1.5, 'kg'))).toBe('1,5_kg')
  expect(formatQuantity(null, 'kg')).toBe('—')
  expect(formatQuantity(3)).toBe('3')
})
