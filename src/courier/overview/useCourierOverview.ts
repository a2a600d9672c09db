import { reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { isOutsideHours } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useDialogAbout } from '@/components/useDialogAbout'
import { repeatEvery } from '@/core/repeatEvery'
import type { CourierOverviewState, WaitingDelivery } from '../records'

const refreshEvery = 20_000
const clockTicks = 30_000
const settleFor = 400

/** All couriers and deliveries of the evening. `refreshed` runs with each look at a fixed time. */
export function useCourierOverview(refreshed: () => void) {
  const { answer, loading, failure, load } = useLiveAnswer(
    () => apiCall<CourierOverviewState>('/delivery/overview', { recurring: true }),
    {
      follows: ['takeout.changed', 'order.changed'],
      debounce: settleFor,
      every: refreshEvery,
      // The frame says that the venue is closed.
      failing: useBoardFailure((labels, error) =>
        isOutsideHours(error) ? '' : errorText(labels, error),
      ),
    },
  )
  repeatEvery(refreshEvery, refreshed)

  /** All minutes are counted from here. */
  const now = ref(Date.now())
  repeatEvery(clockTicks, () => (now.value = Date.now()))

  /** A delivery is being assigned: the couriers to choose among must not move. */
  const assigning = useDialogAbout<WaitingDelivery>()
  const state = shallowRef<CourierOverviewState>()
  watch([answer, () => assigning.isOpen], ([, isHeld], [, wasHeld]) => {
    if (isHeld) return
    if (wasHeld) void load()
    state.value = answer.value
    now.value = Date.now()
  })

  return reactive({ state, loading, failure, now, assigning, load })
}
