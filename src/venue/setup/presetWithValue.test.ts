/*
 * Checks where a stored value is put among the presets: 75 goes between 60 and 90, 90 isn't
 * doubled, and 50 goes before a closing 0.
 */
import { expect, test } from 'vitest'
import { presetWithValue } from './presetWithValue'

test.each([
  [[30, 45, 60, 90, 120], 75, [30, 45, 60, 75, 90, 120]],
  [[30, 45, 60, 90, 120], 90, [30, 45, 60, 90, 120]],
  [[30, 45, 60, 90, 120], 240, [30, 45, 60, 90, 120, 240]],
  [[0, 5, 10, 15], 3, [0, 3, 5, 10, 15]],
  [[0, 5, 10, 15], 20, [0, 5, 10, 15, 20]],
  [[10, 20, 40, 0], 5, [5, 10, 20, 40, 0]],
  [[10, 20, 40, 0], 50, [10, 20, 40, 50, 0]],
])('%j with %d', (presets, value, shown) => {
  expect(presetWithValue(presets, value)).toEqual(shown)
})
