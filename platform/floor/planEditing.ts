/*
 * Lets the owner edit the floor plan: tables, fixed elements such as doors and bar counters, and
 * photos of those elements. Request bodies pass through field readers, then through checks for
 * duplicate names or seated guests, and only then is the venue's shared plan changed in place.
 * Changes go through one wrapper that tells the screens afterwards, while the plain reads are open
 * to staff.
 */
import type {
  ElementKind,
  FloorElement,
  FloorTable,
  SeatingType,
  TableShape,
} from '../../src/floor/records.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { choiceOf, numberOf, textOf, textsOf } from '../server/inputs.ts'
import { readFields } from '../server/readFields.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { owners } from '../venue/rights.ts'
import { checkNobodySits, hasStool } from './occupied.ts'
import { floorOf } from './plan.ts'

const shapes: TableShape[] = ['round', 'square', 'rectangular']
const seatings: SeatingType[] = ['chairs', 'armchairs', 'benches']
const kinds: ElementKind[] = [
  'door',
  'window',
  'bar_counter',
  'stage',
  'column',
  'dead_zone',
  'camera',
  'other',
]

/**
 * Builds a reader for one numeric field. The limits are applied to the raw number and rounding
 * comes after, so 89.6 is stored as 90.
 */
const whole =
  (least = -100_000, greatest = 100_000) =>
  (value: unknown) =>
    Math.round(numberOf(value, least, greatest))
const yesOrNo = (value: unknown) => value === true
const place = { posX: whole(), posY: whole(), rotation: whole(0, 359) }

function tableFields(body: unknown) {
  // The id and the room have no reader here: creating a table sets them separately, and an edit is
  // not meant to touch them.
  return readFields<FloorTable>(body, {
    ...place,
    label: (value) => textOf(value, 'TABLE_NAME_REQUIRED'),
    shape: (value) => choiceOf(value, shapes),
    seatingTypes: (value) => textsOf(value).map((type) => choiceOf(type, seatings)),
    maxCapacity: whole(1, 99),
    movable: yesOrNo,
    width: whole(20),
    height: whole(20),
    epaperDisabled: yesOrNo,
  })
}

function elementFields(body: unknown) {
  return readFields<FloorElement>(body, {
    ...place,
    type: (value) => choiceOf(value, kinds),
    label: (value) => (typeof value === 'string' ? value.trim() : ''),
    width: whole(10),
    height: whole(10),
    shape: (value) => choiceOf(value, ['round', 'square']),
    barSeating: yesOrNo,
    barCapacity: whole(0, 99),
  })
}

/** Two tables of one name in a room would send a waiter to the wrong guests. */
function checkLabel(venue: Venue, { id, roomId, label }: FloorTable) {
  // Case and outer blanks don't make a name different: " t1 " equals "T1".
  const plain = (text: string) => text.trim().toLowerCase()
  // The table's own id is left out, so saving it under its present name isn't a clash. Other rooms
  // may use the same name.
  const isTaken = floorOf(venue).tables.some(
    (one) => one.roomId === roomId && one.id !== id && plain(one.label) === plain(label),
  )
  if (isTaken) throw new Refusal(409, 'TABLE_NAME_TAKEN')
}

interface ElementPhoto {
  id: string
  elementId: string
  dataUrl: string
}

const photosOf = stateOf((_venue: Venue): { photos: ElementPhoto[] } => ({ photos: [] }))

/** The plan is the owner's, and every screen that shows it follows at once. */
function plan(
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  answer: (call: StaffCall<Record<string, unknown>>) => unknown,
): Endpoint {
  return owners<Record<string, unknown>>(method, path, (call) => {
    // The answer comes first: if it throws, nothing is published. It has to finish its change
    // before returning, or screens would reload the old plan.
    const reply = answer(call)
    call.publish('table.state.changed')
    return reply
  })
}

