/*
 * Builds the floor plan that a venue starts with: four rooms, the tables in three of them, and
 * fixtures such as the bar, windows and doors. The lists below state only what differs from the
 * defaults, and the helpers add ids, the room and the rest. A call creates new objects, so a venue
 * can edit its plan in place without changing another's.
 */
import type { FloorElement, FloorRoom, FloorTable } from '../../src/floor/records.ts'

/**
 * Tables and elements are flat lists that point to their room by id, not nested in it; removing a
 * room therefore doesn't remove them by itself.
 */
export interface FloorPlan {
  rooms: FloorRoom[]
  tables: FloorTable[]
  elements: FloorElement[]
}

/**
 * A table must state its name and position; other fields are optional and replace the defaults of
 * tablesIn.
 */
type Placed = Pick<FloorTable, 'label' | 'posX' | 'posY'> & Partial<FloorTable>
/**
 * Fixtures have no common size, so width and height are required here, unlike for tables.
 */
type Fixture = Pick<FloorElement, 'type' | 'posX' | 'posY' | 'width' | 'height'> &
  Partial<FloorElement>

/** A dining room with a bar to sit at, a quieter room with a fireplace, and a terrace. */
export function seedFloor(): FloorPlan {
  // Positions are measured from the room's corner and may lie outside it. In this room, 720 high,
  // windows at −40 with height 40 end at the edge 0, and the door at 720 begins at the opposite
  // edge.
  const main = room('sala', 'Sala główna', 1200, 720)
  const fireplace = room('kominkowa', 'Sala kominkowa', 800, 560)
  const terrace = room('taras', 'Taras', 1000, 440)
  // The buffet room gets its kind after the spread, which overrides the "room" set by the helper.
  // It starts as active, but roomsOf replaces that with the venue's buffet setting.
  return {
    rooms: [
      main,
      fireplace,
      terrace,
      { ...room('bufet', 'Sala bufetu', 900, 500), kind: 'buffet' },
    ],
    tables: [
      ...tablesIn(main, [
        { label: '1', posX: 80, posY: 80, width: 90, height: 90, shape: 'round' },
        { label: '2', posX: 320, posY: 85 },
        { label: '3', posX: 540, posY: 85 },
        { label: '4', posX: 70, posY: 330, width: 160, maxCapacity: 6 },
        { label: '5', posX: 380, posY: 330, width: 160, maxCapacity: 6, seatingTypes: ['benches'] },
        {
          label: '6',
          posX: 700,
          posY: 310,
          width: 100,
          height: 100,
          shape: 'round',
          maxCapacity: 5,
        },
        { label: '7', posX: 960, posY: 260, maxCapacity: 2 },
        { label: '8', posX: 1000, posY: 520, width: 160, rotation: 90, maxCapacity: 6 },
        { label: '9', posX: 80, posY: 570 },
        { label: '10', posX: 330, posY: 570, shape: 'round', maxCapacity: 3 },
        { label: '11', posX: 740, posY: 570, width: 140 },
      ]),
      ...tablesIn(fireplace, [
        {
          label: '21',
          posX: 110,
          posY: 110,
          width: 120,
          height: 120,
          shape: 'round',
          maxCapacity: 6,
          seatingTypes: ['armchairs'],
        },
        { label: '22', posX: 410, posY: 120, width: 180, height: 90, maxCapacity: 8 },
        { label: '23', posX: 120, posY: 400, maxCapacity: 2, seatingTypes: ['armchairs'] },
        { label: '24', posX: 350, posY: 400 },
        {
          label: '25',
          posX: 560,
          posY: 400,
          width: 160,
          maxCapacity: 6,
          seatingTypes: ['benches'],
        },
      ]),
      ...tablesIn(terrace, [
        { label: 'T1', posX: 70, posY: 80, shape: 'round', maxCapacity: 2 },
        { label: 'T2', posX: 290, posY: 80, shape: 'round', maxCapacity: 2 },
        { label: 'T3', posX: 510, posY: 80 },
        { label: 'T4', posX: 740, posY: 80, width: 160, maxCapacity: 6 },
        { label: 'T5', posX: 180, posY: 290 },
        { label: 'T6', posX: 440, posY: 290, width: 160, maxCapacity: 6, movable: true },
      ]),
    ],
    elements: [
      ...elementsIn(main, [
        {
          type: 'bar_counter',
          label: 'Bar',
          posX: 780,
          posY: 20,
          width: 360,
          height: 60,
          barSeating: true,
          barCapacity: 8,
        },
        { type: 'window', posX: 100, posY: -40, width: 200, height: 40 },
        { type: 'window', posX: 420, posY: -40, width: 200, height: 40 },
        { type: 'door', posX: 500, posY: 720, width: 200, height: 40 },
        { type: 'column', posX: 610, posY: 240, width: 40, height: 40 },
      ]),
      ...elementsIn(fireplace, [
        { type: 'door', posX: -120, posY: 300, width: 200, height: 40, rotation: 90 },
        { type: 'other', label: 'Kominek', posX: 640, posY: 10, width: 140, height: 60 },
        { type: 'camera', posX: 4, posY: 4, width: 56, height: 56 },
      ]),
      ...elementsIn(terrace, [
        { type: 'door', posX: 400, posY: 440, width: 200, height: 40 },
        { type: 'dead_zone', label: 'Schody', posX: 820, posY: 300, width: 180, height: 140 },
      ]),
    ],
  }
}

/**
 * Gives an ordinary, active room; another kind has to be set by the caller.
 */
export function room(id: string, name: string, width: number, height: number): FloorRoom {
  return { id, name, width, height, kind: 'room', isActive: true }
}

export function tablesIn({ id: roomId }: FloorRoom, tables: Placed[]): FloorTable[] {
  // The id joins room and label, as in sala-4, so labels must differ within a room of the seed.
  // The shape is worked out before the table's own fields are spread in, hence the 80s repeated
  // there, which must match the default sizes below. Table 2 gives no size and becomes an 80 by 80
  // square; table 4, 160 wide, becomes rectangular; T1 states "round", and the later spread lets
  // that win.
  return tables.map((table) => ({
    id: `${roomId}-${table.label}`,
    roomId,
    shape: (table.width ?? 80) === (table.height ?? 80) ? 'square' : 'rectangular',
    seatingTypes: ['chairs'],
    maxCapacity: 4,
    movable: false,
    width: 80,
    height: 80,
    rotation: 0,
    epaperDisabled: false,
    ...table,
  }))
}

function elementsIn({ id: roomId }: FloorRoom, elements: Fixture[]): FloorElement[] {
  // Ids count from 1 in list order, so the bar is sala-element-1. Putting a fixture in the middle
  // renumbers those after it; adding at the end keeps ids stable.
  return elements.map((element, index) => ({
    id: `${roomId}-element-${index + 1}`,
    roomId,
    label: '',
    rotation: 0,
    ...element,
  }))
}
