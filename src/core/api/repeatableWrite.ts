import { apiCall } from './client'
import { outcomeUnknown } from './errors'
import { newIdempotencyKey } from './idempotency'

interface Write {
  method?: 'POST' | 'PATCH' | 'PUT' | 'DELETE'
  body?: unknown
}

/**
 * Sends writes that must happen once, such as orders, receipts and payments. When no answer came,
 * nobody knows whether the server did it: the same write, asked for again, then carries the same
 * key. Whatever was answered, or says something else now, is a new write.
 */
export function createRepeatableWrite() {
  /** The writes without an answer, by their address. */
  const unanswered = new Map<string, { content: string; key: string }>()

  async function write<Reply = unknown>(path: string, { method = 'POST', body }: Write = {}) {
    const address = `${method} ${path}`
    const content = JSON.stringify(body) ?? ''
    const before = unanswered.get(address)
    const key = before?.content === content ? before.key : newIdempotencyKey()
    unanswered.delete(address)
    try {
      return await apiCall<Reply>(path, { method, body, headers: { 'Idempotency-Key': key } })
    } catch (error) {
      if (outcomeUnknown(error)) unanswered.set(address, { content, key })
      throw error
    }
  }

  /** The same wish may be meant anew from here on: another beer, and not the one of before. */
  function forget() {
    unanswered.clear()
  }

  return { write, forget }
}