export const planEditingEndpoints: Endpoint[] = [
  staff('GET', '/floor/rooms', ({ venue }) => floorOf(venue).rooms),

  staff('GET', '/tables', ({ venue, query }) =>
    floorOf(venue).tables.filter(({ roomId }) => roomId === query.get('roomId')),
  ),

  plan('POST', '/tables', ({ venue, body }) => {
    // Defaults stand before the spread, so a field read from the body replaces them. The room is
    // looked up rather than copied from the body, which ties the table to a room of this venue.
    const table: FloorTable = {
      id: newId(),
      roomId: findById(floorOf(venue).rooms, body.roomId).id,
      label: textOf(body.label, 'TABLE_NAME_REQUIRED'),
      shape: 'round',
      seatingTypes: [],
      maxCapacity: 2,
      movable: false,
      posX: 0,
      posY: 0,
      width: 80,
      height: 80,
      rotation: 0,
      epaperDisabled: false,
      ...tableFields(body),
    }
    checkLabel(venue, table)
    floorOf(venue).tables.push(table)
    return table
  }),

  plan('PATCH', '/tables/:id', ({ venue, params, body }) => {
    const table = findById(floorOf(venue).tables, params.id)
    const fields = tableFields(body)
    // The name is checked on a merged copy, because the request may change the label alone while
    // the check also needs the id and room. A refusal leaves the table as it was.
    checkLabel(venue, { ...table, ...fields })
    return Object.assign(table, fields)
  }),

  plan('DELETE', '/tables/:id', ({ venue, params }) => {
    const { tables } = floorOf(venue)
    const table = findById(tables, params.id)
    checkNobodySits(venue, ({ tableId }) => tableId === table.id)
    // Found by identity, so this relies on findById returning the very object that is in the list.
    tables.splice(tables.indexOf(table), 1)
  }),

  plan('POST', '/floor/elements', ({ venue, body }) => {
    const element: FloorElement = {
      id: newId(),
      roomId: findById(floorOf(venue).rooms, body.roomId).id,
      type: choiceOf(body.type, kinds),
      label: '',
      posX: 0,
      posY: 0,
      width: 40,
      height: 40,
      rotation: 0,
      ...elementFields(body),
    }
    floorOf(venue).elements.push(element)
    return element
  }),

  plan('PATCH', '/floor/elements/:id', ({ venue, params, body }) => {
    const element = findById(floorOf(venue).elements, params.id)
    const changed = { ...element, ...elementFields(body) }
    // Guests are measured against the counter as it would become: going from 8 stools to 4 is
    // refused if somebody sits on stool 5, but not for stools 1 to 4. Turning it into something
    // other than a bar counter, or ending its seating, frees no one's stool and is refused too.
    checkNobodySits(
      venue,
      ({ barElementId, stoolNo }) => barElementId === element.id && !hasStool(changed, stoolNo),
    )
    return Object.assign(element, changed)
  }),

  plan('DELETE', '/floor/elements/:id', ({ venue, params }) => {
    const { elements } = floorOf(venue)
    const element = findById(elements, params.id)
    // Unlike an edit, removal is stopped by a guest on whichever stool of this counter.
    checkNobodySits(venue, ({ barElementId }) => barElementId === element.id)
    elements.splice(elements.indexOf(element), 1)
  }),

  staff('GET', '/floor/elements/:id/photos', ({ venue, params }) =>
    photosOf(venue)
      .photos.filter(({ elementId }) => elementId === params.id)
      .map(({ id, dataUrl }) => ({ id, dataUrl })),
  ),

  plan('POST', '/floor/elements/:id/photos', ({ venue, params, body }) => {
    const element = findById(floorOf(venue).elements, params.id)
    const dataUrl = textOf(body.dataUrl)
    if (!dataUrl.startsWith('data:image/')) throw new Refusal(400, 'BAD_REQUEST')
    // The caller gets the photo without its element's id, in the same shape as the list of photos;
    // the stored copy keeps the id, since the list is filtered by it.
    const photo = { id: newId(), dataUrl }
    photosOf(venue).photos.push({ ...photo, elementId: element.id })
    return photo
  }),

  plan('DELETE', '/floor/photos/:id', ({ venue, params }) => {
    const { photos } = photosOf(venue)
    photos.splice(photos.indexOf(findById(photos, params.id)), 1)
  }),
]
