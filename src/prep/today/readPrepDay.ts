import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { withTimeout } from '@/core/withTimeout'
import type { PrepDay } from '../records'

/** The plan can be worked off without the day, and waits no longer for it (ms). */
const patience = 3000

/** Some servers plan no days, and not everybody may see them. */
const isUnavailable = (error: unknown) =>
  !(error instanceof ApiError) || error.statusCode === 404 || error.statusCode === 403

/** What the whole day asks of kitchen and bar; what was known `before` while it can't be read. */
export function readPrepDay(before: () => PrepDay | undefined): Promise<PrepDay | undefined> {
  const reading = apiCall<PrepDay>('/prep/day', { recurring: true, silentBackground: true })
  return withTimeout(reading, patience).catch((error: unknown) =>
    isUnavailable(error) ? undefined : before(),
  )
}
