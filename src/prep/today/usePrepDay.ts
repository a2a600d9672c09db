import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { latestAnswer } from '@/core/api/latestAnswer'
import { onLive } from '@/core/live/onLive'
import type { PrepDay } from '../records'

/** Some servers plan no days, and not everybody may see them. */
const isUnavailable = (error: unknown) =>
  !(error instanceof ApiError) || error.statusCode === 404 || error.statusCode === 403

/** What the whole day asks of kitchen and bar. The plan can be worked off without it. */
export function usePrepDay() {
  const { state, load, held } = latestAnswer<PrepDay | undefined>(undefined, () =>
    apiCall<PrepDay>('/prep/day', { recurring: true, silentBackground: true }).catch((error) => {
      if (isUnavailable(error)) return undefined
      throw error
    }),
  )
  const loadDay = () => load().catch(() => undefined)

  onLive(['buffet.changed', 'buffet.plan', 'buffet.plan.changed', 'buffet.shortfall'], loadDay, {
    debounce: 300,
  })

  return { day: state, loadDay, heldDay: () => held().catch(() => () => undefined) }
}
