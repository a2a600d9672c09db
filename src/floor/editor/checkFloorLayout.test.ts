/*
 * Sets up small plans in one room and compares everything checkFloorLayout finds, in order, with
 * what the case expects. A case names only what differs from an empty room without faults, so a
 * plan that should pass states no expectations. The wording is compared in Polish, so those labels
 * are loaded before a test asks for them. A second test feeds the places from freePlace back into
 * the same check.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { FloorElement, FloorTable } from '../records'
import { checkFloorLayout } from './checkFloorLayout'
import { freePlace } from './freePlace'

const room = { width: 1000, height: 600 }

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * The id equals the label, so a case can use the same letters in its messages and its invalid ids.
 * With no capacity and no seating the table is bare unless `more` says otherwise.
 */
const table = (label: string, posX: number, posY: number, more: Partial<FloorTable> = {}) => ({
  id: label,
  roomId: 'r',
  label,
  shape: 'rectangular' as const,
  seatingTypes: [],
  maxCapacity: 0,
  movable: false,
  epaperDisabled: false,
  width: 80,
  height: 80,
  rotation: 0,
  posX,
  posY,
  ...more,
})
/**
 * The id is the type, so 'door' in an invalid list is the door of that case. Two elements of one
 * type in a case would share an id. The label is empty, so messages fall back to the title of the
 * kind.
 */
const element = (
  type: FloorElement['type'],
  posX: number,
  posY: number,
  more: Partial<FloorElement> = {},
): FloorElement => ({
  id: type,
  roomId: 'r',
  type,
  label: '',
  width: 40,
  height: 40,
  rotation: 0,
  posX,
  posY,
  ...more,
})

/**
 * Turned by 90 degrees at -40, 40 its middle stays at 40, 80, so it is seen as 80 by 160 from 0,
 * 0: exactly in the corner.
 */
const long = { width: 160, height: 80 }
const round = { shape: 'round' as const, seatingTypes: ['chairs' as const], maxCapacity: 4 }
const seated = { maxCapacity: 4, seatingTypes: ['chairs' as const] }

/**
 * A list that is left out counts as empty, for what stands in the room as well as for the faults.
 */
interface Case {
  tables?: FloorTable[]
  elements?: FloorElement[]
  messages?: string[]
  invalid?: string[]
}

/**
 * The closed area turned by 45 degrees counts with its upright box, from about 158.6, 58.6 to
 * 441.4, 341.4, which holds the whole table. Round tables at 100 and 240 leave a gap of 60 that
 * their chairs may share; at 200 the gap is 20, and a chair reaches the other table.
 */
const cases: Record<string, Case> = {
  'a turned table stands flush with the wall': {
    tables: [table('A', -40, 40, { ...long, rotation: 90 })],
  },
  'the same table, not turned, stands in it': {
    tables: [table('A', -40, 40, long)],
    messages: ['A: poza ścianami'],
    invalid: ['A'],
  },
  'a table beside a closed area': {
    tables: [table('A', 100, 100)],
    elements: [element('dead_zone', 180, 100, { width: 200, height: 200 })],
  },
  'a table within the upright box of a turned closed area': {
    tables: [table('A', 180, 80)],
    elements: [element('dead_zone', 200, 100, { width: 200, height: 200, rotation: 45 })],
    messages: ['A: na martwej strefie'],
    invalid: ['A'],
  },
  'bare tables edge to edge': {
    tables: [table('A', 100, 100), table('B', 180, 100)],
  },
  'tables edge to edge with chairs beyond the edge': {
    tables: [table('A', 100, 100, seated), table('B', 180, 100, seated)],
    messages: ['A nachodzi na B'],
    invalid: ['A', 'B'],
  },
  'chairs back to back, one between the other’s': {
    tables: [table('A', 100, 200, round), table('B', 240, 200, round)],
  },
  'a chair under the next table': {
    tables: [table('A', 100, 200, round), table('B', 200, 200, round)],
    messages: ['A nachodzi na B'],
    invalid: ['A', 'B'],
  },
  'a chair in a column that has no name': {
    tables: [table('A', 200, 200, round)],
    elements: [element('column', 220, 290)],
    messages: ['A nachodzi na Słup'],
    invalid: ['A'],
  },
  'a table in the wall and in a stove': {
    tables: [table('A', -10, 100)],
    elements: [element('other', 20, 120, { label: 'Piec' })],
    messages: ['A: poza ścianami', 'A nachodzi na Piec'],
    invalid: ['A'],
  },
  'a table on a stage, before a bar counter': {
    tables: [table('A', 100, 100)],
    elements: [element('stage', 90, 90), element('bar_counter', 100, 150)],
  },
  'doors and windows in the walls of the room and of a closed area': {
    elements: [
      element('window', 400, -40, { width: 200 }),
      element('dead_zone', 300, 200, { width: 200, height: 200 }),
      element('door', 360, 360, { width: 80 }),
    ],
  },
  'a door in the middle of the room and a window beyond the end of every wall': {
    elements: [element('door', 500, 300), element('window', 1100, -40, { label: 'Okno 1' })],
    messages: ['Drzwi: nie na ścianie', 'Okno 1: nie na ścianie'],
    invalid: ['door', 'window'],
  },
}

test.each(Object.entries(cases))('%s', (_, { tables = [], elements = [], ...faults }) => {
  const { invalid, messages } = checkFloorLayout(useLabels(), room, tables, elements)
  // The order counts too: for each table walls come first, then closed areas, obstacles and other
  // tables.
  expect(messages).toEqual(faults.messages ?? [])
  expect([...invalid]).toEqual(faults.invalid ?? [])
})

test('tables that are added one after the other stand free of each other and of what is in the room', () => {
  const labels = useLabels()
  const elements = [element('column', 300, 100)]
  const tables: FloorTable[] = []
  for (let count = 0; count < 12; count++) {
    // Each one wants the same place, but has its own id, since freePlace looks for that id among
    // the invalid ones.
    const next = table(`${count}`, 88, 88, round)
    tables.push({ ...next, ...freePlace(labels, room, tables, elements, next) })
  }
  expect(checkFloorLayout(labels, room, tables, elements).messages).toEqual([])
  // 88 is no multiple of freePlace's step of 40: the wanted place itself is tried first, at
  // distance 0.
  expect(tables[0]).toMatchObject({ posX: 88, posY: 88 })
})
