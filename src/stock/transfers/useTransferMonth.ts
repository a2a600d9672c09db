import { computed, ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { onEachSession } from '@/core/session/onEachSession'
import { venueDay } from '@/core/time/venueTime'
import type { StockTransfer } from './records'

/** What the venue passed on and was passed in one month. */
export function useTransferMonth() {
  const labels = useLabels()
  const month = ref(venueDay(new Date(), 'Europe/Warsaw').slice(0, 7))
  const months = shallowRef<readonly string[]>([])
  const loading = ref(false)
  const error = ref('')
  const read = shallowRef<{ month: string; transfers: readonly StockTransfer[] }>()
  const beginLoad = dropLateAnswers()

  async function load() {
    const asked = month.value
    const isNewest = beginLoad()
    loading.value = true
    error.value = ''
    try {
      const [transfers, known] = await Promise.all([
        apiCall<StockTransfer[]>('/stock-transfers', { query: { month: asked } }),
        apiCall<string[]>('/stock-transfers/months'),
      ])
      if (!isNewest()) return
      read.value = { month: asked, transfers }
      months.value = known
    } catch (failure) {
      if (isNewest()) error.value = errorText(labels, failure)
    }
    if (asked === month.value) loading.value = false
  }
  onEachSession(load)
  watch(month, load)
  onLive(['transfers.changed', 'reconnected'], load)

  /** Nothing until the chosen month is read: another one's goods must not stand under its name. */
  const transfers = computed(() =>
    read.value?.month === month.value ? read.value.transfers : undefined,
  )

  return { month, months, transfers, loading, error, load }
}
