import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { useActs } from '@/components/useActs'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import type { TableState } from '@/floor/records'
import { hasGuests } from './attention'
import { acknowledge, openSession } from './tables/tableCalls'
import { useAttention } from './useAttention'
import { useBoardRooms } from './tables/useBoardRooms'
import { tableEvents } from './tables/useHeardOf'
import { useBuffetWork } from './buffet/useBuffetWork'
import { useClosedVenue } from './useClosedVenue'
import { useGuestRequests } from './useGuestRequests'
import { useLostDishes } from './useLostDishes'
import { useReadyDishes } from './useReadyDishes'
import { useTableOrder } from './tables/useTableOrder'

const lookAgainEvery = 30_000
/** What has come until then (ms) is shown without what is still missing. */
const waitForAll = 1500
/** One step of the service brings several events at once. */
const settleFor = 100

/** The evening as one waiter sees it, current while the board is open, and what they do about it. */
export function useWaiterBoard() {
  const failing = useBoardFailure()
  const { busy, act } = useActs(refresh, failing)
  const venue = useClosedVenue(failing)
  const { reading: tables, hear, ...floor } = useBoardRooms(venue, failing)
  const { reading: dishes, ...ready } = useReadyDishes(venue, act)
  const { reading: requests, ...wishes } = useGuestRequests(venue)
  const { reading: buffet, ...carrying } = useBuffetWork(venue, act)
  const { openOrder, ...order } = useTableOrder(floor.rooms)
  const { lost, noteSeen } = useLostDishes(
    floor.rooms,
    (party) => order.orderOpen.value && order.orderSessionId.value === party,
  )
  const attention = useAttention(floor.rooms, lost, act)

  /** All minutes on the board are counted from here. */
  const now = ref(Date.now())

  /** After what was done here, and from time to time: anything may be another. */
  function refresh() {
    hear()
    return Promise.all([tables.load(), dishes.load(), buffet.load()])
  }

  const bookingOpen = ref(false)
  const tapped = shallowRef<TableState>()
  /** As it stands now: a colleague may seat the guests there, or they call and cancel. */
  const bookedTable = computed(() => tapped.value && (tableNow(tapped.value.id) ?? tapped.value))

  function tableNow(tableId: string) {
    const tables = floor.rooms.value.flatMap((one) => one.tables)
    return tables.find(({ id }) => id === tableId)
  }

  /** Does what the table most likely wants: one tap for each step of its evening. */
  async function tapTable(table: TableState) {
    const { id, status, sessionId } = table
    if (status === 'cleanup' && sessionId) {
      await attention.cleanTables([sessionId])
    } else if (hasGuests(table) && sessionId) {
      openOrder(table, sessionId)
      if (['call', 'payment', 'pay_failed'].includes(status)) await answerCall(sessionId)
    } else if (status === 'free') {
      await act(id, async () => {
        const party = () => tableNow(id)?.sessionId
        const session = await changeOrLook(openSession(id), refresh, () => !!party())
        const opened = session?.id ?? party()
        if (opened) openOrder({ ...table, status: 'seated', sessionId: opened }, opened)
      })
    } else {
      now.value = Date.now()
      tapped.value = table
      bookingOpen.value = true
    }
  }

  async function answerCall(sessionId: string) {
    // The waiter is there already; when this fails, the call merely stays on the board.
    await acknowledge(sessionId, { silentBackground: true }).catch(() => undefined)
    hear(sessionId)
    await tables.load()
  }

  /** One card after the other would push away what a finger is on its way to. */
  const isFilled = ref(false)
  const fill = () => (isFilled.value = true)
  const patience = setTimeout(fill, waitForAll)
  onScopeDispose(() => clearTimeout(patience))
  watch(() => [tables, dishes, requests, buffet].every(({ loading }) => !loading.value), fill)
  /**
   * Lists that couldn't be read yet. Missing, they would look as if nothing were to be done. A venue
   * without a buffet may be refused that one.
   */
  const unread = computed(() => {
    if (!isFilled.value || venue.closed.value) return []
    const lists = [
      { name: 'WAITER_TABLES', reading: tables },
      { name: 'REQ_TITLE', reading: requests },
      { name: 'KDS_READY', reading: dishes },
    ] as const
    return lists
      .filter(({ reading }) => reading.unread.value)
      .map(({ name, reading }) => ({ name, load: reading.load, loading: reading.loading.value }))
  })

  // What the buffet wants is told by its own events.
  onLive(tableEvents, () => Promise.all([tables.load(), dishes.load()]), { debounce: settleFor })
  onLive('presence.changed', () => venue.closed.value && refresh())
  repeatEvery(lookAgainEvery, () => {
    now.value = Date.now()
    void refresh()
  })

  return reactive({
    now,
    busy,
    failure: failing.failure,
    isFilled,
    unread,
    refresh,
    closed: venue.closed,
    carriedOpen: venue.carriedOpen,
    ...floor,
    ...ready,
    ...wishes,
    ...carrying,
    ...order,
    ...attention,
    noteSeen,
    tapTable,
    bookingOpen,
    bookedTable,
  })
}
