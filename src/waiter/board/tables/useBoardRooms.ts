import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { loadVenueChannels } from '@/core/session/channels'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { FloorElement, FloorRoom, TableState } from '@/floor/records'
import type { ClosedVenue } from '../useClosedVenue'

export interface BoardRoom {
  room: FloorRoom
  /** A table that hasn't changed stays the same record, and a room without changes too. */
  tables: readonly TableState[]
  elements: readonly FloorElement[]
}

const background = { silentBackground: true }

/** The rooms where this waiter works today, with their tables as they stand now. */
export function useBoardRooms(
  { closed, close, reopen, inBackground }: ClosedVenue,
  { failToLoad, loaded: heal }: BoardFailure,
) {
  const rooms = shallowRef<readonly BoardRoom[]>([])
  /** Until then nobody knows whether the waiter has any room. */
  const loaded = ref(false)
  const beginLoad = dropLateAnswers()

  async function loadRooms() {
    const isNewest = beginLoad()
    try {
      const [workplace] = await Promise.all([
        apiCall<{ rooms: FloorRoom[] }>('/venue/my-workplace', background),
        loadVenueChannels(),
      ])
      const found = await Promise.all(workplace.rooms.map(loadRoom))
      if (!isNewest()) return
      rooms.value = found.map(keepRoom)
      loaded.value = true
      heal()
      reopen()
    } catch (error) {
      if (isOutsideHours(error)) void close()
      else failToLoad(error)
    }
  }

  async function reloadTables() {
    if (closed.value || !loaded.value) return loadRooms()
    await inBackground(async () => {
      const isNewest = beginLoad()
      const ids = rooms.value.map(({ room }) => room.id)
      const states = await Promise.all(ids.map(loadTables))
      if (!isNewest()) return
      heal()
      rooms.value = rooms.value.map((one) =>
        keepRoom({ ...one, tables: states[ids.indexOf(one.room.id)] ?? one.tables }),
      )
    })
  }

  function keepRoom(next: BoardRoom): BoardRoom {
    const before = rooms.value.find(({ room }) => room.id === next.room.id)
    const tables = keepUnchanged(before?.tables, next.tables)
    const elements = keepUnchanged(before?.elements, next.elements)
    const [room = next.room] = keepUnchanged(before && [before.room], [next.room])
    const same =
      before && room === before.room && tables === before.tables && elements === before.elements
    return same ? before : { room, tables, elements }
  }

  return { rooms, loaded, loadRooms, reloadTables }
}

async function loadRoom(room: FloorRoom): Promise<BoardRoom> {
  const [tables, elements] = await Promise.all([loadTables(room.id), loadElements(room.id)])
  return { room, tables, elements }
}

function loadTables(roomId: string) {
  const query = { roomId }
  return apiCall<TableState[]>('/sessions/floor', { query, recurring: true, ...background })
}

/** A room can be served without its doors and columns. */
async function loadElements(roomId: string): Promise<FloorElement[]> {
  try {
    const query = { roomId }
    const elements = await apiCall<FloorElement[]>('/floor/elements', { query, ...background })
    return elements.filter(({ type }) => type !== 'camera')
  } catch {
    return []
  }
}
