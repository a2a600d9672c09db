import { computed, ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { CourierOverviewState } from '../records'

const refreshEvery = 20_000
const clockTicks = 30_000
const settleFor = 400

/** All couriers and deliveries of the evening. `refreshed` runs with each look at a fixed time. */
export function useCourierOverview(refreshed: () => void) {
  const labels = useLabels()
  const state = shallowRef<CourierOverviewState>()
  const loading = ref(true)
  const cause = shallowRef<unknown>()
  /** All minutes are counted from here. */
  const now = ref(Date.now())
  /** A delivery is being assigned: the couriers to choose among must not move. */
  const held = ref(false)
  const beginLoad = dropLateAnswers()

  async function load() {
    if (held.value) return
    const isNewest = beginLoad()
    const isSameSession = sameSession()
    try {
      const reply = await apiCall<CourierOverviewState>('/delivery/overview', { recurring: true })
      if (!isSameSession() || !isNewest()) return
      state.value = reply
      cause.value = undefined
    } catch (error) {
      if (isSameSession() && isNewest() && !isOutsideHours(error)) cause.value = error
    } finally {
      if (isSameSession()) {
        now.value = Date.now()
        loading.value = false
      }
    }
  }

  onEachSession(() => {
    state.value = undefined
    loading.value = true
    held.value = false
    void load()
  })
  onLive(['takeout.changed', 'order.changed'], load, { debounce: settleFor })
  onLive('reconnected', load)
  repeatEvery(refreshEvery, () => {
    refreshed()
    void load()
  })
  repeatEvery(clockTicks, () => (now.value = Date.now()))

  const failure = computed({
    get: () => (cause.value ? errorText(labels, cause.value) : ''),
    set: () => (cause.value = undefined),
  })

  return { state, loading, failure, now, held, load }
}
