/*
 * Checks that a filled event label replaces the name, and that equal names are numbered even when
 * another service stands between them.
 */
import { expect, test } from 'vitest'
import { serviceDisplayNames } from './serviceNames'

test('services of one name are numbered in their order', () => {
  const names = serviceDisplayNames([
    { id: 'a', name: 'Impreza', eventLabel: 'Wesele' },
    { id: 'b', name: 'Lunch', eventLabel: null },
    { id: 'c', name: 'Wesele', eventLabel: '' },
  ])
  expect([...names.values()]).toEqual(['Wesele (1)', 'Lunch', 'Wesele (2)'])
})
