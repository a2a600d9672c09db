/*
 * Finds what can't stand where it is drawn and says why, in the language of the labels. Tables are
 * tested against walls, closed areas, obstacles and the tables after them, then doors and windows
 * against the walls. Each finding goes through one helper that gathers texts and ids in sets, so
 * the plan can mark what the messages name. Nothing is moved or changed here.
 */
import type { Labels } from '@/core/i18n/labels'
import { elementLook } from '../elementKinds'
import type { FloorElement, FloorRoom, FloorTable } from '../records'
import { rotatedBounds } from '../turned'
import {
  boundsOfAll,
  boundsOverlap,
  orientedBox,
  orientedBoxesOverlap,
  tableFootprint,
  type Bounds,
  type OrientedBox,
} from './orientedBoxes'
import { nearestWallSegment, wallSegments, wallSnapDistance } from './wallSegments'

interface FloorLayoutCheck {
  /** Ids of the tables and elements that can't stand where they do. */
  invalid: ReadonlySet<string>
  messages: string[]
}

/**
 * The boxes of a table are worked out once, as each table is compared with many others. The first
 * box of the footprint is the table itself, the rest are its seats.
 */
interface Standing {
  table: FloorTable
  footprint: [OrientedBox, ...OrientedBox[]]
  bounds: Bounds
}

/** Whether the room can be set up as it is drawn, and what is in the way if not. */
export function checkFloorLayout(
  labels: Labels,
  room: Pick<FloorRoom, 'width' | 'height'>,
  tables: readonly FloorTable[],
  elements: readonly FloorElement[],
): FloorLayoutCheck {
  const invalid = new Set<string>()
  const messages = new Set<string>()
  const nameOf = ({ label, type }: FloorElement) => label || labels[elementLook(type).title]

  // The sets keep the order of the findings and drop repeats, such as one table on two columns
  // without a name.
  function report(message: string, ...ids: string[]) {
    messages.add(message)
    for (const id of ids) invalid.add(id)
  }

  const deadZones = elements
    .filter(({ type }) => type === 'dead_zone')
    .map((element) => rotatedBounds(element))
  const obstacles = elements
    .filter(({ type }) => type === 'column' || type === 'other')
    .map((element) => ({
      element,
      box: orientedBox(element),
      bounds: rotatedBounds(element),
    }))
  const standing = tables.map((table): Standing => {
    const footprint = tableFootprint(table)
    return { table, footprint, bounds: boundsOfAll(footprint) }
  })

  standing.forEach((one, index) => {
    const { table, footprint, bounds } = one
    const { id, label } = table
    // Walls and closed areas count with the table alone, so its chairs may reach into them.
    const top = rotatedBounds(table)
    if (!isInside(top, room)) report(`${label}: ${labels.ISSUE_OUT_OF_WALLS}`, id)
    if (deadZones.some((zone) => boundsOverlap(zone, top))) {
      report(`${label}: ${labels.ISSUE_ON_DEAD_ZONE}`, id)
    }
    for (const obstacle of obstacles) {
      // Besides saving work, this lets upright boxes that only touch pass: orientedBoxesOverlap
      // counts touching as overlap. Bare tables of 80 at 100 and 180 end here, since 180 < 180 is
      // false.
      if (!boundsOverlap(obstacle.bounds, bounds)) continue
      if (!footprint.some((box) => orientedBoxesOverlap(box, obstacle.box))) continue
      report(`${label} ${labels.ISSUE_OVERLAP} ${nameOf(obstacle.element)}`, id)
    }
    // Only the tables further on, so each pair is reported once, with both ids.
    for (const other of standing.slice(index + 1)) {
      if (!boundsOverlap(other.bounds, bounds) || !inEachOthersWay(one, other)) continue
      report(`${label} ${labels.ISSUE_OVERLAP} ${other.table.label}`, id, other.table.id)
    }
  })

  // The elements go in as well, because a door may also stand in the side of a closed area.
  const walls = wallSegments(room, elements)
  for (const element of elements) {
    if (element.type !== 'door' && element.type !== 'window') continue
    const { cx, cy } = orientedBox(element)
    const wall = nearestWallSegment(cx, cy, walls)
    // The middle of the door or window counts, and without any wall it is reported too.
    if (wall && wall.distance <= wallSnapDistance) continue
    report(`${nameOf(element)}: ${labels.ISSUE_NOT_ON_WALL}`, element.id)
  }

  return { invalid, messages: [...messages] }
}

/** What a sine or cosine leaves behind doesn't push a turned table through the wall. */
const hair = 1e-6

function isInside(
  { posX, posY, width, height }: Bounds,
  room: Pick<FloorRoom, 'width' | 'height'>,
) {
  return (
    posX >= -hair &&
    posY >= -hair &&
    posX + width <= room.width + hair &&
    posY + height <= room.height + hair
  )
}

/** Guests sit back to back, but not at, or on, another party's table. */
function inEachOthersWay({ footprint: one }: Standing, { footprint: other }: Standing): boolean {
  // Index 0 is the table. Each box of one is held against the other's table, and the other way
  // round, but chairs are never held against chairs.
  return (
    one.some((box) => orientedBoxesOverlap(box, other[0])) ||
    other.some((box) => orientedBoxesOverlap(box, one[0]))
  )
}
