import { shallowRef } from 'vue'
import { answerOrder } from '@/core/api/answerOrder'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { onLive } from '@/core/live/onLive'
import type { PrepDay } from '../records'

/** Some servers plan no days, and not everybody may see them. */
const isUnavailable = (error: unknown) =>
  !(error instanceof ApiError) || error.statusCode === 404 || error.statusCode === 403

/** What the whole day asks of kitchen and bar. The plan can be worked off without it. */
export function usePrepDay() {
  const day = shallowRef<PrepDay>()
  const begin = answerOrder()

  async function loadDay() {
    const isNewest = begin()
    try {
      const answer = await apiCall<PrepDay>('/prep/day', { recurring: true, silentHours: true })
      if (isNewest()) day.value = answer
    } catch (error) {
      if (isUnavailable(error) && isNewest()) day.value = undefined
    }
  }

  onLive(
    ['buffet.changed', 'buffet.plan', 'buffet.plan.changed', 'buffet.shortfall'],
    () => loadDay(),
    { debounce: 300 },
  )

  return { day, loadDay }
}
