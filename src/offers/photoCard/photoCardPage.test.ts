/*
 * Checks the arithmetic behind the photo card with plain numbers and no canvas: the card's height,
 * its place on the page, how a photo covers the page, and the font that lets a text fit.
 */
import { expect, test } from 'vitest'
import { coverPage, pageHeight, placeCard } from './photoCardPage'
import { fitCardFont, tableCardHeight } from './tableCard'

// Code's top, code's side, then the texts: three take 120 + 2 * 90 + 70 = 370, and none leaves the
// margin of 100.
test.each([
  [true, 3, 620 + 1440 + 370],
  [true, 1, 620 + 1440 + 190],
  [false, 0, 510 + 1440 + 100],
])('a card with rooms: %s and %d texts', (showRooms, texts, height) => {
  expect(tableCardHeight(showRooms, texts)).toBe(height)
})

test('the largest card fits the page, and none leaves it', () => {
  const height = tableCardHeight(true, 3)
  // At 0.95 the card is about 1479 high, just within 1480.
  const largest = placeCard({ cx: 1, cy: 1, size: 0.95 }, height)
  expect(largest.top).toBeGreaterThanOrEqual(0)
  expect(largest.top + height * largest.scale).toBeLessThanOrEqual(pageHeight)

  const small = { size: 0.3 }
  expect(placeCard({ cx: 0, cy: 0, ...small }, height)).toMatchObject({ left: 0, top: 0 })
  const corner = placeCard({ cx: 1, cy: 1, ...small }, height)
  expect(corner.left).toBe(1050 - 315)
  expect(corner.top + height * corner.scale).toBeCloseTo(pageHeight)
})

test.each([
  ['a wide photo keeps its left edge', { width: 2960, height: 1480 }, 0, { left: 0, top: 0 }],
  ['its right edge', { width: 2960, height: 1480 }, 1, { left: 1050 - 2960, top: 0 }],
  ['a high one its middle', { width: 525, height: 1480 }, 0.5, { left: 0, top: -740 }],
])('%s', (_, photo, crop, place) => {
  const { left, top } = coverPage(photo, crop)
  // A crop of 0 can give -0, which `toBe` would tell from 0.
  expect(left).toBeCloseTo(place.left)
  expect(top).toBeCloseTo(place.top)
})

// Sixteen letters at 60 px are 480 wide; steps of two reach 50, exactly 400. An odd start goes
// from 11 to 9.
test.each([
  ['Stolik 4', 60, 60],
  ['Stolik pod oknem', 60, 50],
  ['Stolik pod oknem'.repeat(20), 60, 10],
  ['Stolik pod oknem'.repeat(20), 61, 9],
  ['4', 3, 10],
])('"%s" from %d px on', (text, start, size) => {
  // Letters half as wide as high.
  const surface = {
    font: '',
    measureText(this: { font: string }, words: string) {
      const pixels = Number(/(\d+)px/.exec(this.font)?.[1])
      return { width: (words.length * pixels) / 2 } as TextMetrics
    },
  }
  expect(fitCardFont(surface, text, 400, start)).toBe(size)
  expect(surface.font).toContain(`700 ${size}px`)
})
