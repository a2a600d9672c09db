import { changeOrLook, onceSeenMade } from './changeAndRead'
import { apiCall } from './client'
import { outcomeUnknown } from './errors'
import { newIdempotencyKey } from './idempotency'

export interface Write {
  method?: 'POST' | 'PATCH' | 'PUT' | 'DELETE'
  body?: object
  /** Goes with the body, but doesn't make it another write: where the device was, for instance. */
  aside?: object | null
  /**
   * What is there before it, such as the number of bills where one more is wanted: once that has
   * changed, the same words ask for another one.
   */
  before?: number
}

interface Attempt {
  /** What is wanted. */
  content: string
  key: string
  body?: object
}

/**
 * Sends writes that must happen once, such as orders, receipts and payments. When no answer came,
 * nobody knows whether the server did it: the same write, asked for again, then carries the same
 * key. Whatever was answered, or says something else now, is a new write.
 */
export function createRepeatableWrite() {
  /** The writes without an answer, by their address. */
  const unanswered = new Map<string, Attempt>()

  async function write<Reply = unknown>(path: string, wanted: Write = {}) {
    const { method = 'POST' } = wanted
    const address = `${method} ${path}`
    const next = attemptOf(wanted)
    const before = unanswered.get(address)
    const attempt = before?.content === next.content ? before : next
    const { body, key } = attempt
    unanswered.delete(address)
    try {
      return await apiCall<Reply>(path, { method, body, headers: { 'Idempotency-Key': key } })
    } catch (error) {
      if (error instanceof Error && outcomeUnknown(error)) {
        unanswered.set(address, attempt)
        onceSeenMade(error, () => {
          if (unanswered.get(address) === attempt) unanswered.delete(address)
        })
      }
      throw error
    }
  }

  /**
   * The same for what can be looked up: when no answer came, only what isn't there has failed. What is
   * there has no reply.
   */
  function writeOrLook<Reply = unknown>(
    path: string,
    wanted: Write,
    read: () => Promise<unknown>,
    isMade: () => boolean,
  ): Promise<Reply | undefined> {
    return changeOrLook(write<Reply>(path, wanted), read, isMade)
  }

  /** The same wish may be meant anew from here on: another beer, and not the one of before. */
  function forget() {
    unanswered.clear()
  }

  return { write, writeOrLook, forget }
}

function attemptOf({ body, aside, before }: Write): Attempt {
  const content = JSON.stringify([body, before])
  return { content, key: newIdempotencyKey(), body: aside ? { ...body, ...aside } : body }
}
