/*
 * Follows tables and elements through a pull, a release and a resize, with numbers small enough to
 * check by hand. Most pulls use a grid of 20 in a room of 1000 by 600, and some go far outside it
 * to show where each kind is stopped.
 */
import { expect, test } from 'vitest'
import type { FloorElement } from '../records'
import {
  droppedElement,
  flushWithWalls,
  gridSnap,
  movedElement,
  movedTable,
  resized,
} from './moving'
import { wallSegments } from './wallSegments'

const room = { width: 1000, height: 600 }
const snap = gridSnap(20)
const box = { posX: 200, posY: 200, width: 160, height: 80, rotation: 0 }
const element = (type: FloorElement['type'], more: Partial<FloorElement> = {}): FloorElement => ({
  ...box,
  id: 'e',
  roomId: 'r',
  type,
  label: '',
  width: 40,
  height: 40,
  ...more,
})

test('a table goes onto the grid as it is seen, and never through a wall', () => {
  // 233 goes to 240 and 167 to 160.
  expect(movedTable(box, [33, -33], room, snap)).toEqual({ posX: 240, posY: 160 })
  expect(movedTable(box, [33.4, -33], room)).toEqual({ posX: 233, posY: 167 })
  const turned = { ...box, rotation: 90 }
  // Seen upright, the turned table starts at 240, 160 and measures 80 by 160. Its seen corner
  // stops at 0, 0, so the stored one moves by -240, -160 to -40, 40.
  expect(movedTable(turned, [-900, -900], room, snap)).toEqual({ posX: -40, posY: 40 })
  expect(movedTable(turned, [900, 900], room, snap)).toEqual({ posX: 880, posY: 480 })
  // A table wider than the room leaves no space to move across, so it stays at 0.
  expect(movedTable({ ...box, width: 1200 }, [50, 0], room)).toEqual({ posX: 0, posY: 200 })
  // The wall counts with the box that isn't turned.
  expect(flushWithWalls({ ...turned, posX: -40 }, room)).toEqual({ posX: 0, posY: 200 })
})

test.each<[FloorElement['type'], x: number, y: number, rest: [number, number]]>([
  ['stage', 5000, -5000, [5200, -4800]],
  ['column', 5000, 33, [960, 240]],
  ['column', -195, 0, [0, 200]],
  ['window', 133, -5000, [333, -40]],
  ['door', 0, 0, [200, 200]],
  ['door', -180, 0, [-40, 200]],
])('a %s pulled by %d, %d comes to rest at %j', (type, x, y, [posX, posY]) => {
  const start = element(type)
  // Pull and release run one after the other, as the release starts from what the pull left. The
  // column pulled by 5000 stops at 980 with half of it outside, and the release brings it back to
  // 960.
  const moved = { ...start, ...movedElement(start, [x, y], room, snap) }
  expect(droppedElement(moved, room, wallSegments(room, []))).toEqual({ posX, posY })
})

test('without the grid a column follows the finger until its middle is at the wall', () => {
  expect(movedElement(element('column'), [5000, 13], room)).toEqual({ posX: 980, posY: 213 })
})

const table = { least: 20, room, snap }
// Pulling 'e' by 33 puts the right edge at 393, which snaps to 400 and gives a width of 200.
// Pulling 'w' by 900 stops at 340, where the least width of 20 is left.
test.each([
  ['e', [33, 50], table, [200, 200, 200, 80]],
  ['w', [-33, 0], table, [160, 200, 200, 80]],
  ['w', [900, 0], { least: 20, room }, [340, 200, 20, 80]],
  ['e', [5000, 0], table, [200, 200, 800, 80]],
  ['nw', [-900, -900], table, [0, 0, 360, 280]],
  ['s', [0, -500], table, [200, 200, 160, 20]],
  ['e', [5000, 0], { least: 10 }, [200, 200, 5160, 80]],
] as const)('the side %s pulled by %j', (handle, by, limits, [posX, posY, width, height]) => {
  expect(resized(box, handle, by, limits)).toEqual({ posX, posY, width, height })
})
