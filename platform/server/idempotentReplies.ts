import { Refusal } from './endpoint.ts'

/** One write happens once, however often it is sent: its successful reply is kept and repeated. */
export class IdempotentReplies<Reply> {
  private readonly replies = new Map<string, Reply>()
  private readonly running = new Set<string>()

  async perform(key: string | undefined, write: () => Promise<Reply>): Promise<Reply> {
    if (key === undefined) return write()
    const known = this.replies.get(key)
    if (known) return known
    if (this.running.has(key)) throw new Refusal(409, 'IDEMPOTENT_IN_PROGRESS')
    this.running.add(key)
    try {
      const reply = await write()
      this.replies.set(key, reply)
      return reply
    } finally {
      this.running.delete(key)
    }
  }
}
