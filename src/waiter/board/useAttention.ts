import { computed, watch, type Ref } from 'vue'
import { useLabels } from '@/core/i18n/labels'
import { useFreshIds } from '@/core/layout/useFreshIds'
import { attentionList } from './attention'
import { readyChime } from './readyChime'
import { acknowledge, confirmPresence, markClean } from './tableCalls'
import type { Act } from './useActs'
import type { BoardRoom } from './useBoardRooms'

/** A table whose guests have left. */
export interface TableToClean {
  label: string
  roomName: string
  sessionId: string
}

/** The tables that want a waiter: first those where guests wait, then those to clean. */
export function useAttention(rooms: Readonly<Ref<readonly BoardRoom[]>>, act: Act) {
  const labels = useLabels()

  const attention = computed(() => attentionList(rooms.value))
  watch(
    () => attention.value.map(({ key }) => key),
    (keys, before) => {
      if (keys.some((key) => !before.includes(key))) readyChime()
    },
  )

  const toClean = computed<TableToClean[]>(() =>
    rooms.value.flatMap(({ room, tables }) =>
      tables.flatMap(({ label, status, sessionId }) =>
        status === 'cleanup' && sessionId ? [{ label, roomName: room.name, sessionId }] : [],
      ),
    ),
  )
  const { note, isFresh: isNewlyLeft } = useFreshIds()
  watch(toClean, (tables) => note(tables.map(({ sessionId }) => sessionId)))

  function acknowledgeTable(sessionId: string) {
    return act(sessionId, () => acknowledge(sessionId))
  }

  function confirmGuests(sessionId: string) {
    return act(sessionId, () => confirmPresence(sessionId), labels.UNVERIF_CONFIRMED)
  }

  function cleanTables(sessionIds: readonly string[]) {
    return act(sessionIds.join(), () => markClean(sessionIds), labels.TABLE_CLEAN)
  }

  return { attention, toClean, isNewlyLeft, acknowledgeTable, confirmGuests, cleanTables }
}
