/*
 * Checks how a saved order is applied to tiles and how it changes after a move.
 */
import { expect, test } from 'vitest'
import { inOrder, orderAfterMove } from './tileOrder'

const tiles = ['a', 'b', 'c', 'new'].map((to) => ({ to, icon: '', title: to, subtitle: '' }))

test('arranged tiles come first, later ones after them, and what is gone leaves no gap', () => {
  const order = ['c', 'gone', 'a', 'b']
  expect(inOrder(tiles, order).map(({ to }) => to)).toEqual(['c', 'a', 'b', 'new'])
  // `toBe` asks for the very same array: without a saved order nothing is copied.
  expect(inOrder(tiles)).toBe(tiles)
})

test.each([
  ['c', 'a', 'cab'],
  ['a', 'c', 'bca'],
  ['a', 'b', 'bac'],
])('%s takes the place of %s', (moved, target, expected) => {
  // 'a' onto 'c' gives 'bca', as the target's place, 2, is taken before 'a' is removed.
  expect(orderAfterMove(['a', 'b', 'c'], [], moved, target).join('')).toBe(expected)
})

test('tiles that the venue hides keep a place behind the others', () => {
  const saved = ['hidden', 'b', 'a']
  expect(orderAfterMove(['b', 'a', 'new'], saved, 'new', 'b')).toEqual(['new', 'b', 'a', 'hidden'])
})
