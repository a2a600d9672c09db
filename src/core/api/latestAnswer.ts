import { shallowRef } from 'vue'
import { answerOrder } from './answerOrder'

/** What the server said last; an answer that comes late never takes the place of a newer one. */
export function latestAnswer<Answer>(first: Answer, ask: () => Promise<Answer>) {
  const state = shallowRef(first)
  const begin = answerOrder()

  /** For writes that are answered with the same thing. False when a newer answer stands already. */
  async function take(answering: Promise<Answer>): Promise<boolean> {
    const isNewest = begin()
    const answer = await answering
    const counts = isNewest()
    if (counts) state.value = answer
    return counts
  }

  return { state, take, load: () => take(ask()) }
}
