/*
 * Loads the chosen month's transfers together with the list of months, and again when transfers
 * change.
 */
import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { venueDay } from '@/core/time/venueTime'
import type { StockTransfer } from './records'

/** What the venue passed on and was passed in one month. */
export function useTransferMonth() {
  // The day is taken in Warsaw time, so around midnight the month doesn't depend on the device's
  // time zone.
  const month = ref(venueDay(new Date(), 'Europe/Warsaw').slice(0, 7))
  const { answer, lastAnswer, loading, failure, load } = useLiveAnswer(
    async (asked) => {
      // Both requests run at once, and if either fails, the whole load fails.
      const [transfers, months] = await Promise.all([
        apiCall<readonly StockTransfer[]>('/stock-transfers', { query: { month: asked } }),
        apiCall<readonly string[]>('/stock-transfers/months'),
      ])
      return { transfers, months }
    },
    { chosen: month, follows: ['transfers.changed'] },
  )

  return {
    month,
    months: computed(() => lastAnswer.value?.months ?? []),
    transfers: computed(() => answer.value?.transfers),
    loading,
    error: failure,
    load,
  }
}
