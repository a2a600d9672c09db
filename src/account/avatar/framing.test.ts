/*
 * Checks that a framing is pulled back until the picture covers the frame of 260 px, with the zoom
 * held between 1 and 3.
 */
import { expect, test } from 'vitest'
import { centred } from '@/media/crop/crop'
import { framedStyle, keepFramed } from './framing'

/**
 * Covers the frame at 260 / 500 = 0.52, so it lies 520 × 260 px. Zoom 1 leaves (520 − 260) / 2 =
 * 130 px sideways and none upwards; zoom 3 leaves 650 and 260.
 */
const landscape = { width: 1000, height: 500 }

test.each([
  // A picture twice as wide as high can only be moved sideways.
  [landscape, { zoom: 1, x: 400, y: 40 }, { zoom: 1, x: 130, y: 0 }],
  [landscape, { zoom: 3, x: -900, y: -900 }, { zoom: 3, x: -650, y: -260 }],
  [landscape, { zoom: 3, x: 20, y: 30 }, { zoom: 3, x: 20, y: 30 }],
  [landscape, { zoom: 0.4, x: 0, y: 0 }, { zoom: 1, x: 0, y: 0 }],
  [
    { width: 300, height: 300 },
    { zoom: 9, x: 999, y: 0 },
    { zoom: 3, x: 260, y: 0 },
  ],
])('in a picture of %j, %j ends as %j', (picture, wanted, framed) => {
  expect(keepFramed(picture, wanted)).toEqual(framed)
})

test('without a zoom the shorter side fills the frame', () => {
  expect(framedStyle(landscape, centred).transform).toMatch(/ scale\(0.52\)$/)
})
