/*
 * Loads the orders of the chosen day, narrows them by the search text, and fetches the full record
 * of one order when it is opened. List and record share one `failure` text, so opening an order
 * clears what a failed list load had left there.
 */
import { computed, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useDeviceDay } from '@/core/time/useDeviceDay'
import type { OrderLookupEntry, OrderLookupRecord } from './records'
import { searchOrders } from './searchOrders'

/** The orders of one day, and the one that is looked at. */
export function useOrderLookup() {
  const today = useDeviceDay()
  const day = ref(today.value)
  const { answer, loading, load, failure, failing } = useLiveAnswer(
    (asked) => apiCall<{ orders: OrderLookupEntry[] }>('/order-lookup', { query: { day: asked } }),
    {
      chosen: day,
      follows: ['order.changed', 'session.changed', 'takeout.changed'],
      debounce: 1000,
      // True for a day before today; today itself counts as unsettled.
      settled: () => day.value < today.value,
    },
  )
  const orders = computed(() => answer.value?.orders)
  const search = ref('')
  const found = computed(() => searchOrders(orders.value ?? [], search.value))

  const isOpen = ref(false)
  const record = shallowRef<OrderLookupRecord>()

  let lastOpened = 0
  async function open(sessionId: string) {
    // With calls 1 and 2 under way, reply 1 finds `lastOpened` at 2 and is dropped.
    const opened = ++lastOpened
    failure.value = ''
    record.value = undefined
    isOpen.value = true
    try {
      const reply = await apiCall<OrderLookupRecord>(`/order-lookup/${sessionId}`)
      if (opened === lastOpened) record.value = reply
    } catch (error) {
      // Nobody waits any more for an order that was closed or changed for another.
      if (opened !== lastOpened || !isOpen.value) return
      // Shut again, or it would stay open without a record.
      isOpen.value = false
      failing.refuse(error)
    }
  }

  return { today, day, orders, loading, load, failure, search, found, isOpen, record, open }
}
