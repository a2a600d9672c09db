import { expect, test } from 'vitest'
import type { Labels } from '@/core/i18n/labels'
import type { PrepDay, PrepTask } from '../records'
import { daySections } from './daySections'
import { dayTask, productionRows, taskOrder } from './dayWork'
import { missingToTarget, toldQuantity } from './madeQuantity'
import { rawTotals } from './rawTotals'

const labels = { NAV_PREP: 'Przygotowania', KDS_KIND_BUFFET: 'bufet' } as Labels
/** "9:30" is the 930th moment of this day. */
const momentOf = (time: string | null | undefined) => (time ? Number(time.replace(':', '')) : null)
const clockOf = (time: string | null | undefined) => time ?? ''

const soup: PrepTask = {
  id: '7',
  refType: 'manual',
  name: 'Zupa',
  quantity: null,
  asap: false,
  overdue: false,
  status: 'todo',
  released: true,
}

// The task's own 8:00 beats the day's 9:00. Its null sources and absent target don't count as an
// answer, so those come from the day.
test('what the plan says of a task goes before what the day says', () => {
  const told = { startBy: '9:00', targetQty: 10, buffetSources: [{ label: ' Obiad ' }] }
  expect(dayTask({ ...soup, startBy: '8:00', buffetSources: null }, told, momentOf)).toMatchObject({
    startBy: 800,
    targetQty: 10,
    sources: [{ kind: 'buffet', label: 'Obiad' }],
  })
  expect(dayTask(soup, undefined, momentOf)).toMatchObject({ startBy: null, sources: [] })
})

// 12 left in the pot against a target of 10 gives 0, not -2. Null is something else: the task has
// a fixed quantity or no target, so nothing is filled up.
test('what is filled up takes what is missing to its target', () => {
  const missing = (task: Partial<PrepTask>) =>
    missingToTarget(dayTask({ ...soup, ...task }, undefined, momentOf))
  expect(missing({ targetQty: 10, leftQty: 3.7 })).toBe(6.3)
  expect(missing({ targetQty: 10, leftQty: 12 })).toBe(0)
  expect(missing({ targetQty: 10, quantity: 4 })).toBeNull()
  expect(missing({})).toBeNull()
})

// Null tells the server that there is nothing to report beyond the plan, so 2500.004, which rounds
// to the plan, is sent as null. A 0 against a plan is a real count and has to be kept; without a
// plan it says nothing.
test.each([
  ['the plan', 2500, 2500, null],
  ['a crumb more than the plan', 2500.004, 2500, null],
  ['more than the plan', 2600, 2500, 2600],
  ['nothing of the plan', 0, 2500, 0],
  ['nothing, without a plan', 0, null, null],
  ['an empty field', null, 2500, null],
])('the server is told of %s as it has to be', (_, made, planned, told) => {
  expect(toldQuantity(made, planned)).toBe(told)
})

const row = (id: string, more: object = {}) => ({ id, name: id, qty: 1, ...more })
const day = (sections: Partial<PrepDay['sections']>): PrepDay => ({
  sections: { prep: [], buffet: [], events: [], ...sections },
  rawTotals: [],
})
/**
 * Tasks pass through dayTask first, because daySections takes them merged; `told` may be
 * undefined, when only the plan is known.
 */
const sectionsOf = (told: PrepDay | undefined, openTasks: PrepTask[] = []) => {
  const tasks = openTasks.map((task) => dayTask(task, undefined, momentOf))
  return daySections({ openTasks: tasks, doneTasks: [] }, told, { labels, momentOf, clockOf })
}

test('the day begins with what has to begin first', () => {
  const wedding = { eventId: 'w', name: 'Wesele 18:00', eventTime: '18:00' }
  const told = day({
    buffet: [
      { serviceId: 'a', serviceName: 'Obiad', startTime: '13:00', rows: [row('x')] },
      { serviceId: 'b', serviceName: 'Obiad', startTime: '14:00', rows: [] },
    ],
    events: [{ ...wedding, rows: [row('y', { startBy: '9:00', done: true }), row('z')] }],
  })
  // The wedding is at 18:00 but one of its rows starts at 9:00, so it comes first. Its time is
  // empty as the title already holds it. The second lunch has no rows and gets no section, yet it
  // still makes the first one "Obiad (1)".
  expect(sectionsOf(told, [{ ...soup, targetTime: '10:00' }])).toMatchObject([
    { key: 'e:w', title: 'Wesele 18:00', time: '', start: 900, done: 1, total: 2 },
    { key: 'prep', start: 1000, total: 1 },
    { key: 'b:a', title: 'Obiad (1) · bufet', time: '13:00', start: 1300 },
  ])
  // As soon as possible sorts as -1, ahead of any time of day.
  expect(sectionsOf(told, [{ ...soup, asap: true }])[0]).toMatchObject({ key: 'prep', start: -1 })
  expect(sectionsOf(undefined)).toEqual([])
})

test('without any time a task waits for all others', () => {
  const orderOf = (task: Partial<PrepTask>) =>
    taskOrder(dayTask({ ...soup, ...task }, undefined, momentOf), momentOf)
  // The time to start decides the order, even when a later target time is known.
  expect(orderOf({ startBy: '8:00', targetTime: '9:00' })).toBe(800)
  expect(orderOf({})).toBeGreaterThan(orderOf({ targetTime: '23:59' }))
})

test('rows come in the habit of their planner, and one without an id is left out', () => {
  const rows = [
    { productionId: 5, buffetItemId: 'b', plannedQty: '2,5', done: 'yes' },
    { id: 'x', itemId: '', plannedQty: '2.5', doneQty: 2, done: true, serveAt: '' },
    { name: 'Nikt' },
    null,
  ]
  // "2,5" with a comma isn't read as a number and gives null, while "2.5" does. Only a real true
  // counts as done, so "yes" doesn't. Empty texts become null, and a numeric id becomes text.
  expect(productionRows(rows, momentOf)).toMatchObject([
    { productionId: '5', itemId: 'b', qty: null, done: false },
    { productionId: 'x', itemId: null, qty: 2.5, done: true, doneQty: 2, serveAt: null },
  ])
})

test('raw materials without a name or an amount are left out', () => {
  const butter = { name: ' Masło ', qty: '1.5', unit: 'kg', sources: [{ section: 'prep' }, 3] }
  // Salt has no amount, the next entry no name, and 7 isn't an object, so only butter remains. Its
  // name is trimmed before it goes into the id, and the source that is a bare 3 is dropped from
  // the parts.
  expect(rawTotals([butter, { name: 'Sól' }, { total: 3 }, 7])).toEqual([
    {
      id: 'u0:Masło|kg',
      name: 'Masło',
      total: 1.5,
      unit: 'kg',
      parts: [{ prep: true, label: '', qty: null, unit: null, task: null }],
      unmatched: false,
    },
  ])
  expect(rawTotals({})).toEqual([])
})
