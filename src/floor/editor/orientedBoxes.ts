import type { FloorBox, FloorTable } from '../records'
import { seatLayout } from '../seatLayout'
import { turned } from '../turned'

/** A turned box by its centre and half of its sides. */
export interface OrientedBox {
  cx: number
  cy: number
  hw: number
  hh: number
  /** Radians, clockwise. */
  rot: number
}

/** An upright box. */
export type Bounds = Pick<FloorBox, 'posX' | 'posY' | 'width' | 'height'>

const radians = (degrees: number) => (degrees * Math.PI) / 180

export function orientedBox({ posX, posY, width, height, rotation }: FloorBox): OrientedBox {
  return {
    cx: posX + width / 2,
    cy: posY + height / 2,
    hw: width / 2,
    hh: height / 2,
    rot: radians(rotation || 0),
  }
}

/** The table itself, then each of its seats. */
export function tableFootprint(table: FloorTable): [OrientedBox, ...OrientedBox[]] {
  const own = orientedBox(table)
  const seats = seatLayout(table).map(({ left, top, w, h, rot }): OrientedBox => {
    const fromCentreX = left + w / 2 - table.width / 2
    const fromCentreY = top + h / 2 - table.height / 2
    const [x, y] = turned(fromCentreX, fromCentreY, table.rotation)
    const turn = own.rot + radians(rot)
    return { cx: own.cx + x, cy: own.cy + y, hw: w / 2, hh: h / 2, rot: turn }
  })
  return [own, ...seats]
}

/** The upright box around all of them. */
export function boundsOfAll(boxes: readonly OrientedBox[]): Bounds {
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity]
  for (const { cx, cy, hw, hh, rot } of boxes) {
    const [cos, sin] = [Math.abs(Math.cos(rot)), Math.abs(Math.sin(rot))]
    const [halfWidth, halfHeight] = [hw * cos + hh * sin, hw * sin + hh * cos]
    left = Math.min(left, cx - halfWidth)
    top = Math.min(top, cy - halfHeight)
    right = Math.max(right, cx + halfWidth)
    bottom = Math.max(bottom, cy + halfHeight)
  }
  return { posX: left, posY: top, width: right - left, height: bottom - top }
}

/** Boxes that only touch stand beside each other. */
export function boundsOverlap(a: Bounds, b: Bounds): boolean {
  return (
    a.posX < b.posX + b.width &&
    a.posX + a.width > b.posX &&
    a.posY < b.posY + b.height &&
    a.posY + a.height > b.posY
  )
}

/** Two turned boxes stand apart if some line along one of their edges has them on its two sides. */
export function orientedBoxesOverlap(a: OrientedBox, b: OrientedBox): boolean {
  const [dx, dy] = [b.cx - a.cx, b.cy - a.cy]
  return [a.rot, a.rot + Math.PI / 2, b.rot, b.rot + Math.PI / 2].every((direction) => {
    const distance = Math.abs(dx * Math.cos(direction) + dy * Math.sin(direction))
    // What rounding leaves of a sine or cosine must not part boxes that touch.
    return distance <= reach(a, direction) + reach(b, direction) + 1e-9
  })
}

/** How far a box extends from its centre in a direction. */
function reach({ hw, hh, rot }: OrientedBox, direction: number): number {
  const turn = direction - rot
  return hw * Math.abs(Math.cos(turn)) + hh * Math.abs(Math.sin(turn))
}
