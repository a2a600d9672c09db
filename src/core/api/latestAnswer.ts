import { shallowRef } from 'vue'
import { dropLateAnswers } from './dropLateAnswers'

/** What the server said last; an answer that comes late never takes the place of a newer one. */
export function latestAnswer<Answer>(first: Answer, ask: () => Promise<Answer>) {
  const state = shallowRef(first)
  const begin = dropLateAnswers()

  /** Gives what shows the answer; that says false when a newer one stands already. */
  async function hold(answering: Promise<Answer>): Promise<() => boolean> {
    const isNewest = begin()
    const answer = await answering
    return () => {
      const counts = isNewest()
      if (counts) state.value = answer
      return counts
    }
  }

  /** For writes that are answered with the same thing. False when a newer answer stands already. */
  const take = async (answering: Promise<Answer>) => (await hold(answering))()

  return { state, take, load: () => take(ask()), held: () => hold(ask()) }
}

/** Nobody waits longer for the others (ms). */
const patience = 400

/**
 * Shows `held` answers at once, so that a list which leans on all of them is drawn once. Whatever
 * arrives is shown, even if something else is slow or fails; the first failure is thrown at the end.
 */
export async function showTogether(answers: readonly Promise<() => unknown>[]) {
  let waiting: (() => unknown)[] | undefined = []
  function showWaiting() {
    const shows = waiting ?? []
    waiting = undefined
    for (const show of shows) show()
  }
  const timer = setTimeout(showWaiting, patience)
  const ends = await Promise.allSettled(
    answers.map(async (answer) => {
      const show = await answer
      if (waiting) waiting.push(show)
      else show()
    }),
  )
  clearTimeout(timer)
  showWaiting()
  const failed = ends.find((end) => end.status === 'rejected')
  if (failed) throw failed.reason
}
