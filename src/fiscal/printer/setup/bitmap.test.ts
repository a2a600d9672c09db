/*
 * Checks the dot arithmetic behind logos and footers: packing to base64 and back, the black
 * threshold, placing and outlining. Small masks are written as rows of "#" and "." to keep them
 * readable.
 */
import { expect, test } from 'vitest'
import { containIn, outlineBitmap, packBitmap, thresholdPixels, unpackBitmap } from './bitmap'

/** "#" is black. */
const maskOf = (...rows: string[]) =>
  Uint8Array.from([...rows.join('')].map((sign) => Number(sign === '#')))

const rowsOf = (mask: Uint8Array, width: number) =>
  [...mask]
    .map((isBlack) => (isBlack ? '#' : '.'))
    .join('')
    .match(new RegExp(`.{${width}}`, 'g'))

test('a row begins with a new byte, its highest bit furthest left', () => {
  const mask = maskOf('#........#', '.#........')
  const data = packBitmap(mask, 10, 2)
  // Ten dots need two bytes a row. The first row sets dots 0 and 9, giving 0x80 and 0x40; the
  // second sets only dot 1, giving 0x40 and 0.
  expect([...atob(data)].map((byte) => byte.charCodeAt(0))).toEqual([0x80, 0x40, 0x40, 0])
})

test.each([1, 8, 10, 384, 432])('a picture %i dots wide comes back as it was packed', (width) => {
  const mask = new Uint8Array(width * 30).map((_, dot) => Number((dot * 7) % 5 < 2))
  const data = packBitmap(mask, width, 30)
  expect(atob(data)).toHaveLength(Math.ceil(width / 8) * 30)
  expect(unpackBitmap(data, width, 30)).toEqual(mask)
})

test('what is missing is paper, and what is no picture fails', () => {
  expect(rowsOf(unpackBitmap(btoa('\u00FF'), 10, 2), 10)).toEqual(['########..', '..........'])
  expect(() => unpackBitmap('żurek', 10, 2)).toThrow()
})

// Grey 127 weighs 127,000 and is below the limit of 128,000; grey 128 meets it exactly and stays
// paper.
test.each([
  [[127, 127, 127], 1],
  [[128, 128, 128], 0],
  [[255, 0, 0], 1],
  [[0, 255, 0], 0],
  [[0, 0, 255], 1],
])('the colour %j prints as %i', (colour, dot) => {
  expect([...thresholdPixels([...colour, 255])]).toEqual([dot])
})

// The last picture would be 0.096 dots high, so it is raised to 1.
test.each([
  [{ width: 500, height: 500 }, 432, 160, { width: 160, height: 160, left: 136, top: 0 }],
  [{ width: 1000, height: 100 }, 384, 160, { width: 384, height: 38, left: 0, top: 61 }],
  [{ width: 4000, height: 1 }, 384, 160, { width: 384, height: 1, left: 0, top: 79 }],
])('a picture of %j on %i by %i dots stands at %j', (picture, width, height, place) => {
  expect(containIn(picture, width, height)).toEqual(place)
})

test('a dark block keeps a frame, also along the paper’s edge; thin lines stay whole', () => {
  const block = new Uint8Array(20 * 20).fill(1)
  const frame = rowsOf(outlineBitmap(block, 20, 20, 3), 20)
  expect(frame?.[2]).toBe('#'.repeat(20))
  expect(frame?.[10]).toBe(`###${'.'.repeat(14)}###`)

  // The line is 6 dots wide, twice the radius, so even its middle dots have paper within 3.
  const line = new Uint8Array(20 * 20).map((_, dot) => Number(dot % 20 >= 7 && dot % 20 < 13))
  expect(outlineBitmap(line, 20, 20, 3)).toEqual(line)
})
