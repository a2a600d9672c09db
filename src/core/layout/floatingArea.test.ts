/*
 * Checks where a floating widget ends up on a phone, both dragged and untouched.
 */
import { expect, test } from 'vitest'
import { keepInside, startingPoint, type FloatingArea } from './floatingArea'

const phone: FloatingArea = {
  left: 0,
  top: 0,
  width: 360,
  height: 740,
  sideMargin: 32,
  insets: { top: 24, bottom: 16 },
}
const microphone = { width: 60, height: 100 }

// The furthest place is x = 360 - 60 - 32 = 268 and y = 740 - 100 - 4 - 16 = 620. A width of 100
// is less than 60 + 2 * 32, so the side margin shrinks to 4 and x ends at 36.
test.each([
  ['stays where it fits', phone, { x: 100, y: 200 }, { x: 100, y: 200 }],
  ['keeps clear of the status bar and the edge', phone, { x: 0, y: 0 }, { x: 32, y: 28 }],
  ['comes back from a wider screen', phone, { x: 900, y: 900 }, { x: 268, y: 620 }],
  [
    'takes the margins too when there is no room for them',
    { ...phone, width: 100 },
    { x: 90, y: 200 },
    { x: 36, y: 200 },
  ],
  [
    'follows the page when a part of it is magnified',
    { ...phone, left: 100, top: 300, width: 180, height: 370 },
    { x: 0, y: 0 },
    { x: 132, y: 328 },
  ],
])('a floating widget %s', (_, area, wanted, shown) => {
  expect(keepInside(area, microphone, wanted)).toEqual(shown)
})

test('a widget that nobody has moved stands at the right, at the bottom or in the middle', () => {
  // 640 px are free in height: 640 - 12 - 16 = 612 at the bottom, 320 in the middle.
  expect(startingPoint(phone, microphone)).toEqual({ x: 288, y: 612 })
  expect(startingPoint(phone, microphone, 'middle')).toEqual({ x: 288, y: 320 })
})
