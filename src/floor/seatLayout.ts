import type { FloorTable } from './records'
import { turned } from './turned'

export type SeatKind = 'chair' | 'armchair' | 'bench'

/**
 * One drawn seat, in the table's own plan units: the box before the seat is turned about its
 * centre, `w` along the table's edge. The whole set turns with the table.
 */
export interface SeatSpot {
  left: number
  top: number
  w: number
  h: number
  /** 0 for a seat above the table, then clockwise. */
  rot: number
  kind: SeatKind
  /** From 1; given by `numberSeats`. */
  n?: number
}

type SeatedTable = Pick<FloorTable, 'shape' | 'width' | 'height' | 'maxCapacity' | 'seatingTypes'>

const mostSeats = 40
const gap = 4
const seatSizes = { chair: { w: 44, h: 48 }, armchair: { w: 60, h: 60 } }
const benchDepth = 44

/** Where guests sit, drawn from the table's shape, size and number of places. */
export function seatLayout(table: SeatedTable): SeatSpot[] {
  const count = placesToDraw(table.maxCapacity)
  if (count === 0) return []
  return table.shape === 'round' ? seatsAround(table, count) : seatsAlongSides(table, count)
}

/** Whole places, as many as a plan can show. */
export function placesToDraw(capacity: number | null | undefined): number {
  return Math.min(Math.max(Math.trunc(capacity ?? 0), 0), mostSeats)
}

function seatKind({ seatingTypes }: SeatedTable) {
  return seatingTypes.includes('armchairs') ? 'armchair' : 'chair'
}

function seatsAround(table: SeatedTable, count: number): SeatSpot[] {
  const kind = seatKind(table)
  const { w: widest, h } = seatSizes[kind]
  const radius = Math.min(table.width, table.height) / 2 + gap + h / 2
  const arc = (2 * Math.PI * radius) / count
  const w = Math.max(18, Math.min(widest, arc * 0.92))
  return Array.from({ length: count }, (_, index) => {
    const degrees = -90 + (index * 360) / count
    const angle = (degrees * Math.PI) / 180
    const x = table.width / 2 + radius * Math.cos(angle)
    const y = table.height / 2 + radius * Math.sin(angle)
    return seatAt(x, y, { w, h, rot: degrees + 90, kind })
  })
}

interface Side {
  count: number
  length: number
  rot: number
  /** A place on the plan: so far along the side, so far outside the edge. */
  at(along: number, outside: number): [x: number, y: number]
}

function seatsAlongSides(table: SeatedTable, count: number): SeatSpot[] {
  const { width, height } = table
  const [top = 0, bottom = 0, left = 0, right = 0] = seatsPerSide(width, height, count)
  const sides: Side[] = [
    { count: top, length: width, rot: 0, at: (along, outside) => [along, -outside] },
    { count: bottom, length: width, rot: 180, at: (along, outside) => [along, height + outside] },
    { count: left, length: height, rot: 270, at: (along, outside) => [-outside, along] },
    { count: right, length: height, rot: 90, at: (along, outside) => [width + outside, along] },
  ]
  return sides.flatMap((side) => seatsAtSide(table, side))
}

/** Top, bottom, left and right; a long table takes its guests on the long sides only. */
function seatsPerSide(width: number, height: number, count: number): number[] {
  const nearSquare = Math.max(width, height) / Math.max(1, Math.min(width, height)) < 1.3
  if (nearSquare) return largestRemainderSplit(count, [width, width, height, height])
  const halves = [Math.ceil(count / 2), Math.floor(count / 2)]
  return width >= height ? halves : [0, 0, ...halves]
}

function seatsAtSide(table: SeatedTable, { count, length, rot, at }: Side): SeatSpot[] {
  if (count >= 2 && table.seatingTypes.includes('benches')) {
    const size = { w: Math.max(24, length * 0.84), h: benchDepth }
    return [seatAt(...at(length / 2, gap + benchDepth / 2), { ...size, rot, kind: 'bench' })]
  }
  const kind = seatKind(table)
  const { w: widest, h } = seatSizes[kind]
  const w = Math.max(16, Math.min(widest, (length / count) * 0.94))
  return Array.from({ length: count }, (_, index) =>
    seatAt(...at((length * (index + 0.5)) / count, gap + h / 2), { w, h, rot, kind }),
  )
}

function seatAt(x: number, y: number, seat: Omit<SeatSpot, 'left' | 'top'>): SeatSpot {
  return { left: x - seat.w / 2, top: y - seat.h / 2, ...seat }
}

/** Shares a whole number out by weight; what is left over goes to the largest fractions. */
export function largestRemainderSplit(count: number, weights: readonly number[]): number[] {
  const total = weights.reduce((sum, weight) => sum + weight, 0) || 1
  const exact = weights.map((weight) => (count * weight) / total)
  const shares = exact.map(Math.floor)
  const rest = count - shares.reduce((sum, share) => sum + share, 0)
  const byFraction = exact
    .map((share, index) => ({ index, fraction: share - Math.floor(share) }))
    .sort((a, b) => b.fraction - a.fraction)
  for (const { index } of byFraction.slice(0, rest)) shares[index] = (shares[index] ?? 0) + 1
  return shares
}

/** Numbers the seats clockwise as seen on the plan, from the top-most (then left-most) one. */
export function numberSeats(
  seats: readonly SeatSpot[],
  width: number,
  height: number,
  rotation = 0,
): SeatSpot[] {
  const placed = seats.map((seat) => {
    const x = seat.left + seat.w / 2 - width / 2
    const y = seat.top + seat.h / 2 - height / 2
    const [seenX, seenY] = turned(x, y, rotation)
    return { seat, x: seenX, y: seenY, angle: Math.atan2(seenX, -seenY) }
  })
  const [candidate, ...others] = placed
  if (!candidate) return []
  const first = others.reduce((best, one) => {
    const level = Math.abs(one.y - best.y) <= 0.5
    return (level ? one.x < best.x : one.y < best.y) ? one : best
  }, candidate)
  const order = placed
    .map(({ seat, angle }) => ({ seat, turn: clockwiseFrom(first.angle, angle) }))
    .sort((a, b) => a.turn - b.turn)
  const numbers = new Map(order.map(({ seat }, index) => [seat, index + 1]))
  return seats.map((seat) => ({ ...seat, n: numbers.get(seat) }))
}

function clockwiseFrom(start: number, angle: number): number {
  const full = 2 * Math.PI
  const turn = (((angle - start) % full) + full) % full
  // The seat itself may come out a hair before its own angle, a whole turn away.
  return full - turn < 1e-9 ? 0 : turn
}
