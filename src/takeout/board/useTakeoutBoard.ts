import { computed, onMounted, reactive, ref, watch } from 'vue'
import { isOutsideHours } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { repeatEvery } from '@/core/repeatEvery'
import { loadVenueChannels } from '@/core/session/channels'
import { canHandOver } from '../orderState'
import { useTakeoutActs } from '../useTakeoutActs'
import { useTakeoutOrders } from '../useTakeoutOrders'
import { useBoardTabs } from './useBoardTabs'
import { useCouriersReady } from './useCouriersReady'

const clockTicks = 30_000

/** The open takeout orders as the counter sees them, and what is done about them there. */
export function useTakeoutBoard() {
  // The frame says that the venue is closed. What was refused stays until somebody closes it.
  const failing = useBoardFailure(
    (labels, error) => (isOutsideHours(error) ? '' : errorText(labels, error)),
    Infinity,
  )
  const { failure } = failing

  const { orders, isKnown, loading, isFresh, load } = useTakeoutOrders({
    // What is on the road belongs to its courier.
    lists: ({ status }) => status !== 'delivering',
    failing,
  })

  /** All minutes on the board are counted from here. */
  const now = ref(Date.now())
  repeatEvery(clockTicks, () => {
    now.value = Date.now()
    // Live events alone may keep somebody waiting for a list that was lost once.
    if (failure.value || !isKnown.value) void load()
  })

  const tabs = useBoardTabs(orders)
  watch(orders, tabs.leaveEmptyTab)
  const acts = useTakeoutActs(orders, load, failing)
  const couriers = useCouriersReady()
  onMounted(loadVenueChannels)

  /** Whoever has shown that the order is theirs gets it without a further tap. */
  async function handOverChecked(sessionId: string) {
    await load()
    const order = orders.value.find((one) => one.sessionId === sessionId)
    if (order && canHandOver(order)) await acts.changeStatus(order, 'collected')
  }

  return reactive({
    now,
    orders,
    isFresh,
    load,
    firstLoadRunning: computed(() => loading.value && !isKnown.value),
    isKnown,
    couriers,
    failure,
    ...tabs,
    ...acts,
    handOverChecked,
  })
}
