/*
 * Checks the computed holidays against known dates, and the working days that follow from them.
 */
import { expect, test } from 'vitest'
import { holidayOn, isWorkingDay } from './holidays.ts'

// In 2049 and 2076 easterOf has to lower the moon's age by a day; without that, Easter would come
// out a week late.
test.each([
  ['2024-03-31', 'EASTER'],
  ['2025-04-20', 'EASTER'],
  ['2026-04-06', 'EASTER_MONDAY'],
  ['2026-06-04', 'CORPUS_CHRISTI'],
  ['2027-03-28', 'EASTER'],
  ['2038-04-25', 'EASTER'],
  ['2049-04-18', 'EASTER'],
  ['2076-04-19', 'EASTER'],
  ['2026-11-11', 'INDEPENDENCE_DAY'],
  ['2026-11-12', null],
])('%s is %s', (day, holiday) => {
  expect(holidayOn(day)).toBe(holiday)
})

// A Monday, Epiphany on a Wednesday, and a plain Saturday.
test('nobody owes an office day on a Sunday or a holiday', () => {
  expect(['2027-01-04', '2027-01-06', '2027-01-09'].map(isWorkingDay)).toEqual([true, false, false])
})
