/*
 * Pins down the rules of the buffet day, mostly as plain function calls: how services rank, who
 * sees which dish, what guesses and shortages say, and how leftovers stay within the amount made.
 * Polish labels are loaded once for all tests, because many expectations compare finished Polish
 * texts. Small builders make the records, and casts let a record carry just the fields that its
 * rule reads.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import type { BuffetDayPlan, BuffetPlanItem } from './records'
import { closeLine, isTooMuch, nothingSaid, shownRoom, withTyped } from './closing/closing'
import { coversAhead, guessText } from './covers'
import { potText, portionsText, refillSummary } from './dishTexts'
import { concerns, dutiesOf } from './duties'
import { defaultService, serviceRank } from './serviceOrder'
import { shortagesOf, shortageText } from './plan/shortages'

beforeAll(async () => {
  // Pinia has to be active before the store is used, and the language is set before its labels are
  // loaded.
  setActivePinia(createPinia())
  useAuthStore().language = 'pl'
  await loadPolishLabels()
})
/**
 * This runs while the file is being read, before the hook above, so the tests rely on the same
 * object showing the labels that are loaded later.
 */
const labels = useLabels()
/**
 * Formatted texts contain no-break spaces; replacing them lets the expected strings be typed with
 * ordinary ones.
 */
const plain = (text: string) => text.replaceAll('\u00a0', ' ')

const work = [{ status: 'todo' as const, closed: false }]
const at = (startTime: string, endTime: string, items = work) => {
  return { state: 'on' as const, startTime, endTime, items }
}
/**
 * '09:30' becomes 9 × 60 + 30 = 570.
 */
const minute = (clock: string) => Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3))

// Open work lifts a service whose hours are over from 100 to 150. The rows at 09:59 and 10:00 fix
// a boundary two hours before a start at 12:00, where the rank jumps from 188 to 300. A service
// that is off gets -1, below all other ranks here.
test.each([
  ['09:30', at('07:00', '10:00'), 401],
  ['09:30', at('12:00', '15:00'), 186],
  ['09:30', at('18:00', '22:00'), 150],
  ['11:00', at('07:00', '10:00'), 150],
  ['11:00', at('07:00', '10:00', []), 100],
  ['11:00', at('12:00', '15:00'), 301],
  ['10:00', at('12:00', '15:00', []), 300],
  ['09:59', at('12:00', '15:00', []), 188],
  ['01:00', at('18:00', '22:00', []), 101],
  ['09:30', at('', ''), 181],
  ['09:30', { ...at('07:00', '10:00'), state: 'off' as const }, -1],
])('at %s a service ranks by its hours and its open work', (clock, service, rank) => {
  expect(serviceRank(service, minute(clock))).toBe(rank)
})

test('the first service is shown where all are off', () => {
  // Both services rank equally, so order alone decides; toBe checks that the very same object
  // comes back.
  const off = [1, 2].map((id) => ({ ...at('07:00', '10:00'), state: 'off' as const, id }))
  expect(defaultService(off)).toBe(off[0])
})

// A waiter sees the buffet's dishes once they are released, but the kitchen's only when they are
// done as well. The kitchen row without handledBy leans on the default in concerns.
test.each([
  ['waiter', { handledBy: 'buffet', released: true, status: 'todo' }, true],
  ['waiter', { handledBy: 'kitchen', released: true, status: 'done' }, true],
  ['waiter', { handledBy: 'kitchen', released: true, status: 'todo' }, false],
  ['waiter', { handledBy: 'buffet', released: false, status: 'todo' }, false],
  ['kitchen', { released: false, status: 'todo' }, true],
  ['kitchen', { handledBy: 'bar', released: true, status: 'done' }, false],
  ['manager', { handledBy: 'bar', released: false, status: 'todo' }, true],
] as const)('a %s sees %o: %s', (role, item, sees) => {
  expect(concerns(dutiesOf(role), item as BuffetPlanItem)).toBe(sees)
})

