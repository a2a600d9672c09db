import { shallowRef } from 'vue'
import { dropLateAnswers } from '../api/dropLateAnswers'
import { onSessionReset, sameSession } from './sessionReset'

/**
 * What the server said last about something that concerns every page. It is forgotten when another
 * person or venue takes over, and no answer that comes late brings the past back.
 */
export function lastKnown<State>(ask: () => Promise<State | null>) {
  const state = shallowRef<State | null>(null)
  /** Why a load brought nothing, for those who have no earlier answer to show. */
  const failure = shallowRef<unknown>()
  const beginLoad = dropLateAnswers()
  let asked: Promise<void> | undefined
  let underway = 0
  onSessionReset(() => {
    state.value = null
    failure.value = undefined
    asked = undefined
  })

  /**
   * Never fails: without an answer, what was known stays. Several parts of a page hear of a change in
   * the same moment; one request serves them all.
   */
  function load() {
    asked ??= askAnew()
    queueMicrotask(() => (asked = undefined))
    return asked
  }

  async function askAnew() {
    const isNewest = beginLoad()
    const isSameSession = sameSession()
    underway++
    try {
      const answer = await ask()
      if (!isSameSession() || !isNewest()) return
      state.value = answer
      failure.value = undefined
    } catch (error) {
      // The next load may do better.
      if (isSameSession()) failure.value = error
    } finally {
      underway--
    }
  }

  /** Takes over what an event tells. Loads that are on their way may not know of it, but of other news. */
  function hear(news: State) {
    state.value = news
    if (!underway) return
    beginLoad()()
    void load()
  }

  /** Takes over the answer to a change; the failure of one is the caller's to show. */
  async function change(send: () => Promise<State>) {
    const isSameSession = sameSession()
    const answer = await send()
    if (!isSameSession()) return
    // Loads that are still on their way may not know of the change.
    beginLoad()()
    state.value = answer
  }

  return { state, failure, load, hear, change }
}
