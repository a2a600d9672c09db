import { computed, ref, watch, type Ref } from 'vue'
import { keepUnchanged } from '@/core/keepUnchanged'
import { venueChannels } from '@/core/session/channels'
import { tabOf, takeoutTabs, type TakeoutTab } from '../orderState'
import type { TakeoutOrder } from '../records'

/** The orders by the way in which they leave the counter. */
export function useBoardTabs(orders: Readonly<Ref<readonly TakeoutOrder[]>>) {
  const tab = ref<TakeoutTab>('here')

  const sellsAtCounter = computed(() => {
    const { counterSaleEnabled, selfServiceEnabled } = venueChannels.value
    return counterSaleEnabled || selfServiceEnabled
  })
  const counts = computed(() => {
    const all = { here: 0, togo: 0, pickup: 0, delivery: 0 }
    for (const order of orders.value) all[tabOf(order)]++
    return all
  })
  const tabs = computed(() =>
    takeoutTabs.filter((one) => {
      if (one === 'pickup' || counts.value[one] > 0) return true
      return one === 'delivery' ? venueChannels.value.takeoutDelivery : sellsAtCounter.value
    }),
  )
  /** The same list as before, unless something in this tab has changed. */
  const shown = computed<readonly TakeoutOrder[]>((before) => {
    const now = orders.value.filter((order) => tabOf(order) === tab.value)
    return keepUnchanged(before, now)
  })

  /** Whoever has handed out the last order of a tab goes on where there are others. */
  function leaveEmptyTab() {
    if (counts.value[tab.value] > 0) return
    tab.value = takeoutTabs.find((one) => counts.value[one] > 0) ?? tab.value
  }

  watch(
    sellsAtCounter,
    (sells) => {
      if (sells || !['here', 'togo'].includes(tab.value)) return
      tab.value = 'pickup'
      leaveEmptyTab()
    },
    { immediate: true },
  )

  return { tab, tabs, counts, shown, leaveEmptyTab }
}
