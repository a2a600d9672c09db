/*
 * Checks the times on a card against a fixed evening, 13 March 2026 at 19:30. The functions take
 * `now` as an argument, so no clock has to be faked. Polish labels are loaded once beforehand,
 * because the expected texts are the real ones.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { TakeoutOrder } from '../records'
import { earlierDayText, kitchenText, slotText } from './slotTimes'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/** A Friday evening, by this device's clock. */
const now = new Date(2026, 2, 13, 19, 30).getTime()
/**
 * Built from local time, as `now` is, so the results are the same in any time zone. Months count
 * from 0: 2 is March.
 */
const at = (day: number, hour: number, minute = 0) =>
  new Date(2026, 2, day, hour, minute).toISOString()

const pickup = { channel: 'pickup', payment: 'online', status: 'placed' } as const
/**
 * Paying at the register is what makes a counter order count the minutes waited; the last row pays
 * online and gets an arrival time.
 */
const counter = { channel: 'counter', payment: 'at_register', status: 'placed' } as const
const magda = { contactName: 'Magda', contactPhone: '601 222 333' }

// Each row holds the order, its day text and its slot text. Midnight of the 13th is 1170 minutes
// ago, far more than six hours, but still belongs to today, so its minutes are counted.
test.for<[Partial<TakeoutOrder>, string, string]>([
  [{ ...pickup, slotAt: at(13, 19, 45) }, '', '19:45 · 15 min'],
  [
    { ...pickup, slotAt: at(13, 19, 30), ...magda },
    '',
    '19:30 · 0 min · Magda · 601\u00a0222\u00a0333',
  ],
  [{ ...pickup, slotAt: at(13, 19, 10) }, '', '19:10 · 20 min po czasie'],
  [{ ...pickup, slotAt: at(13, 0, 0) }, '', '00:00 · 1170 min po czasie'],
  // Left over from before: nobody counts minutes any more.
  [{ ...pickup, slotAt: at(12, 23, 59) }, 'Z wczoraj', '23:59'],
  [{ ...pickup, slotAt: at(11, 18) }, 'Z dnia 11.03', '18:00'],
  // A guest at the counter waits since the slot; one who ordered ahead comes at that time.
  [{ ...counter, slotAt: at(13, 19, 18), ...magda }, '', '12 min'],
  [{ ...counter, slotAt: at(12, 19) }, 'Z wczoraj', ''],
  [{ ...counter, payment: 'online', slotAt: at(13, 20) }, '', 'Gość przyjdzie o 20:00 · 30 min'],
])('%o: "%s" "%s"', ([given, day, slot]) => {
  // Rows name only the fields that the two functions read.
  const order = given as TakeoutOrder
  expect([earlierDayText(useLabels(), order, now), slotText(useLabels(), order, now)]).toEqual([
    day,
    slot,
  ])
})

test('an order of this evening is late after midnight, and left over in the morning', () => {
  const seen = (hour: number, minute: number) => {
    const moment = new Date(2026, 2, 13, hour, minute).getTime()
    const order = { ...pickup, slotAt: at(12, 23, 50) } as TakeoutOrder
    return [earlierDayText(useLabels(), order, moment), slotText(useLabels(), order, moment)]
  }
  // At 0:10 the slot is 20 minutes old and within the six hours of one evening; at 9:00 it is 9
  // hours and 10 minutes old.
  expect(seen(0, 10)).toEqual(['', '23:50 · 20 min po czasie'])
  expect(seen(9, 0)).toEqual(['Z wczoraj', '23:50'])
})

test('an order waits for the kitchen until its time to begin, and then until it is made', () => {
  const told = (more: Partial<TakeoutOrder>) =>
    kitchenText(useLabels(), { ...pickup, ...more } as TakeoutOrder, now)
  expect(told({ prepStartAt: at(13, 19, 50) })).toBe('Czeka na kuchnię · zacznie o 19:50')
  // The time to begin has passed, but the status is still 'placed', so there is nothing to add.
  expect(told({ prepStartAt: at(13, 19, 20) })).toBe('Czeka na kuchnię')
  expect(told({ status: 'preparing' })).toBe('Czeka na kuchnię · W przygotowaniu')
})
