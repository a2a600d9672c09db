import { computed, ref, shallowRef, type Ref } from 'vue'
import type { TableState } from '@/floor/records'
import type { BoardRoom } from './useBoardRooms'

/** Which party's order is open, and the table where they sit now. */
export function useTableOrder(rooms: Readonly<Ref<readonly BoardRoom[]>>) {
  const orderOpen = ref(false)
  const orderSessionId = ref('')
  const tapped = shallowRef<TableState>()

  /** A party that moves takes its order along to the other table. */
  const orderTable = computed(() => {
    const tables = rooms.value.flatMap(({ tables: inRoom }) => inRoom)
    return tables.find(({ sessionId }) => sessionId === orderSessionId.value) ?? tapped.value
  })

  const freeTables = computed(() =>
    rooms.value.flatMap(({ room, tables }) =>
      tables
        .filter(({ status }) => status === 'free')
        .map(({ id, label }) => ({ id, label, roomName: room.name })),
    ),
  )

  function openOrder(table: TableState, sessionId: string) {
    tapped.value = table
    orderSessionId.value = sessionId
    orderOpen.value = true
  }

  return { orderOpen, orderSessionId, orderTable, freeTables, openOrder }
}
