/*
 * Checks full time and the split of hours on spans short enough to count by hand, mostly in
 * January 2027.
 */
import { expect, test } from 'vitest'
import { fullTime, labourFigures } from './labour.ts'

/**
 * 21 weekdays less New Year and Epiphany: 19 × 480 = 9120 minutes.
 */
const january = fullTime('2027-01-01', '2027-01-31')
/**
 * From 16:00 until 2:00, so 600 minutes, the last 120 of which belong to the next day.
 */
const evening = (day: string) => ({ day, start: 16 * 60, end: 26 * 60 })
/**
 * One evening a day without a break, from Monday the 4th on.
 */
const inJanuary = (count: number) =>
  Array.from({ length: count }, (_, i) => evening(`2027-01-${String(i + 4).padStart(2, '0')}`))

test.each([
  ['New Year and Epiphany', '2027-01-01', '2027-01-31', 19],
  ['New Year on a Saturday, too,', '2028-01-01', '2028-01-31', 19],
  ['no holiday on a Sunday', '2027-08-01', '2027-08-31', 22],
])('a month is shorter by %s', (_holidays, from, to, days) => {
  expect(fullTime(from, to)).toBe(days * 480)
})

// Twenty evenings are 12000 minutes, 2880 above full time. Epiphany and two Sundays hold 600 each,
// and the last Saturday reaches 120 into a Sunday: 1920 at the dearer supplement, 960 at the
// other.
test.each([
  ['an evening until two has four hours of night', 1, 1, { minutes: 600, night: 240, ot50: 0 }],
  ['half time counts what is above it', 8, 0.5, { extra: 8 * 600 - 4560, ot50: 0, ot100: 0 }],
  [
    'above full time is overtime, dearer on Sundays and holidays',
    20,
    1,
    { ot50: 960, ot100: 1920 },
  ],
])('%s', (_what, evenings, fte, figures) => {
  const terms = { contract: 'uop', fte } as const
  expect(labourFigures(inJanuary(evenings), terms, january)).toMatchObject(figures)
})

test('an evening that ends on a Sunday is Sunday work only after midnight', () => {
  const terms = { contract: 'uz', fte: 1 } as const
  expect(labourFigures([evening('2027-01-09')], terms, january)).toMatchObject({
    sunday: 120,
    targetMinutes: null,
  })
})
