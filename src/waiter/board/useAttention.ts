/*
 * Derives two lists from the board's rooms, what guests wait for and which tables are to be
 * cleaned, and offers one action for each way of dealing with them. Both lists hand their former
 * value to keepUnchanged when they are computed anew. Each action gives act a key, the call and a
 * check that reads the lists again, so whether the matter is over is judged by the board as it
 * stands then.
 */
import { computed, watch, type Ref } from 'vue'
import type { Act } from '@/components/useActs'
import { useLabels } from '@/core/i18n/labels'
import { useFreshIds } from '@/core/motion/useFreshIds'
import { playScreenTone } from '@/device/signals/player'
import { keepUnchanged } from '@/core/keepUnchanged'
import type { OrderLine } from '../records'
import { attentionList, type AttentionEntry, type AttentionKind } from './attention'
import { acknowledge, confirmPresence, markClean } from './tables/tableCalls'
import type { BoardRoom } from './tables/useBoardRooms'

/** A table whose guests have left. */
export interface TableToClean {
  /** Of the session that ended there. */
  id: string
  label: string
  roomName: string
}

/**
 * A table in cleanup without a session id is left out, since cleaning is asked for by session.
 */
function tablesToClean(rooms: readonly BoardRoom[]): TableToClean[] {
  return rooms.flatMap(({ room, tables }) =>
    tables.flatMap(({ label, status, sessionId }) =>
      status === 'cleanup' && sessionId ? [{ id: sessionId, label, roomName: room.name }] : [],
    ),
  )
}

/** The tables that want a waiter: first those where guests wait, then those to clean. */
export function useAttention(
  rooms: Readonly<Ref<readonly BoardRoom[]>>,
  lostDishes: Readonly<Ref<ReadonlyMap<string, readonly OrderLine[]>>>,
  act: Act,
) {
  const labels = useLabels()

  const attention = computed((before?: readonly AttentionEntry[]) =>
    keepUnchanged(before, attentionList(rooms.value, lostDishes.value)),
  )
  watch(
    () => attention.value.map(({ id }) => id),
    (ids, before) => {
      // Going from a, b to b, c rings once for c; going from a, b to b is silent. The watcher
      // isn't immediate, so what is listed at setup doesn't ring.
      if (ids.some((id) => !before.includes(id))) playScreenTone('readyChime')
    },
  )

  const toClean = computed((before?: readonly TableToClean[]) =>
    keepUnchanged(before, tablesToClean(rooms.value)),
  )
  const { note, isFresh: isNewlyLeft } = useFreshIds()
  watch(toClean, (tables) => note(tables.map(({ id }) => id)))

  /** Nobody waits there for one of these reasons any more. */
  const isOver = (sessionId: string, ...kinds: AttentionKind[]) =>
    !attention.value.some(
      ({ table, kind }) => table.sessionId === sessionId && kinds.includes(kind),
    )

  function acknowledgeTable(sessionId: string) {
    return act(
      sessionId,
      () => acknowledge(sessionId),
      undefined,
      () => isOver(sessionId, 'call', 'payment', 'pay_failed', 'paper_receipt'),
    )
  }

  function confirmGuests(sessionId: string) {
    return act(
      sessionId,
      () => confirmPresence(sessionId),
      labels.UNVERIF_CONFIRMED,
      () => isOver(sessionId, 'pending'),
    )
  }

  function cleanTables(sessionIds: readonly string[]) {
    // Several tables make one act, keyed by their joined ids, and it is over only when none of
    // them is left to clean.
    return act(
      sessionIds.join(),
      () => markClean(sessionIds),
      labels.TABLE_CLEAN,
      () => !toClean.value.some(({ id }) => sessionIds.includes(id)),
    )
  }

  return { attention, toClean, isNewlyLeft, acknowledgeTable, confirmGuests, cleanTables }
}
