/*
 * Holds the state of the floor plan editor: the rooms, the open one, what stands in it, what is
 * chosen and what is wrong with the layout. Setting the room id drives the rest: a watcher clears
 * the choice, empties both record lists and reads them anew. New tables pass through freePlace
 * before they are stored, and live events refresh the lists. Since reads and writes take time,
 * answers are held against the room or choice that is current when they arrive.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { secondTapOver } from '@/core/motion/secondTaps'
import { useAuthStore } from '@/core/session/auth'
import { floorElementKinds } from '../elementKinds'
import type { ElementKind, FloorElement, FloorRoom, FloorTable } from '../records'
import { wallThickness } from '../roomMapScale'
import { checkFloorLayout } from './checkFloorLayout'
import { freePlace } from './freePlace'
import { isWallKind } from './moving'
import { duplicateTableLabel, nextFreeTableLabel } from './tableNames'
import { usePlanRecords } from './usePlanRecords'

/** What the settings beside the plan are about. */
export interface PlanSelection {
  kind: 'table' | 'element'
  id: string
}

/** The venue's rooms with what stands in the one that is open. Only the owner changes anything. */
export function useFloorPlan() {
  const labels = useLabels()
  const auth = useAuthStore()
  const isOwner = computed(() => auth.venueRole === 'owner')

  function notify(text: string, color: 'success' | 'error') {
    showNotice({ text, color, timeout: 3500, kind: 'floor-plan' })
  }
  const complain = (error: unknown) => notify(errorText(labels, error), 'error')

  const rooms = shallowRef<readonly FloorRoom[]>([])
  /** Rooms that couldn't be read aren't missing. */
  const areRoomsKnown = ref(false)
  const roomId = ref<string>()
  const room = computed(() => rooms.value.find(({ id }) => id === roomId.value))
  const tables = usePlanRecords<FloorTable>('/tables', roomId, complain, withSeating)
  const elements = usePlanRecords<FloorElement>('/floor/elements', roomId, complain)
  const loading = ref(false)
  /** Why the rooms, or what stands in one, couldn't be read: nobody draws over an empty plan. */
  const failure = ref('')
  const busy = ref(false)

  const selection = shallowRef<PlanSelection>()
  // Looked up by id each time, so it shows the latest record and turns undefined once the record
  // is gone, which `follow` relies on.
  const table = computed(() =>
    selection.value?.kind === 'table' ? tables.find(selection.value.id) : undefined,
  )
  const element = computed(() =>
    selection.value?.kind === 'element' ? elements.find(selection.value.id) : undefined,
  )

  // Worked out again whenever the room, its tables or its elements change. Without an open room a
  // size of 0 by 0 takes its place.
  const layout = computed(() =>
    checkFloorLayout(
      labels,
      room.value ?? { width: 0, height: 0 },
      tables.records.value,
      elements.records.value,
    ),
  )

  function select(kind: PlanSelection['kind'], id: string) {
    const now = selection.value
    // Choosing the same thing again keeps the same object, so nothing that watches the selection
    // runs, and `remove` can compare by identity.
    if (now?.kind !== kind || now.id !== id) selection.value = { kind, id }
  }

  /** Opens the room that an address names, or the first one. */
  async function loadRooms(wanted: unknown) {
    failure.value = ''
    try {
      rooms.value = await apiCall<FloorRoom[]>('/floor/rooms')
      areRoomsKnown.value = true
    } catch (error) {
      failure.value = errorText(labels, error)
    }
    // After a failed read `rooms` still holds the earlier list, so the search may find a room
    // there. An unknown id leads to the first room, an empty list to none.
    const found = rooms.value.find(({ id }) => id === wanted) ?? rooms.value[0]
    roomId.value = found?.id
  }

  watch(roomId, async (id) => {
    selection.value = undefined
    tables.fill()
    elements.fill()
    // Comes before `failure` is cleared: closing a room that couldn't be read runs this watcher
    // again, and its message has to stay.
    if (!id) return
    failure.value = ''
    loading.value = true
    // Both lists or neither: if one read fails, the catch leaves `found` undefined.
    const found = await Promise.all([tables.load(), elements.load()]).catch((error: unknown) => {
      if (id === roomId.value) failure.value = errorText(labels, error)
    })
    // Another room was opened meanwhile. Its own run fills the lists and ends `loading`, so this
    // one must touch neither.
    if (id !== roomId.value) return
    loading.value = false
    // A room that couldn't be read is closed, so that choosing it again reads it again.
    if (!found) roomId.value = undefined
    tables.fill(found?.[0])
    elements.fill(found?.[1])
  })

  /** What is about to be deleted here. */
  let leaving: string | undefined

  /** Another owner may be at the same plan. */
  async function follow() {
    // The room is being read anyway, and its lists are still empty, so a choice could look lost.
    if (loading.value) return
    await Promise.all([tables.follow(), elements.follow()])
    const chosen = selection.value
    // Reports a loss only if something was chosen, is no longer in the lists and isn't being
    // deleted here.
    if (!chosen || table.value || element.value || chosen.id === leaving) return
    selection.value = undefined
    notify(chosen.kind === 'table' ? labels.TABLE_NOT_FOUND : labels.NOT_FOUND, 'error')
  }
  onLive('table.state.changed', follow, { debounce: 500 })
  onLive('reconnected', follow)

  /** One press makes one table or element, which is chosen once it stands in the room. */
  async function create(kind: PlanSelection['kind'], fields: object) {
    // Kept from before the wait, so the record belongs to the room in which the button was
    // pressed.
    const inRoom = roomId.value
    if (!inRoom || busy.value) return
    busy.value = true
    const records = kind === 'table' ? tables : elements
    const made = await records.create({ roomId: inRoom, ...fields })
    if (made) select(kind, made.id)
    // `busy` lasts until this is over too, so a quick second tap doesn't make another one.
    await secondTapOver()
    busy.value = false
  }

  type NewTable = Omit<FloorTable, 'id' | 'roomId' | 'epaperDisabled'>

  // The position that comes in is only a wish. freePlace needs a whole table to test, so the
  // fields that a new one lacks are filled in for it, but they aren't sent from here.
  function createTable(table: NewTable) {
    if (!room.value) return
    const all = tables.records.value
    const asTable = { id: '', roomId: room.value.id, epaperDisabled: false, ...table }
    const place = freePlace(labels, room.value, all, elements.records.value, asTable)
    return create('table', { ...table, ...place })
  }

  // The first table wants 64, 64. With nine in the room the shift is 240, which wraps to 40 across
  // and 120 down, so the wishes stay near the corner.
  function addTable() {
    const all = tables.records.value
    // Each one lands a little beside the one before.
    const shift = (all.length + 1) * 24
    return createTable({
      label: nextFreeTableLabel(all, labels.TABLE_DEFAULT_LABEL),
      shape: 'round',
      seatingTypes: ['chairs'],
      maxCapacity: 2,
      movable: true,
      width: 80,
      height: 80,
      rotation: 0,
      posX: 40 + (shift % 240),
      posY: 40 + (shift % 160),
    })
  }

  function duplicateTable({ label, posX, posY, ...source }: FloorTable) {
    if (!room.value) return
    // Only these are taken over; the copy gets its own id, and its name and place are worked out
    // anew.
    const { shape, seatingTypes, maxCapacity, movable, width, height, rotation } = source
    // Moves the copy by 24 but keeps it in the room: 80 wide at 900 in a room of 1000 gives 920,
    // not 924. If it is longer than the room, it starts at 0.
    const beside = (start: number, length: number, end: number) =>
      Math.round(Math.min(Math.max(0, start + 24), Math.max(0, end - length)))
    return createTable({
      label: duplicateTableLabel(tables.records.value, label, labels.TABLE_DEFAULT_LABEL),
      shape,
      seatingTypes,
      maxCapacity,
      movable,
      width,
      height,
      rotation,
      posX: beside(posX, width, room.value.width),
      posY: beside(posY, height, room.value.height),
    })
  }

  function addElement(type: ElementKind) {
    if (!room.value) return
    const { width, height } = floorElementKinds[type]
    // Doors and windows start in the upper wall, halfway along it. Their middle lies half a wall's
    // thickness above the room, apart from rounding, which is why posY is negative.
    const place = isWallKind(type)
      ? {
          posX: Math.round(room.value.width / 2 - width / 2),
          posY: -Math.round(wallThickness / 2 + height / 2),
        }
      : { posX: 40, posY: 40 }
    return create('element', { type, label: '', ...place, width, height })
  }

  async function remove(chosen: PlanSelection) {
    // Set before the wait, so that a live event during the deletion doesn't announce the record as
    // lost.
    leaving = chosen.id
    await (chosen.kind === 'table' ? tables : elements).remove(chosen.id)
    // Something else may have been chosen during the wait, and that choice stays.
    if (selection.value === chosen) selection.value = undefined
  }

  // Refs are unwrapped here, so users read `plan.element` without `.value`. Values taken out by
  // destructuring no longer follow changes; the functions can be taken out freely.
  return reactive({
    isOwner,
    notify,
    complain,
    rooms,
    areRoomsKnown,
    roomId,
    room,
    tables,
    elements,
    loading,
    failure,
    busy,
    selection,
    select,
    table,
    element,
    layout,
    loadRooms,
    addTable,
    duplicateTable,
    addElement,
    remove,
  })
}

/**
 * A table that comes without seating types gets an empty list, as FloorTable promises one.
 */
function withSeating(table: Omit<FloorTable, 'seatingTypes'> & Partial<FloorTable>): FloorTable {
  return { ...table, seatingTypes: table.seatingTypes ?? [] }
}

export type FloorPlanEditor = ReturnType<typeof useFloorPlan>
