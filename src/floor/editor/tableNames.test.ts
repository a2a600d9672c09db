/*
 * Checks which names new and copied tables get beside those that are taken, including names that
 * differ only in case or spaces.
 */
import { expect, test } from 'vitest'
import { duplicateTableLabel, nextFreeTableLabel } from './tableNames'

const named = (...labels: string[]) => labels.map((label) => ({ label }))

test('a new table takes the first free number', () => {
  expect(nextFreeTableLabel([], 'Stolik')).toBe('Stolik 1')
  expect(nextFreeTableLabel(named('stolik 1 ', 'Stolik 3'), 'Stolik')).toBe('Stolik 2')
})

// A copy drops the number first: "Stolik 3" becomes "Stolik" while that is free, else counting
// starts at 2.
test.each([
  ['Stolik 3', ['Stolik 3'], 'Stolik'],
  ['Stolik 3', ['Stolik 3', 'stolik'], 'Stolik 2'],
  ['Loża', ['Loża', 'Loża 2'], 'Loża 3'],
  ['  ', ['Stolik'], 'Stolik 2'],
])('a copy of "%s" beside %j is called "%s"', (label, others, copy) => {
  expect(duplicateTableLabel(named(...others), label, 'Stolik')).toBe(copy)
})
