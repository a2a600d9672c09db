import { clamp } from '@/core/clamp'
import type { ElementKind, FloorBox, FloorElement, FloorRoom } from '../records'
import { rotatedBounds } from '../turned'
import type { Bounds } from './orientedBoxes'
import { nearestWallSegment, wallSnapDistance, type WallSegment } from './wallSegments'

interface PlanPoint {
  posX: number
  posY: number
}

/** Brings a coordinate onto the grid; absent while everything may stand anywhere. */
export type Snap = (value: number) => number

type RoomSize = Pick<FloorRoom, 'width' | 'height'>

/** So near a wall of the room a table stands flush with it. */
const edgeSnapDistance = 10

export function gridSnap(step: number): Snap {
  return (value) => Math.round(value / step) * step
}

/** What belongs in a wall is never put on the grid. */
export function isWallKind(type: ElementKind): boolean {
  return type === 'door' || type === 'window'
}

/** Areas and long furniture stand wherever they are put. */
export function isFreeKind(type: ElementKind): boolean {
  return type === 'dead_zone' || type === 'stage' || type === 'bar_counter'
}

/** A table moved by so much, as it is seen: its turned box goes onto the grid and stays inside. */
export function movedTable(
  table: FloorBox,
  [dx, dy]: readonly [number, number],
  room: RoomSize,
  snap?: Snap,
): PlanPoint {
  const bounds = rotatedBounds(table)
  const seen = (edge: number) => (snap ? snap(edge) : edge)
  const left = clamp(seen(bounds.posX + dx), 0, Math.max(0, room.width - bounds.width))
  const top = clamp(seen(bounds.posY + dy), 0, Math.max(0, room.height - bounds.height))
  return {
    posX: whole(table.posX + left - bounds.posX),
    posY: whole(table.posY + top - bounds.posY),
  }
}

/** An element moved by so much: half of a door may stand in the wall. */
export function movedElement(
  { type, posX, posY, width, height }: FloorElement,
  [dx, dy]: readonly [number, number],
  room: RoomSize,
  snap?: Snap,
): PlanPoint {
  const [x, y] = [posX + dx, posY + dy]
  if (isFreeKind(type)) return { posX: whole(x), posY: whole(y) }
  const onGrid = snap && !isWallKind(type) ? snap : whole
  const [halfX, halfY] = [Math.floor(width / 2), Math.floor(height / 2)]
  return {
    posX: whole(onGrid(whole(clamp(x, -halfX, Math.max(-halfX, room.width - width + halfX))))),
    posY: whole(onGrid(whole(clamp(y, -halfY, Math.max(-halfY, room.height - height + halfY))))),
  }
}

/** Where something comes to rest near a wall of the room. */
export function flushWithWalls({ posX, posY, width, height }: Bounds, room: RoomSize): PlanPoint {
  return { posX: flush(posX, width, room.width), posY: flush(posY, height, room.height) }
}

function flush(start: number, length: number, end: number): number {
  if (start <= edgeSnapDistance) return 0
  return end - (start + length) <= edgeSnapDistance ? end - length : start
}

/** Where an element comes to rest when it is let go: doors and windows in the middle of a wall. */
export function droppedElement(
  element: FloorElement,
  room: RoomSize,
  walls: readonly WallSegment[],
): PlanPoint {
  const { type, posX, posY, width, height } = element
  if (isFreeKind(type)) return { posX, posY }
  if (!isWallKind(type)) return flushWithWalls(element, room)
  const wall = nearestWallSegment(posX + width / 2, posY + height / 2, walls)
  if (!wall || wall.distance > wallSnapDistance) return { posX, posY }
  const { axis, pos } = wall.segment
  return axis === 'h'
    ? { posX, posY: whole(pos - height / 2) }
    : { posX: whole(pos - width / 2), posY }
}

/** The sides and corners that can be pulled. */
export const resizeHandles = ['nw', 'n', 'ne', 'e', 'se', 's', 'sw', 'w'] as const
export type ResizeHandle = (typeof resizeHandles)[number]

interface ResizeLimits {
  least: number
  /** Tables end at the walls and on the grid; elements go on. */
  room?: RoomSize
  snap?: Snap
}

/** The box after one of its sides or corners was pulled by so much. */
export function resized(
  { posX, posY, width, height }: Bounds,
  handle: ResizeHandle,
  [dx, dy]: readonly [number, number],
  { least, room, snap }: ResizeLimits,
): Bounds {
  const pulled = (before: string, after: string) =>
    handle.includes(before) ? -1 : handle.includes(after) ? 1 : 0
  const across = stretched(posX, width, pulled('w', 'e'), dx, { least, end: room?.width, snap })
  const down = stretched(posY, height, pulled('n', 's'), dy, { least, end: room?.height, snap })
  return {
    posX: whole(across.start),
    posY: whole(down.start),
    width: Math.max(least, whole(across.length)),
    height: Math.max(least, whole(down.length)),
  }
}

interface Span {
  start: number
  length: number
}

/** One direction of it: `side` is -1 for the left or top edge, 1 for the other, 0 for neither. */
function stretched(
  from: number,
  before: number,
  side: -1 | 0 | 1,
  by: number,
  { least, end, snap }: { least: number; end?: number; snap?: Snap },
): Span {
  let start = from
  let length = before + side * by
  if (side === -1) start = from + Math.min(by, before - least)
  length = Math.max(least, length)
  if (snap && side === -1) {
    const far = start + length
    start = snap(start)
    length = Math.max(least, far - start)
  } else if (snap && side === 1) {
    length = Math.max(least, snap(start + length) - start)
  }
  if (end !== undefined) {
    if (start < 0) [start, length] = [0, length + start]
    if (start + length > end) length = end - start
  }
  return { start, length }
}

/** Never the -0 that rounding gives, which would count as a change. */
function whole(value: number): number {
  return Math.round(value) + 0
}
