import type { FloorRoom } from './records'

/** The wall around every room, in plan units. */
export const wallThickness = 40

type RoomSize = Pick<FloorRoom, 'width' | 'height'>

/** The room with its walls. */
export function outerSize({ width, height }: RoomSize) {
  return { width: width + 2 * wallThickness, height: height + 2 * wallThickness }
}

/** The space for the map, and how much an enclosing screen magnifies it. */
export interface MapSpace {
  width: number
  windowHeight: number
  outerScale: number
}

/** The scale at which the whole room fits into its space. */
export function fitScale(room: RoomSize, { width, windowHeight }: MapSpace): number {
  const outer = outerSize(room)
  const fit = Math.min((width - 8) / outer.width, Math.round(0.7 * windowHeight) / outer.height)
  return Math.min(2, Math.max(0.05, fit))
}

/** The scale at which the smallest of these tables is big enough for a finger; 0 without a wish. */
export function legibleScale(
  minTilePx: number | undefined,
  tables: readonly RoomSize[],
  { outerScale }: MapSpace,
): number {
  const sides = tables
    .map(({ width, height }) => Math.min(width, height))
    .filter((side) => side > 0)
  if (!minTilePx || minTilePx <= 0 || sides.length === 0) return 0
  return Math.min(3, minTilePx / outerScale / Math.min(...sides))
}

/** Whether a map of this fit needs zooming, and how far it goes. */
export function zoomRange(fit: number, legible: number, { outerScale }: MapSpace) {
  return {
    zoomable: fit * outerScale < 0.5 || legible > fit * 1.001,
    largest: Math.max(1, 1.5 / (fit * outerScale), (legible * 1.25) / fit),
  }
}

/** Whether a label can be read on a tile of so many pixels, with a line for each word. */
export function labelFits(label: string, tilePx: number): boolean {
  const words = label.split(/\s+/).filter(Boolean)
  const longest = Math.max(0, ...words.map((word) => word.length))
  return words.length === 0 || (longest * 6.5 + 4 <= tilePx && words.length * 13.5 <= tilePx)
}
