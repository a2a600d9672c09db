import { computed, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { isNoAnswer, isOutsideHours } from '@/core/api/errors'
import { syncQueueRejected } from '@/core/api/syncQueue'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { keepUnchanged } from '@/core/keepUnchanged'
import { onWindowEvent } from '@/core/onWindowEvent'
import {
  noNotes,
  notesOf,
  productionOf,
  ticketsOf,
  type ProductionRows,
  type SnapshotReply,
} from '../readSnapshot'
import type { StationKind, StationTicket } from '../records'
import { useFinishedTickets } from './useFinishedTickets'

export interface StationPlace {
  kind: StationKind
  /** One station of the kind; all of them without it. */
  stationId?: string
}

const askEvery = 30_000
/** Without a list that holds, nobody knows what to cook. */
const askAgainEvery = 5000
const settleFor = 250

/** The tickets that wait at a station, current while the screen is open. */
export function useStationTickets(
  place: StationPlace,
  /** Hears that tickets have come since the last look. */
  announce: () => void,
  /** Hears of those that left without anybody here having finished them. */
  noteGone: (gone: readonly StationTicket[]) => void,
) {
  const { failure, refuse, failToLoad, loaded, comeAbout, noteSeen } = useBoardFailure()
  /** As the server sent them; a ticket that hasn't changed stays the same record. */
  const listed = shallowRef<readonly StationTicket[]>([])
  /** None while the venue is closed. */
  const production = shallowRef<ProductionRows | null>(null)
  const notes = shallowRef(noNotes)
  const { finished, beginReading, drop, dropWhile } = useFinishedTickets()
  const tickets = computed(() =>
    finished.size ? listed.value.filter(({ id }) => !finished.has(id)) : listed.value,
  )
  const outsideHours = ref(false)
  const firstLoadRunning = ref(true)
  /** The list was read, and nothing speaks against it since. */
  const isCurrent = ref(false)
  /** It was read once: until then, nobody knows whether anything waits. */
  const isKnown = ref(false)
  let asking = 0
  let known = new Set<string>()
  /** Somebody here is having them cancelled. */
  const leaving = new Set<string>()

  async function loadStationQueue() {
    asking++
    const reading = await beginReading()
    try {
      const query = { ...place, v: 2 }
      const reply = await apiCall<SnapshotReply>('/station/queue', { query, recurring: true })
      if (reading.outdated()) return
      const before = tickets.value
      reading.accept()
      show(reply)
      const left = new Set(listed.value.map(({ id }) => id))
      const gone = before.filter(({ id }) => !left.has(id) && !leaving.has(id))
      if (gone.length) noteGone(gone)
    } catch (error) {
      if (!reading.outdated()) showFailure(error)
    } finally {
      firstLoadRunning.value = false
      asking--
    }
  }

  /** For somebody who waits for it. */
  async function retry() {
    firstLoadRunning.value = true
    await loadStationQueue()
  }

  function show(reply: SnapshotReply) {
    listed.value = keepUnchanged(listed.value, ticketsOf(reply))
    production.value = productionOf(reply) ?? production.value
    notes.value = notesOf(reply)
    loaded()
    outsideHours.value = false
    isCurrent.value = true
    isKnown.value = true
    const hasNew = tickets.value.some(({ id }) => !known.has(id))
    known = new Set(tickets.value.map(({ id }) => id))
    if (hasNew && !firstLoadRunning.value) announce()
  }

  function showFailure(error: unknown) {
    isCurrent.value = false
    outsideHours.value = isOutsideHours(error)
    if (!outsideHours.value) return failToLoad(error)
    failure.value = ''
    listed.value = []
    production.value = null
    notes.value = { ...notes.value, dayClosed: false, carriedOpen: [] }
  }

  /** Changes a ticket here until the next list says the same. */
  function change(id: string, changes: Partial<StationTicket>) {
    listed.value = listed.value.map((one) => (one.id === id ? { ...one, ...changes } : one))
  }

  /** A ticket whose cancelling is asked for here: the list may know of it before the answer comes. */
  async function whileLeaving<Reply>(id: string, work: () => Promise<Reply>): Promise<Reply> {
    leaving.add(id)
    try {
      return await work()
    } finally {
      leaving.delete(id)
    }
  }

  /** By the time it is refused, the cook's hands are at another dish: it says which one it was. */
  function refuseWork(error: unknown, about: string) {
    refuse(error, about)
    // What the server turns down has often changed there.
    if (!isNoAnswer(error)) void loadStationQueue()
  }

  void loadStationQueue()
  onLive(
    [
      'order.changed',
      'prep.changed',
      'buffet.changed',
      'buffet.plan',
      'buffet.plan.changed',
      'buffet.refill',
      'buffet.shortfall',
    ],
    loadStationQueue,
    { debounce: settleFor },
  )
  onLive(['reconnected', 'chat.changed'], loadStationQueue)
  // What the server turned down is still to be made.
  watch(syncQueueRejected, loadStationQueue)
  repeatEvery(askEvery, loadStationQueue)
  repeatEvery(askAgainEvery, () => {
    if (!isCurrent.value && !outsideHours.value && !asking) void loadStationQueue()
  })
  // On a quiet evening no answer comes for long, and a refusal would lie on the lowest tickets until
  // then. Whoever goes on tapping has seen it.
  onWindowEvent('click', noteSeen)

  return {
    tickets,
    production,
    finished,
    notes,
    failure,
    refuseWork,
    comeAbout,
    outsideHours,
    firstLoadRunning,
    isCurrent,
    isKnown,
    loadStationQueue,
    retry,
    change,
    drop,
    dropWhile,
    whileLeaving,
  }
}
