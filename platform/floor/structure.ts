/*
 * Lets staff list a venue's rooms and owners add, change and remove rooms and stations. Every
 * removal, and every switch from active to inactive, first passes a check that throws a 409
 * refusal, so the floor and the menu are left untouched when the check fails. Rooms live in the
 * venue's floor next to its tables and elements, stations in a list of their own; both are changed
 * in place. A room change ends by publishing 'table.state.changed'.
 */
import type { FloorRoom } from '../../src/floor/records.ts'
import type { Station } from '../../src/station/records.ts'
import { allItems } from '../menu/menu.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import { checkNobodySits } from './occupied.ts'
import { floorOf, roomsOf } from './plan.ts'
import { stationsOf } from './stations.ts'

type Fields = Record<string, unknown>

/** The buffet's own room comes and goes with the buffet. */
function checkFollowsNoSwitch({ kind }: FloorRoom) {
  if (kind === 'buffet') throw new Refusal(409, 'BUFFET_ROOM_MANAGED')
}

/** Somewhere guests have to sit. */
function checkRoomCanGo(venue: Venue, room: FloorRoom) {
  // The buffet is refused first and is left out of the count as well: with one ordinary room and
  // the buffet both active, the ordinary room can't go.
  const { rooms, tables, elements } = floorOf(venue)
  checkFollowsNoSwitch(room)
  const others = rooms.filter((one) => one.isActive && one.kind !== 'buffet' && one.id !== room.id)
  if (others.length === 0) throw new Refusal(409, 'LAST_ACTIVE_ROOM')
  // Tables and elements are put in one set because a guest sits either at a table or at a bar
  // element, and the test below takes whichever id is there, the table's first.
  const inRoom = [...tables, ...elements].filter(({ roomId }) => roomId === room.id)
  const ids = new Set(inRoom.map(({ id }) => id))
  checkNobodySits(venue, ({ tableId, barElementId }) => ids.has(tableId ?? barElementId ?? ''))
}

/** Dishes would be ordered and reach no cook. */
function checkStationCanGo(venue: Venue, station: Station) {
  // Counted per kind: the hot kitchen may go while the cold one is active, but a lone bar has to
  // stay even with both kitchens running.
  const others = stationsOf(venue).filter(
    ({ id, kind, isActive }) => isActive && kind === station.kind && id !== station.id,
  )
  if (others.length === 0) throw new Refusal(409, 'LAST_ACTIVE_STATION')
  // Inactive or not, a station that dishes still point to can't be deleted; they have to be moved
  // to another one first.
  if (allItems(venue).some(({ prepStationId }) => prepStationId === station.id)) {
    throw new Refusal(409, 'STATION_HAS_ITEMS')
  }
}

export const structureEndpoints: Endpoint[] = [
  staff('GET', '/rooms', ({ venue }) => roomsOf(venue)),

  owners<Fields>('POST', '/rooms', ({ venue, body, publish }) => {
    // The kind is fixed, so a buffet can't be made by this route whatever the body says.
    const room: FloorRoom = {
      id: newId(),
      name: textOf(body.name),
      width: numberOf(body.width, 200, 5000),
      height: numberOf(body.height, 200, 5000),
      kind: 'room',
      isActive: true,
    }
    floorOf(venue).rooms.push(room)
    publish('table.state.changed')
    return room
  }),

  owners<Fields>('PATCH', '/rooms/:id', ({ venue, params, body, publish }) => {
    const room = findById(floorOf(venue).rooms, params.id)
    // Refuses the buffet room even when the flag sent is the one it already has; its name can
    // still be changed.
    if (typeof body.isActive === 'boolean') checkFollowsNoSwitch(room)
    // Runs before the first write, and only when the room really goes from active to inactive.
    if (body.isActive === false && room.isActive) checkRoomCanGo(venue, room)
    if (body.name !== undefined) room.name = textOf(body.name)
    if (typeof body.isActive === 'boolean') room.isActive = body.isActive
    publish('table.state.changed')
    return room
  }),

  owners('DELETE', '/rooms/:id', ({ venue, params, publish }) => {
    const floor = floorOf(venue)
    const room = findById(floor.rooms, params.id)
    checkRoomCanGo(venue, room)
    floor.rooms.splice(floor.rooms.indexOf(room), 1)
    // Whatever stood in the room goes with it, or it would keep a roomId that leads nowhere.
    floor.tables = floor.tables.filter(({ roomId }) => roomId !== room.id)
    floor.elements = floor.elements.filter(({ roomId }) => roomId !== room.id)
    publish('table.state.changed')
  }),

  owners<Fields>('POST', '/stations', ({ venue, body }) => {
    const station: Station = {
      id: newId(),
      name: textOf(body.name),
      kind: choiceOf(body.kind, ['bar', 'kitchen']),
      isActive: true,
    }
    stationsOf(venue).push(station)
    return station
  }),

  owners<Fields>('PATCH', '/stations/:id', ({ venue, params, body }) => {
    const station = findById(stationsOf(venue), params.id)
    if (body.isActive === false && station.isActive) checkStationCanGo(venue, station)
    if (body.name !== undefined) station.name = textOf(body.name)
    if (typeof body.isActive === 'boolean') station.isActive = body.isActive
    return station
  }),

  owners('DELETE', '/stations/:id', ({ venue, params }) => {
    const stations = stationsOf(venue)
    const station = findById(stations, params.id)
    checkStationCanGo(venue, station)
    stations.splice(stations.indexOf(station), 1)
  }),
]
