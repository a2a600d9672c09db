import type { Reply } from './exchange'

const readAttempts = 3
/** How long a write waits before it goes out for the second and for the third time (ms). */
const writePauses = [400, 1500]

/**
 * A read changes nothing, so one whose answer was lost is sent again at once: a bad moment of the
 * network leaves no screen behind. Not once the time is up (`performance.now()`).
 */
export async function retryRead(send: () => Promise<Reply>, until: number): Promise<Reply> {
  for (let left = readAttempts - 1; ; left--) {
    try {
      return await send()
    } catch (error) {
      if (left === 0 || !navigator.onLine || performance.now() >= until) throw error
    }
  }
}

/**
 * A write whose answer was lost, or that still runs, is sent again under the same key. What people
 * then do themselves, such as pressing the button once more, is for `createRepeatableWrite`.
 */
export async function retryWrite(send: () => Promise<Reply>, until: number): Promise<Reply> {
  for (const pause of writePauses) {
    try {
      const reply = await send()
      if (reply.envelope?.error !== 'IDEMPOTENT_IN_PROGRESS') return reply
    } catch (error) {
      if (performance.now() >= until) throw error
    }
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  return await send()
}
