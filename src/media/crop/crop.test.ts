/*
 * Checks the crop arithmetic with a picture wider than its frame, which leaves room to drag
 * sideways but none up or down until it is enlarged.
 */
import { expect, test } from 'vitest'
import { centred, keepCovered, shownPart, zoomTo } from './crop'

const picture = { width: 1000, height: 500 }
const frame = { width: 300, height: 200 }

test('the frame shows only the picture, however far it is dragged', () => {
  // The scale is max(300/1000, 200/500) = 0.4, so 300/0.4 = 750 pixels show, starting at 500 - 375
  // = 125.
  expect(shownPart(picture, frame, centred)).toEqual({ left: 125, top: 0, width: 750, height: 500 })
  const aside = keepCovered(picture, frame, { zoom: 1, x: 900, y: 40 })
  expect(shownPart(picture, frame, aside)).toEqual({ left: 0, top: 0, width: 750, height: 500 })
})

test('a zoom keeps what lies in the middle', () => {
  const aside = keepCovered(picture, frame, { zoom: 1, x: 50, y: 0 })
  const middle = (crop: typeof aside) => {
    const { left, top, width, height } = shownPart(picture, frame, crop)
    return [left + width / 2, top + height / 2]
  }
  const near = zoomTo(picture, frame, aside, 2)
  expect(middle(near)).toEqual(middle(aside))
  expect(shownPart(picture, frame, near).width).toBe(375)
  expect(zoomTo(picture, frame, near, 9).zoom).toBe(4)
  // 0.2 is raised to 1, which halves the offset from 100 back to 50.
  expect(zoomTo(picture, frame, near, 0.2)).toEqual(aside)
})
