import { onMounted, ref } from 'vue'
import { isOutsideHours } from '@/core/api/errors'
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
  const failing = useBoardFailure()
  const firstLoadRunning = ref(true)
  /** Without a list, nobody may say that there are no orders. */
  const isKnown = ref(false)
  /** Only a good answer unsays this; what somebody did and was refused, stays until it is closed. */
  let couldNotLoad = false

  /** All minutes on the board are counted from here. */
  const now = ref(Date.now())
  repeatEvery(clockTicks, () => {
    now.value = Date.now()
    // Live events alone may keep somebody waiting for a list that was lost once.
    if (couldNotLoad) void load()
  })

  const { orders, isFresh, load } = useTakeoutOrders({
    // What is on the road belongs to its courier.
    lists: ({ status }) => status !== 'delivering',
    loaded() {
      firstLoadRunning.value = false
      isKnown.value = true
      if (couldNotLoad) failing.loaded()
      couldNotLoad = false
      tabs.leaveEmptyTab()
    },
    failed(error) {
      firstLoadRunning.value = false
      if (isOutsideHours(error)) return
      couldNotLoad = true
      failing.failToLoad(error)
    },
  })
  const tabs = useBoardTabs(orders)
  const acts = useTakeoutActs(load, failing)
  const couriers = useCouriersReady()
  onMounted(loadVenueChannels)

  /** Whoever has shown that the order is theirs gets it without a further tap. */
  async function handOverChecked(sessionId: string) {
    await load()
    const order = orders.value.find((one) => one.sessionId === sessionId)
    if (order && canHandOver(order)) await acts.changeStatus(order, 'collected')
  }

  return {
    now,
    orders,
    isFresh,
    load,
    firstLoadRunning,
    isKnown,
    couriers,
    ...failing,
    ...tabs,
    ...acts,
    handOverChecked,
  }
}
