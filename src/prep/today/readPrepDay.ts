import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { withTimeout } from '@/core/withTimeout'
import type { PrepDay } from '../records'

/** What is known of a day beside its plan. */
export interface KnownDay {
  /** Nothing where the server plans no days, or not for everybody. */
  day?: PrepDay
  /** There may be more than is known. */
  isUnread?: boolean
}

/** The plan can be worked off without the day, and waits no longer for it (ms). */
const patience = 3000

/** Some servers plan no days, and not everybody may see them. */
const isUnavailable = (error: unknown) =>
  !(error instanceof ApiError) || error.statusCode === 404 || error.statusCode === 403

/**
 * What the whole day asks of kitchen and bar; what was known `before` while it can't be read.
 * `cameLate` hears what nobody waited for any more.
 */
export async function readPrepDay(
  before: () => PrepDay | undefined,
  cameLate: (known: KnownDay) => void,
): Promise<KnownDay> {
  let isWaiting = true
  async function read(): Promise<KnownDay> {
    try {
      const options = { recurring: true, silentBackground: true }
      return { day: await apiCall<PrepDay>('/prep/day', options) }
    } catch (error) {
      return isUnavailable(error) ? {} : { day: before(), isUnread: true }
    }
  }
  const reading = read()
  void reading.then((known) => isWaiting || cameLate(known))
  const known = await withTimeout(reading, patience)
  isWaiting = false
  return known ?? { day: before() }
}
