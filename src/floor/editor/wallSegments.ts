import type { FloorElement, FloorRoom } from '../records'
import { wallThickness } from '../roomMapScale'

/** The middle of a wall: a horizontal or a vertical line with its place and its ends. */
export interface WallSegment {
  axis: 'h' | 'v'
  pos: number
  min: number
  max: number
}

/** So near a wall a door or a window belongs to it. */
export const wallSnapDistance = 60

const half = wallThickness / 2

/** The walls around the room, then those around each area that nobody can enter. */
export function wallSegments(
  { width, height }: Pick<FloorRoom, 'width' | 'height'>,
  elements: readonly FloorElement[],
): WallSegment[] {
  const [left, top, right, bottom] = [-half, -half, width + half, height + half]
  return [
    { axis: 'h', pos: top, min: left, max: right },
    { axis: 'h', pos: bottom, min: left, max: right },
    { axis: 'v', pos: left, min: top, max: bottom },
    { axis: 'v', pos: right, min: top, max: bottom },
    ...elements.filter(({ type }) => type === 'dead_zone').flatMap(wallsInside),
  ]
}

function wallsInside({ posX, posY, width, height }: FloorElement): WallSegment[] {
  const across = { min: posX, max: posX + width }
  const down = { min: posY, max: posY + height }
  return [
    { axis: 'h', pos: posY + half, ...across },
    { axis: 'h', pos: posY + height - half, ...across },
    { axis: 'v', pos: posX + half, ...down },
    { axis: 'v', pos: posX + width - half, ...down },
  ]
}

/** The wall nearest to a point, of those that it doesn't lie far beyond the end of. */
export function nearestWallSegment(x: number, y: number, walls: readonly WallSegment[]) {
  let nearest: { segment: WallSegment; distance: number } | undefined
  for (const segment of walls) {
    const { axis, pos, min, max } = segment
    const [along, across] = axis === 'h' ? [x, y] : [y, x]
    if (along < min - wallSnapDistance || along > max + wallSnapDistance) continue
    const distance = Math.abs(across - pos)
    if (!nearest || distance < nearest.distance) nearest = { segment, distance }
  }
  return nearest
}
