/*
 * Checks where a counter's stools are drawn, in which order they are numbered, when there are none
 * and how one is named.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { barStoolLayout, stoolLabel } from './barStools'

const counter = {
  type: 'bar_counter',
  barSeating: true,
  barCapacity: 8,
  width: 240,
  height: 56,
  rotation: 0,
} as const

test('stools stand in a row below the counter', () => {
  const stools = barStoolLayout(counter)
  // Each of 8 stools gets 240 / 8 = 30 units and fills 90% of them, so d is 27. The first centre
  // is at 15, which puts its left side at 15 - 13.5 = 1.5; the top is 56 + 5.
  expect(stools[0]).toEqual({ left: 1.5, top: 61, d: 27, n: 1 })
  expect(stools.map(({ n }) => n)).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
})

test('they are counted as the plan shows them, from the left or from the top', () => {
  const numbers = (rotation: number) =>
    barStoolLayout({ ...counter, barCapacity: 3, rotation }).map(({ n, left }) => [n, left > 100])
  // Unturned, the left sides are 25, 105 and 185. Half a turn mirrors the row, so the stool at 185
  // is seen leftmost and becomes number 1.
  expect(numbers(180)).toEqual([
    [1, true],
    [2, true],
    [3, false],
  ])
  const tall = barStoolLayout({ ...counter, barCapacity: 2, width: 56, height: 240 })
  expect(tall.map(({ n, left, top }) => [n, left, top])).toEqual([
    [1, 61, 45],
    [2, 61, 165],
  ])
})

test('a counter that only hands drinks out has none', () => {
  expect(barStoolLayout({ ...counter, barSeating: false })).toEqual([])
  expect(barStoolLayout({ ...counter, barCapacity: undefined })).toEqual([])
  expect(barStoolLayout({ ...counter, type: 'stage' })).toEqual([])
})

// Without a stool number only the bar is named, and an empty bar name gives way to the general
// label.
test('a stool is called by its bar and number', async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
  const labels = useLabels()
  expect(stoolLabel(labels, 'Bar 1', 3)).toBe('Bar 1 · Hoker 3')
  expect(stoolLabel(labels, '', null)).toBe('Barek')
})
