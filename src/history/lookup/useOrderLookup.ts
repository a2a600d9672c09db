import { computed, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onEachSession } from '@/core/session/onEachSession'
import { deviceDay, isDay } from '@/core/time/days'
import type { OrderLookupEntry, OrderLookupRecord } from './records'
import { searchOrders } from './searchOrders'

/** The orders of one day, and the one that is looked at. */
export function useOrderLookup() {
  const labels = useLabels()
  const day = ref(deviceDay())
  const orders = shallowRef<readonly OrderLookupEntry[]>([])
  const loading = ref(false)
  /** An unread day is not an empty one. */
  const loaded = ref(false)
  const error = ref('')
  const search = ref('')
  const found = computed(() => searchOrders(orders.value, search.value))

  let lastLoad = 0
  async function loadDay() {
    if (!isDay(day.value)) return
    const load = ++lastLoad
    loading.value = true
    loaded.value = false
    error.value = ''
    try {
      const query = { day: day.value }
      const reply = await apiCall<{ orders: OrderLookupEntry[] }>('/order-lookup', { query })
      if (load !== lastLoad) return
      orders.value = reply.orders
      loaded.value = true
    } catch (failure) {
      if (load !== lastLoad) return
      orders.value = []
      error.value = errorText(labels, failure)
    } finally {
      if (load === lastLoad) loading.value = false
    }
  }
  watch(day, loadDay)

  const isOpen = ref(false)
  const record = shallowRef<OrderLookupRecord>()

  let lastOpened = 0
  async function open(sessionId: string) {
    const opened = ++lastOpened
    record.value = undefined
    isOpen.value = true
    try {
      const reply = await apiCall<OrderLookupRecord>(`/order-lookup/${sessionId}`)
      if (opened === lastOpened) record.value = reply
    } catch (failure) {
      // Whoever has closed it doesn't want to know.
      if (opened !== lastOpened || !isOpen.value) return
      isOpen.value = false
      error.value = errorText(labels, failure)
    }
  }

  onEachSession(() => {
    isOpen.value = false
    orders.value = []
    return loadDay()
  })

  return { day, found, orders, loading, loaded, loadDay, error, search, isOpen, record, open }
}
