/*
 * Checks, against a fixed today, which day is sent, which may be chosen, and that an amended
 * document keeps its own.
 */
import { expect, test } from 'vitest'
import { boughtToday, choiceOfDay, dayToSend, isDayValid, type PurchaseDay } from './purchaseDay'

const today = '2027-03-29'
const onDay = (other: string): PurchaseDay => ({ choice: 'other', other })

test.each([
  [boughtToday, undefined],
  // The night before had an hour less.
  [{ choice: 'yesterday', other: '' }, '2027-03-28'],
  [onDay('2027-03-01'), '2027-03-01'],
] as const)('%j is sent as %s', (day, sent) => {
  expect(dayToSend(day, today)).toBe(sent)
})

// Sixty days before 2027-03-29 is 2027-01-28, the earliest day accepted; an empty one sorts before
// it.
test.each([
  [onDay('2027-01-28'), true],
  [onDay('2027-01-27'), false],
  [onDay('2027-03-30'), false],
  [onDay(''), false],
])('%j may be chosen: %s', (day, isValid) => {
  expect(isDayValid(day, today)).toBe(isValid)
})

// 2026-11-02 is over sixty days back and stays valid only through `own`.
test.each(['2026-11-02', '2027-03-28', '2027-02-14'])(
  'a document of %s that is amended keeps its day',
  (day) => {
    const choice = choiceOfDay(day, today)
    expect(isDayValid(choice, today)).toBe(true)
    expect(dayToSend(choice, today)).toBe(day)
  },
)