test('guesses for coming days say where they come from, and nothing counts as no guess', () => {
  const guess = (source: 'last' | 'default', forecast: number, from: string | null) =>
    coversAhead([{ day: '2027-03-08', forecast, source, from }], '2027-03-08')
  const text = (...given: Parameters<typeof guess>) => guessText(labels, guess(...given).guess)
  expect(text('last', 40, '2027-03-01')).toMatch(/40\u00a0nakryć, jak ostatnio \(01\.03\)\.$/)
  expect(text('last', 40, null)).toMatch(/40\u00a0nakryć, jak ostatnio\.$/)
  // A forecast of 0 makes coversAhead return no guess, so guessText falls back to its general
  // hint.
  expect(text('default', 0, null)).toBe(labels.BUFFET_FORECAST_FUTURE_HINT)
})

test('shortages of all dishes are counted by ingredient', () => {
  const dish = (...names: string[]) => {
    return { shortage: names.map((name) => ({ name, missing: 250, unit: 'g' })) }
  }
  // Six entries but five ingredients: Masło is missing in both dishes and adds up to 500 g. With
  // room for four, the fifth shows as +1.
  const items = [dish('Masło', 'Ser'), dish('Masło', 'Sól', 'Pieprz', 'Mąka')]
  const service = { items, totals: {} } as BuffetDayPlan
  const { dishes, ingredients, lines } = shortagesOf(service)
  expect([dishes, ingredients]).toEqual([2, 5])
  expect(plain(shortageText(labels, lines, 4))).toBe(
    'Masło 500 g, Ser 250 g, Sól 250 g, Pieprz 250 g +1',
  )
  // Counts that the service brings along win over those reckoned from its dishes, while the lines
  // still come from the dishes.
  expect(shortagesOf({ ...service, shortages: { rows: 3, items: 7 } })).toMatchObject({
    dishes: 3,
    ingredients: 7,
    lines,
  })
})

test('what is left of a dish never becomes more than was made', () => {
  // 3000 g at 150 g are 20 portions; after 5 returned and 2 for staff, 13 remain for waste.
  // closeLine turns portions into 750 g and 300 g, and the waste nobody mentioned into 0.
  const soup = { closed: false, prepareTotal: 3000, portionPerCover: 150 }
  const back = withTyped(soup, nothingSaid, 'returnedQty', 5)
  const eaten = withTyped(soup, back, 'staffQty', 2)
  expect(shownRoom(soup, eaten, 'wasteQty')).toBe(13)
  expect(closeLine('soup', eaten)).toEqual({
    itemId: 'soup',
    returnedQty: 750,
    staffQty: 300,
    wasteQty: 0,
  })

  // 1000 / 150 shows as 6.67, yet 6.67 × 150 would be 1000.5, more than was made. Typing the full
  // room must therefore give exactly 1000, and typing it again must return the same object.
  const stew = { ...soup, prepareTotal: 1000 }
  expect(shownRoom(stew, nothingSaid, 'wasteQty')).toBe(6.67)
  const all = withTyped(stew, nothingSaid, 'wasteQty', 6.67)
  expect(all.wasteQty).toBe(1000)
  expect(withTyped(stew, all, 'wasteQty', 6.67)).toBe(all)
  expect(isTooMuch(stew, { ...all, staffQty: 1 })).toBe(true)
})

test('amounts are told in portions, with what they weigh', () => {
  const salad = { portionPerCover: 150, portionUnit: 'g' }
  expect(plain(portionsText(labels, 450, salad))).toBe('3 porc. (450 g)')
  expect(portionsText(labels, 3, { portionPerCover: 1, portionUnit: 'porcja' })).toBe(
    '3\u00a0porc.',
  )
  const item = { ...salad, refillDoneQty: 450, refillPending: [], closed: true } as never
  expect(plain(refillSummary(labels, item))).toBe('Dołożone: +3 porc. (450 g) · Zamknięte')
  // More is reserved than the pot holds, and the free part stops at 0 where 10 - 12 would give -2.
  const pot = { potLeft: 10, reservedForBuffet: 12 } as BuffetPlanItem
  expect(potText(labels, pot)).toMatch(/10\u00a0porc\. · w tym dla grupy: 12 · wolne: 0$/)
})
