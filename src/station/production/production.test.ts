/*
 * Checks the production rules without a screen: reading rows into cards, the typed quantity,
 * recipe scaling, times and grouping. Rows pass through the real normalizer first, so the other
 * functions get cards as they would in use. Times are judged against fixed clocks in UTC, which
 * keeps the results independent of the day and place of the run.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { editOf, madeQtyToSend, shownQuantity } from './madeQuantity'
import { normalizeProductionCard, targetId, type ProductionCard } from './productionCard'
import { cardTimes, openGroups, productionGroups } from './productionGroups'
import { scaledLines } from './recipeLines'

const labels = useLabels()
// The expected texts are Polish, so the labels have to be loaded before the first test reads them.
beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const clock = { now: Date.parse('2027-03-05T10:00:00Z'), zone: 'UTC' }

/**
 * Fills up a partial row by way of the normalizer; the throw also narrows the type, which may be
 * null.
 */
function card(given: object = {}): ProductionCard {
  const read = normalizeProductionCard({ productionId: 1, name: 'Sos', unit: 'g', ...given })
  if (!read) throw new Error('A card without an id')
  return read
}

// A plan of 1500 g is shown in kg. Typing 1.2 gives 1200 and is sent; 1.5 is the plan again and
// sends nothing, as do an emptied box and a zero. In each case the box must go on showing what was
// typed.
test.each([
  { plan: 1500, typed: 1.5, sent: undefined },
  { plan: 1500, typed: 1.2, sent: 1200 },
  { plan: 1500, typed: null, sent: undefined },
  { plan: 1500, typed: 0, sent: undefined },
  // Shown as 1.39 kg: typed again, it still is the plan.
  { plan: 1387.5, typed: 1.39, sent: undefined },
  { plan: 1387.5, typed: 1.4, sent: 1400 },
])('$typed kg typed over a plan of $plan g reports $sent', ({ plan, typed, sent }) => {
  const planned = card({ plannedQty: plan })
  const edit = editOf(labels, planned, typed)
  expect(madeQtyToSend(planned, edit)).toBe(sent)
  expect(shownQuantity(labels, planned, edit).value).toBe(typed)
})

test('rows of every planner are read, and refills told from production', () => {
  expect(normalizeProductionCard({ name: 'Sos' })).toBeNull()
  // Empty strings count as absent: the quantity becomes null and the unit falls through to the
  // portion's.
  expect(card({ kind: 'prep', qty: '', portionUnit: 'ml', unit: '' })).toMatchObject({
    kind: 'semi',
    plannedQty: null,
    unit: 'ml',
    refill: false,
  })
  expect(card({ requestedByName: ' Kasia ' })).toMatchObject({ refill: true, requestedBy: 'Kasia' })
  expect(targetId(card({ taskId: 7 }))).toBe('7')
  // A carried card is known by its own id, 1, even though it has a task id.
  expect(targetId(card({ taskId: 7, carried: true }))).toBe('1')
})

test('recipes follow what is made: of a batch by its quantity, of a buffet by its portions', () => {
  const amount = (given: object, edit: number | undefined, quantity?: number) =>
    scaledLines(card(given), edit, { quantity, lines: [{ name: '', quantity: 11, unit: 'g' }] })[0]
      ?.quantity
  const batch = { kind: 'semi', unit: 'l', plannedQty: 4 }
  // The recipe is for 2 l and the plan is 4, so 11 g doubles to 22; with 3 l made the factor is
  // 1.5, which gives 16.5.
  expect(amount(batch, undefined, 2)).toBe(22)
  expect(amount(batch, 3, 2)).toBe(16.5)
  // 3000 at 150 a guest feeds 20, hence 220 g. Without a portion the recipe stays as written for
  // one guest.
  expect(amount({ plannedQty: 3000, portion: 150 }, undefined)).toBe(220)
  expect(amount({ plannedQty: 3000 }, undefined)).toBe(11)
})

test('after midnight the morning’s work is late, and what the night still wants lies ahead', () => {
  const night = { now: Date.parse('2027-03-06T00:40:00Z'), zone: 'UTC' }
  // The working day is once derived from the clock and once given. Either way 08:00 has passed at
  // 00:40, while 01:30 belongs to the night that is still running.
  for (const clock of [night, { ...night, day: '2027-03-05' }]) {
    expect(cardTimes(labels, card({ dueAt: '08:00' }), clock).asap).toBe(true)
    expect(cardTimes(labels, card({ dueAt: '01:30' }), clock).dueText).toBe('na 01:30 (za 50 min)')
  }
})

test('production stands by service, the most urgent first, and what can wait is folded', () => {
  const cards = [
    card({ productionId: 1, serviceId: 'b', serviceName: 'Lunch', startBy: '16:00' }),
    card({ productionId: 2, serviceId: 'a', serviceName: 'Lunch', dueAt: '12:00' }),
    card({ productionId: 3, kind: 'semi', name: 'Sos 10', startBy: '09:30', dueAt: '11:00' }),
    card({ productionId: 4, kind: 'semi', name: 'Sos 9', startBy: '09:30', dueAt: '11:00' }),
  ]
  const groups = productionGroups(labels, cards, clock, 'pl')
  // Both lunches share a name and are numbered in the order of their cards, but sorted by time:
  // 09:30 for the preparations, 12:00 for the second lunch, 16:00 for the first.
  expect(groups.map(({ title }) => title)).toEqual([
    'Przygotowania',
    'Lunch (2) · bufet',
    'Lunch (1) · bufet',
  ])
  expect(groups[0]).toMatchObject({ startNow: true, dueText: 'na 11:00 (za 1 godz.)' })
  expect(groups[0]?.cards.map(({ name }) => name)).toEqual(['Sos 9', 'Sos 10'])
  expect(cardTimes(labels, card({ dueAt: '09:59' }), clock).asap).toBe(true)

  const open = new Map<string, boolean>()
  openGroups(open, cards, clock)
  // At 10:00 the limit of 90 minutes is 11:30, so 16:00 stays folded. Service "a" has no starting
  // time and opens for that reason.
  expect([...open]).toEqual([
    ['b', false],
    ['a', true],
    ['prep', true],
  ])
  const later = new Map<string, boolean>()
  openGroups(later, cards.slice(0, 1), clock)
  // Alone, the same 16:00 group opens, because no other does.
  expect([...later]).toEqual([['b', true]])

  // An open group would normally leave "b" folded; the card wanted at once makes it start now.
  const urgent = new Map([['a', true]])
  const atOnce = card({ productionId: 5, serviceId: 'b', asap: true })
  openGroups(urgent, [...cards, atOnce], clock)
  expect(urgent.get('b')).toBe(true)
})
