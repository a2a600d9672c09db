/*
 * Checks the map's scale arithmetic with fixed numbers: how a room fits, when and how far it
 * zooms, and which labels a tile can hold.
 */
import { expect, test } from 'vitest'
import { fitScale, labelFits, legibleScale, zoomRange, type MapSpace } from './roomMapScale'

const room = { width: 1000, height: 640 }
const tablet: MapSpace = { width: 900, windowHeight: 900, outerScale: 1 }
const phone: MapSpace = { width: 400, windowHeight: 700, outerScale: 1 }

// The walls make the room 1080 by 720. Width loses 8 px and height counts for 70%, so a window 300
// high leaves 210.
test.each([
  ['tablet, by its width', tablet, 892 / 1080],
  ['phone, by its width', phone, 392 / 1080],
  ['low window, by its height', { ...tablet, windowHeight: 300 }, 210 / 720],
  ['wall of screens, at most twice', { ...tablet, width: 9000, windowHeight: 9000 }, 2],
])('a room fits a %s', (_, space, scale) => {
  expect(fitScale(room, space)).toBeCloseTo(scale, 5)
})

// The phone's last case: 150 px over the shorter side of 60 is 2.5, and 2.5 × 1.25 / 0.363 gives
// 8.61.
test.each<[string, MapSpace, number | undefined, boolean, number]>([
  ['not on a tablet', tablet, undefined, false, 1.816],
  ['on a phone', phone, undefined, true, 4.133],
  [
    'where an enclosing screen shrinks the map',
    { ...tablet, outerScale: 0.5 },
    undefined,
    true,
    3.632,
  ],
  ['for tables too small to tap', tablet, 60, true, 1.816],
  ['further for very small tables', phone, 150, true, 8.61],
])('the map zooms %s', (_, space, minTilePx, zoomable, largest) => {
  const fit = fitScale(room, space)
  // The table without a size must be skipped, or the shortest side would be 0.
  const legible = legibleScale(
    minTilePx,
    [
      { width: 120, height: 60 },
      { width: 0, height: 0 },
    ],
    space,
  )
  const range = zoomRange(fit, legible, space)
  expect(range.zoomable).toBe(zoomable)
  expect(range.largest).toBeCloseTo(largest, 2)
})

// "Stolik" needs 6 × 6.5 + 4 = 43 px across; four words need 4 × 13.5 = 54 px down.
test.each([
  ['Stolik 12', 60, true],
  ['Stolik 12', 40, false],
  ['Ogródek', 45, false],
  ['a b c d', 50, false],
  ['', 5, true],
])('"%s" on a tile of %i px: %s', (label, tilePx, fits) => {
  expect(labelFits(label, tilePx)).toBe(fits)
})
