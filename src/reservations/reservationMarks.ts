/*
 * Keeps short-lived marks for bookings and tables that were just booked, cancelled or moved, and
 * the ids of today's new bookings. `note` writes a mark under the booking's id and under each
 * table's key, then starts one timer. Readers compare a mark's time with the shared `now`, so what
 * they show goes out as the timer moves it on. The state belongs to the module, so callers of the
 * composable share it, and a session reset empties it.
 */
import { computed, ref, shallowRef } from 'vue'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'
import {
  isReservationToday,
  venueBusinessDay,
  type ReservationStart,
} from '@/core/time/businessDay'

export type ReservationMarkKind = 'new' | 'cancelled' | 'moved'

/** What a reservation event says of its booking. */
export interface ReservationEvent extends ReservationStart {
  reservationId?: string
  /** Several joined tables stand as "4 + 5". */
  tableLabel?: string
  roomName?: string
}

interface ReservationMark {
  kind: ReservationMarkKind
  at: number
}

const shownFor = 120_000
const sweepEvery = 10_000

const byReservation = shallowRef(new Map<string, ReservationMark>())
const byTable = shallowRef(new Map<string, ReservationMark>())
/**
 * The sweep leaves this set alone: an id stays until its booking is cancelled or the session is
 * reset.
 */
const newToday = shallowRef(new Set<string>())
const newSinceEntry = computed(() => newToday.value.size)
const now = ref(0)
let sweeper: ReturnType<typeof setInterval> | undefined

onSessionReset(resetReservationMarks)

/** Forgets what happened to the bookings of another venue, or before another person came. */
function resetReservationMarks() {
  byReservation.value = new Map()
  byTable.value = new Map()
  newToday.value = new Set()
  clearInterval(sweeper)
  sweeper = undefined
}

/** For two minutes, bookings and tables that just changed stand out on every screen. */
export function useReservationMarks() {
  return {
    note,
    businessDay: venueBusinessDay,
    isToday: isReservationToday,
    ofReservation: (id: string) => liveKind(byReservation.value.get(id)),
    ofTable: (roomName: string | undefined, tableLabel: string) =>
      liveKind(byTable.value.get(tableKey(roomName, tableLabel))),
    newSinceEntry,
    now,
  }
}

function note(kind: ReservationMarkKind, event: ReservationEvent) {
  const { reservationId, tableLabel, roomName } = event
  const mark = { kind, at: Date.now() }
  if (reservationId) {
    byReservation.value = new Map(byReservation.value).set(reservationId, mark)
    void countToday(kind, reservationId, event)
  }
  const tables = tableLabel ? tableLabel.split(' + ') : []
  // A new Map is assigned because a shallowRef doesn't react to `set` on the old one.
  byTable.value = new Map([
    ...byTable.value,
    ...tables.map((label) => [tableKey(roomName, label), mark] as const),
  ])
  now.value = mark.at
  sweeper ??= setInterval(sweep, sweepEvery)
}

async function countToday(kind: ReservationMarkKind, id: string, event: ReservationEvent) {
  const others = () => [...newToday.value].filter((other) => other !== id)
  if (kind === 'cancelled') newToday.value = new Set(others())
  if (kind !== 'new') return
  // Taken before the wait: if the session changes while the day is looked up, the id must not land
  // in the next person's count.
  const current = sameSession()
  if ((await isReservationToday(event)) && current()) newToday.value = new Set([...others(), id])
}

function tableKey(roomName: string | undefined, tableLabel: string): string {
  // "4 + 5" in room "Sala" ends up as "sala|4" and "sala|5", so equal labels in two rooms stay
  // apart.
  return `${(roomName ?? '').trim()}|${tableLabel.trim()}`.toLowerCase()
}

function liveKind(mark: ReservationMark | undefined): ReservationMarkKind | undefined {
  return mark && now.value - mark.at < shownFor ? mark.kind : undefined
}

function sweep() {
  now.value = Date.now()
  const live = (marks: Map<string, ReservationMark>) =>
    new Map([...marks].filter(([, mark]) => liveKind(mark)))
  byReservation.value = live(byReservation.value)
  byTable.value = live(byTable.value)
  // With nothing left to age the timer stops, and the next `note` starts it again.
  if (byReservation.value.size || byTable.value.size) return
  clearInterval(sweeper)
  sweeper = undefined
}
