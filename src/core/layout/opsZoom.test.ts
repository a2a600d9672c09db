import { expect, test } from 'vitest'
import { opsZoom } from './opsZoom'

test.each([
  [599, 'l', 1, 1],
  [600, 'l', 1, 0.62],
  [1024, 'l', 1, 0.84],
  [1280, 's', 1, 1],
  [1920, 's', 1, 1.111],
  [1920, 'l', 1, 1.428],
  [1920, 'xl', 1, 1.587],
  [3840, 'xl', 1, 2],
  // A window on an enlarged page holds less of it.
  [1280, 'l', 1.25, 0.84],
] as const)('a window of %i px, step %s, page zoom %d: %d', (window, step, pageZoom, zoom) => {
  expect(opsZoom(window, 1200, step, pageZoom)).toBe(zoom)
})
