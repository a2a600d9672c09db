/*
 * Checks, with the Polish labels loaded, how costs and stocktake shortages get their colours, how
 * the line below a figure is worded and how typed limits are rounded. Many rows sit on a bound or
 * just past it, because a value equal to a bound still gets the milder colour.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import {
  costColour,
  limitLine,
  noLimits,
  storedLimit,
  typicalLimits,
  varianceColour,
} from './costLimits'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

const { foodCostTarget: food, laborTarget: labour, primeCostTarget: prime } = typicalLimits

// A limit above zero replaces the typical pair and warns up to 1.15 times itself: 40 gives 46, so
// 46.01 is an error. Zero counts as no limit, so 45 is then judged by 35 and 45.
test.each([
  [0, 20, food, 'primary'],
  [35, null, food, 'success'],
  [35.1, null, food, 'warning'],
  [45, 0, food, 'warning'],
  [45.1, null, food, 'error'],
  [40, 40, labour, 'success'],
  [46, 40, labour, 'warning'],
  [46.01, 40, labour, 'error'],
  [75.5, null, prime, 'error'],
] as const)(
  'a cost of %d %% with the limit %s is judged by it, or by %j',
  (percent, limit, typical, colour) => {
    expect(costColour(percent, limit, typical)).toBe(colour)
  },
)

// Here the alarm doubles instead: 0.5 warns up to 1, and without an alarm the bounds are 1 and 2.
test.each([
  [-0.4, null, 'success'],
  [1, null, 'success'],
  [1.5, null, 'warning'],
  [2.5, null, 'error'],
  [0.5, 0.5, 'success'],
  [1, 0.5, 'warning'],
  [1.2, 0.5, 'error'],
])('a shortage of %d %% with the alarm at %s is %s', (percent, limit, colour) => {
  expect(varianceColour(percent, limit)).toBe(colour)
})

test('the line below a figure names the limit, or what is typical without one', () => {
  const labels = useLabels()
  expect(limitLine(labels, 'foodCostTarget', noLimits)).toBe('limit 35\u00a0% (typowy)')
  expect(limitLine(labels, 'varianceThreshold', noLimits)).toBe('bez alarmu')
  const set = { ...noLimits, laborTarget: 32.55, varianceThreshold: 2 }
  expect(limitLine(labels, 'laborTarget', set)).toBe('limit 32,6\u00a0%')
  expect(limitLine(labels, 'varianceThreshold', set)).toBe('alarm powyżej 2\u00a0%')
})

test.each([
  [33.333, 33.33],
  [0, null],
  [null, null],
])('a limit typed as %s is stored as %s', (typed, stored) => {
  expect(storedLimit(typed)).toBe(stored)
})
