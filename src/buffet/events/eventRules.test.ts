/*
 * Checks the plain rules behind the events page without a browser or server: how templates fill a
 * form, how days are counted, and how a purchase count is ordered and judged complete.
 */
import { expect, test } from 'vitest'
import type { BuffetService, EventGoods } from '../menu/records'
import { daysUntil, isNear } from './eventFacts'
import { newForm, withTemplate } from './eventForm'
import { readPurchases } from './eventPurchases'

const template = (id: string, name: string, baselineCovers: number): BuffetService => ({
  id,
  name,
  baselineCovers,
  kind: 'event',
  style: 'self_service',
  weekdays: null,
  startTime: null,
  endTime: null,
  active: true,
  itemCount: 3,
  recipeCoverage: { total: 3, with: 3, incomplete: 0 },
})
const templates = [template('a', 'Wesele', 80), template('b', 'Stypa', 25)]

test('a template names a new event, but never over what somebody typed', () => {
  expect(newForm([])).toMatchObject({ templateId: '', name: '', guests: 50, time: '17:00' })
  const form = newForm(templates)
  expect(form).toMatchObject({ templateId: 'a', name: 'Wesele', guests: 80 })
  // The name was the first template's, so it changes, but the 80 guests are already given and
  // stay.
  expect(withTemplate(form, 'b', templates)).toMatchObject({ name: 'Stypa', guests: 80 })
  const typed = { ...form, name: 'Wesele Oli', guests: null }
  expect(withTemplate(typed, 'b', templates)).toMatchObject({ name: 'Wesele Oli', guests: 25 })
  // Without a template only the id is cleared; the typed name and the empty guests remain.
  expect(withTemplate(typed, '', templates)).toEqual({ ...typed, templateId: '' })
})

test('days are counted by the calendar, also over a change of the clocks', () => {
  const today = '2027-03-27'
  expect(daysUntil('2027-03-28', today)).toBe(1)
  expect(isNear('2027-04-03', today)).toBe(true)
  // Where clocks go forward on 28 March, these 8 days are an hour short; whole days of 24 hours
  // would give 7 and call the event near.
  expect(isNear('2027-04-04', today)).toBe(false)
  expect(daysUntil('', today)).toBeNull()
})

const names = { products: new Map([['p', 'Masło 82%']]), suppliers: new Map<string, string>() }
/**
 * The bought row has the earliest day on purpose, so sorting by day alone would put it first.
 */
const goods: EventGoods[] = [
  { id: '1', name: 'Bought', bought: true, buyBy: '2027-01-02' },
  { id: '2', name: 'Undated', productId: 'p' },
  { id: '3', name: 'Dated', buyBy: '2027-01-03' },
]

test('what is still to be bought comes first, by its day', () => {
  const { rows } = readPurchases({ noRecipe: 0 }, goods, names)
  // Open rows come first, and one without a day sorts as 9999, behind every dated one.
  expect(rows.map(({ name }) => name)).toEqual(['Dated', 'Undated', 'Bought'])
  expect(rows[1]?.productName).toBe('Masło 82%')
  // An empty list in the reply is an answer too, and wins over the goods already listed.
  expect(readPurchases({ rows: [] }, goods, names).rows).toEqual([])
})

// A stated 0 without recipe is overruled by a coverage of 2 out of 3, and a reply that says
// nothing never counts as complete.
test.each([
  [{ noRecipe: 0 }, true],
  [{ noRecipe: 2 }, false],
  [{ noRecipe: 0, coverage: { total: 3, with: 2, incomplete: 0 } }, false],
  [{ coverage: { total: 3, with: 3, incomplete: 0 } }, true],
  [{}, false],
])('%j: every dish was counted: %s', (reply, complete) => {
  expect(readPurchases(reply, [], names).complete).toBe(complete)
})
