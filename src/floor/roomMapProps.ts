import type { FloorElement, FloorRoom, FloorTable, TableState, TableStatus } from './records'

/** A table on the room map: where it stands and what the map tells of its evening. */
export type MapTableRecord = Pick<
  FloorTable,
  | 'id'
  | 'label'
  | 'shape'
  | 'posX'
  | 'posY'
  | 'width'
  | 'height'
  | 'rotation'
  | 'maxCapacity'
  | 'seatingTypes'
> &
  Partial<
    Pick<
      TableState,
      'orderTotal' | 'guestName' | 'bookingPhoneTail' | 'bookingOverdue' | 'readyCount'
    >
  > & {
    /** "oversize": free, but far too big for the party. */
    status: TableStatus | 'oversize'
  }

/** What a reservation event of the last minutes did to a table. */
export type ReservationMarkKind = 'new' | 'moved' | 'cancelled'

export interface RoomMapProps<Table extends MapTableRecord = MapTableRecord> {
  room: Pick<FloorRoom, 'width' | 'height'>
  tables: readonly Table[]
  elements: readonly FloorElement[]
  /** Beside the tables' totals, where it isn't the venue's own. */
  currency?: string
  /** Shows a guest where they sit. */
  guest?: boolean
  /** Shows one table among the others. */
  locate?: boolean
  /** The table to point out in guest and locate modes. */
  highlightId?: string
  cameraClickable?: boolean
  /** The table shown as picked. */
  selectedId?: string
  /** On-screen pixels that a table's shorter side should reach. */
  minTilePx?: number
  /** Whose tables `minTilePx` is about; everybody's without it. */
  minTileStatuses?: readonly string[]
  /** Whose tables can be picked; everybody's without it. */
  clickableStatuses?: readonly string[]
  /** Tables that a reservation event just touched, by label. */
  reservationMarks?: Readonly<Record<string, ReservationMarkKind>>
}
