import type { FloorBox } from './records'

/** A point beside a centre after everything was turned clockwise about that centre. */
export function turned(x: number, y: number, degrees: number): [x: number, y: number] {
  const angle = (degrees * Math.PI) / 180
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  return [x * cos - y * sin, x * sin + y * cos]
}

/** The upright box around a turned one. */
export function rotatedBounds({ posX, posY, width, height, rotation }: FloorBox) {
  const angle = (rotation * Math.PI) / 180
  const [cos, sin] = [Math.abs(Math.cos(angle)), Math.abs(Math.sin(angle))]
  const boundsWidth = width * cos + height * sin
  const boundsHeight = width * sin + height * cos
  return {
    posX: posX + (width - boundsWidth) / 2,
    posY: posY + (height - boundsHeight) / 2,
    width: boundsWidth,
    height: boundsHeight,
  }
}
