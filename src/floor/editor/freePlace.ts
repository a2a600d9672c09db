import type { Labels } from '@/core/i18n/labels'
import type { FloorElement, FloorRoom, FloorTable } from '../records'
import { checkFloorLayout } from './checkFloorLayout'

type Place = Pick<FloorTable, 'posX' | 'posY'>

const step = 40

/**
 * Where a new table can stand: as near to its own place as what is in the room already allows. A
 * full room gives it that place all the same, to be moved by hand.
 */
export function freePlace(
  labels: Labels,
  room: Pick<FloorRoom, 'width' | 'height'>,
  tables: readonly FloorTable[],
  elements: readonly FloorElement[],
  wanted: FloorTable,
): Place {
  const { id, posX, posY, width, height } = wanted
  const isFree = (place: Place) =>
    !checkFloorLayout(labels, room, [...tables, { ...wanted, ...place }], elements).invalid.has(id)
  const far = (place: Place) => Math.hypot(place.posX - posX, place.posY - posY)
  const places: Place[] = [{ posX, posY }]
  for (let y = step; y + height <= room.height; y += step) {
    for (let x = step; x + width <= room.width; x += step) places.push({ posX: x, posY: y })
  }
  return places.sort((a, b) => far(a) - far(b)).find(isFree) ?? { posX, posY }
}
