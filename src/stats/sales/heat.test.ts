/*
 * Pins how an hour's revenue becomes the strength of its colour.
 */
import { expect, test } from 'vitest'
import { heatColour } from './heat'

// Half the best gives 0.15 + 0.4 = 0.550.
test.each([
  [800, 'rgba(var(--v-theme-primary), 0.950)'],
  [400, 'rgba(var(--v-theme-primary), 0.550)'],
  [0, 'rgba(var(--v-border-color), 0.06)'],
])('an hour with %d zł beside a best one of 800 is drawn in %s', (revenue, colour) => {
  expect(heatColour(revenue, 800)).toBe(colour)
})
