/*
 * Checks how one reading of the buffet board is split into dishes to carry, refills to bring and
 * dishes the kitchen can make more of. The helpers build whole records from a few given fields,
 * and the expected names show which rows are left out and in what order the rest come.
 */
import { expect, test } from 'vitest'
import type { BuffetDayItem, BuffetDayService } from '@/buffet/records'
import { buffetWork, refillQuantity } from './buffetWork'

/**
 * With these defaults a dish is cooked, released and not yet delivered, so it lands in `toCarry`
 * unless a case overrides something.
 */
function dish(name: string, given: Partial<BuffetDayItem>): BuffetDayItem {
  return {
    id: name,
    name,
    status: 'done',
    released: true,
    delivered: false,
    closed: false,
    portionUnit: 'g',
    refillPending: [],
    ...given,
  }
}

function service(items: BuffetDayItem[], given: Partial<BuffetDayService> = {}) {
  return { id: 'lunch', name: 'Lunch', state: 'on' as const, items, ...given }
}

function names(rows: readonly { name: string }[]) {
  return rows.map(({ name }) => name)
}

test('waiters carry what is cooked or laid out, in the order in which it is served', () => {
  // Sort keys decide: no time gives -1, 18:00 is minute 1080, 23:00 is 1380, and 00:30 counts as
  // 1470 because it belongs to the evening before.
  const { toCarry } = buffetWork({
    services: [
      service([
        dish('after midnight', { serveAt: '00:30' }),
        dish('late', { serveAt: '23:00' }),
        dish('now', {}),
        dish('from the store', { handledBy: 'buffet', status: 'todo', serveAt: '18:00' }),
        dish('still cooking', { status: 'todo' }),
        dish('only planned', { released: false }),
        dish('on the buffet', { delivered: true }),
      ]),
      service([dish('other day', {})], { id: 'brunch', state: 'off' }),
    ],
  })
  expect(names(toCarry)).toEqual(['now', 'from the store', 'late', 'after midnight'])
})

test('refills are brought from the store, and asked of the kitchen', () => {
  // 400 at 150 a portion is 2.67, shown as 2.7.
  const refillPending = [{ id: 'refill', qty: 400, requestedByName: 'Ola' }]
  const onBuffet = { delivered: true, portionPerCover: 150, refillPending }
  const items = [
    dish('salad', { ...onBuffet, handledBy: 'buffet' }),
    dish('stew', onBuffet),
    dish('stew without portions', { delivered: true }),
  ]
  const { refills, refillable } = buffetWork({ services: [service(items)] })
  expect(refills).toMatchObject([{ name: 'salad', portions: 2.7, askedBy: 'Ola' }])
  expect(names(refillable)).toEqual(['stew'])

  // With every dish done and closed the service counts as finished, so even its pending refills
  // vanish.
  const finished = items.map((item) => ({ ...item, closed: true }))
  expect(buffetWork({ services: [service(finished)] }).refills).toEqual([])
})

test('portions are asked for in the unit of the dish', () => {
  // Three portions make 0.375, rounded to two decimals.
  const item = { portion: 0.125 }
  expect(refillQuantity(item, 3)).toBe(0.38)
})
