import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { LiveEventType } from '@/core/live/events'
import type { WriteOff } from './records'

/** A burst of losses is one reload. */
const settleFor = 400

/**
 * What may be written off, and what has been. Either shows once it is read, so that a loss can be
 * filed even while its history can't be had.
 */
export function useWriteOffs<Targets>(
  kind: 'losses' | 'supply',
  targetsPath: string,
  /** What changes the goods to choose among. */
  follows: readonly LiveEventType[] = [],
) {
  const goods = useLiveAnswer(() => apiCall<Targets>(targetsPath), { follows, debounce: settleFor })
  const losses = useLiveAnswer(
    () => apiCall<readonly WriteOff[]>('/writeoffs', { query: { type: kind } }),
    { follows: ['writeoff.created'], debounce: settleFor },
  )

  return {
    targets: goods.answer,
    history: losses.answer,
    loading: computed(() => goods.loading.value || losses.loading.value),
    error: computed({
      get: () => goods.failure.value || losses.failure.value,
      set: (text) => (goods.failure.value = losses.failure.value = text),
    }),
    load: () => Promise.all([goods.load(), losses.load()]),
    loadHistory: losses.load,
  }
}
