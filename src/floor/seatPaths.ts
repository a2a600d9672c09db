import type { FloorTable } from './records'
import { seatLayout, type SeatKind, type SeatSpot } from './seatLayout'
import { turned } from './turned'

type Point = [x: number, y: number]
type SeatedTable = Pick<
  FloorTable,
  'posX' | 'posY' | 'width' | 'height' | 'rotation' | 'shape' | 'maxCapacity' | 'seatingTypes'
>

interface SeatPaths {
  pads: string
  backs: string
}

/** Half the thickness of backrests, and how far a seat's corners are rounded. */
export const seatRounding = 6

/**
 * All seats of a room as two drawings, the pads and the backrests (with their arms). A room of
 * sixty tables has hundreds of seats, and as elements of their own they would slow every zoom down.
 */
export function seatPaths(tables: readonly SeatedTable[]): SeatPaths {
  const drawn = tables.map(pathsAround)
  return {
    pads: drawn.map(({ pads }) => pads).join(''),
    backs: drawn.map(({ backs }) => backs).join(''),
  }
}

/** A record stands for one state of its table; of sixty, an event brings one new. */
const drawnBefore = new WeakMap<SeatedTable, SeatPaths>()

function pathsAround(table: SeatedTable): SeatPaths {
  const before = drawnBefore.get(table)
  if (before) return before
  const seats = seatLayout(table)
  const paths = {
    pads: seats.map((seat) => `${line(table, seat, padOf(seat))}Z`).join(''),
    backs: seats.map((seat) => line(table, seat, backs[seat.kind](seat))).join(''),
  }
  drawnBefore.set(table, paths)
  return paths
}

function padOf({ w, h }: SeatSpot): Point[] {
  const [x, y] = [w / 2 - seatRounding, h / 2 - seatRounding]
  return [
    [-x, -y],
    [x, -y],
    [x, y],
    [-x, y],
  ]
}

/** Seen with the table below the seat, from the middle of the seat. */
const backs: Record<SeatKind, (seat: SeatSpot) => Point[]> = {
  chair: straightBack,
  bench: straightBack,
  armchair(seat) {
    const [first, last] = straightBack(seat)
    const arms = seat.h / 2 - 2 * seatRounding
    return [[first[0], arms], first, last, [last[0], arms]]
  },
}

function straightBack({ w, h }: SeatSpot): [Point, Point] {
  const [x, y] = [w / 2 - seatRounding, h / 2 - seatRounding]
  return [
    [-x, -y],
    [x, -y],
  ]
}

/** The points as a path on the plan: turned with the seat, then with its table. */
function line(
  { posX, posY, width, height, rotation }: SeatedTable,
  seat: SeatSpot,
  points: Point[],
) {
  const placed = points.map(([x, y]) => {
    const [seatX, seatY] = turned(x, y, seat.rot)
    const fromCentreX = seat.left + seat.w / 2 - width / 2 + seatX
    const fromCentreY = seat.top + seat.h / 2 - height / 2 + seatY
    const [planX, planY] = turned(fromCentreX, fromCentreY, rotation)
    return `${(posX + width / 2 + planX).toFixed(1)} ${(posY + height / 2 + planY).toFixed(1)}`
  })
  return `M${placed.join('L')}`
}
