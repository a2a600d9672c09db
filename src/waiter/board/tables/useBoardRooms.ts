import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import type { BoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { onLive } from '@/core/live/onLive'
import { loadVenueChannels } from '@/core/session/channels'
import { personalChoice } from '@/core/session/personalChoice'
import type { FloorElement, FloorRoom, TableState } from '@/floor/records'
import type { ClosedVenue } from '../useClosedVenue'
import { useHeardOf, type Party } from './useHeardOf'

export interface BoardRoom {
  room: FloorRoom
  /** A table that hasn't changed stays the same record, and a room without changes too. */
  tables: readonly TableState[]
  elements: readonly FloorElement[]
}

const background = { silentBackground: true }

/** The rooms where this waiter works today, with their tables as they stand now. */
export function useBoardRooms({ closed, reopen, quietly }: ClosedVenue, failing: BoardFailure) {
  /** Rooms, walls or the waiter's place may be others than those shown. */
  let isMoved = true
  onLive<{ sessionId?: string } | undefined>(
    ['table.state.changed', 'reconnected'],
    () => (isMoved = true),
    // With a party it is about the guests, and the furniture stands where it did.
    { unless: (change) => !!change?.sessionId },
  )

  const isUnsure = () => isMoved || closed.value
  const knownRooms = personalChoice('waiterRooms')
  const { hear, begin } = useHeardOf()

  const reading = useLiveAnswer(read, {
    failing: {
      ...failing,
      failToLoad(error, question) {
        if (isOutsideHours(error) || !isUnsure()) quietly.failToLoad(error)
        else failing.failToLoad(error, question)
      },
    },
  })
  const rooms = computed(() => reading.answer.value ?? [])

  async function read(): Promise<readonly BoardRoom[]> {
    const { parties, done } = begin()
    const found = await (isUnsure() ? readFloor() : readWhere(parties, rooms.value))
    done()
    return found
  }

  async function readFloor(): Promise<readonly BoardRoom[]> {
    // Mostly the rooms of last time: their tables needn't wait until the server has named them.
    const ids = knownRooms.read()?.split(' ').filter(Boolean) ?? []
    const ahead = new Map(ids.map((id) => [id, loadRoom(id)]))
    for (const one of ahead.values()) one.catch(() => undefined)

    const [workplace] = await Promise.all([
      apiCall<{ rooms: FloorRoom[] }>('/venue/my-workplace', background),
      loadVenueChannels(),
    ])
    const found = await Promise.all(
      workplace.rooms.map(async (room) => ({
        room,
        ...(await (ahead.get(room.id) ?? loadRoom(room.id))),
      })),
    )
    knownRooms.save(found.map(({ room }) => room.id).join(' '))
    isMoved = false
    reopen()
    return found
  }

  return {
    reading,
    rooms,
    /** The next reading is also about this party's table, or about all of them. */
    hear,
    /** Until then nobody knows whether the waiter has any room. */
    loaded: computed(() => !!reading.answer.value),
  }
}

async function loadRoom(id: string): Promise<Omit<BoardRoom, 'room'>> {
  const [tables, elements] = await Promise.all([loadTables(id), loadElements(id)])
  return { tables, elements }
}

/** Reads the rooms where these parties sit, and all of them where one can't be found there. */
async function readWhere(parties: readonly Party[], rooms: readonly BoardRoom[]) {
  const sitsIn = (some: readonly BoardRoom[]) => (party: Party) =>
    !!party && some.some(({ tables }) => tables.some(({ sessionId }) => sessionId === party))
  const reread = (some: readonly BoardRoom[]) =>
    Promise.all(some.map(async (one) => ({ ...one, tables: await loadTables(one.room.id) })))

  const theirs = rooms.filter((one) => parties.some(sitsIn([one])))
  const read = await reread(theirs)
  // They have just come, have left, or moved to another room; or it may be anybody.
  const isAnywhere = !parties.length || !parties.every(sitsIn(read))
  if (isAnywhere) read.push(...(await reread(rooms.filter((one) => !theirs.includes(one)))))
  return rooms.map((one) => read.find(({ room }) => room === one.room) ?? one)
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
