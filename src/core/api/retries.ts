import { ApiError } from './errors'

const readAttempts = 3
/** How long a write waits before it goes out for the second and for the third time (ms). */
const writePauses = [400, 1500]

/**
 * A read changes nothing, so one whose answer was lost is sent again at once: a bad moment of the
 * network leaves no screen behind.
 */
export async function retryRead<Reply>(send: () => Promise<Reply>): Promise<Reply> {
  for (let left = readAttempts - 1; ; left--) {
    try {
      return await send()
    } catch (error) {
      if (left === 0 || !navigator.onLine) throw error
    }
  }
}

/**
 * A write whose answer was lost, or that still runs, is sent again under the same key. What people
 * then do themselves, such as pressing the button once more, is for `createRepeatableWrite`.
 */
export async function retryWrite<Reply>(send: () => Promise<Reply>): Promise<Reply> {
  for (const pause of writePauses) {
    try {
      return await send()
    } catch (error) {
      if (!mayStillRun(error)) throw error
    }
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  return await send()
}

function mayStillRun(error: unknown): boolean {
  return (
    error instanceof ApiError &&
    (error.statusCode === 0 || error.message === 'IDEMPOTENT_IN_PROGRESS')
  )
}
