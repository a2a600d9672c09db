/*
 * Loads the low-stock reply on request and keeps the newest one; a failure is reported through the
 * stock cards' own failing, and the last reply stays.
 */
import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import type { LowStockReply } from '../records'
import type { StockCards } from './useStockCards'

/** What has fallen to its minimum, asked for whenever somebody looks. */
export function useLowStock({ failing }: StockCards) {
  const low = shallowRef<LowStockReply | null>(null)
  const loading = ref(false)
  const beginLoad = dropLateAnswers()

  async function load() {
    // Taken before the request, so that a slower earlier answer can't replace a later one.
    const isNewest = beginLoad()
    loading.value = true
    try {
      const reply = await apiCall<LowStockReply>('/products/low-stock')
      if (isNewest()) low.value = reply
    } catch (error) {
      failing.failToLoad(error)
    } finally {
      loading.value = false
    }
  }

  return { low, loading, load }
}
