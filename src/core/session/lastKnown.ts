import { shallowRef } from 'vue'
import { dropLateAnswers } from '../api/dropLateAnswers'
import { onSessionReset, sameSession } from './sessionReset'

/**
 * What the server said last about something that concerns every page. It is forgotten when another
 * person or venue takes over, and no answer that comes late brings the past back.
 */
export function lastKnown<State>(ask: () => Promise<State | null>) {
  const state = shallowRef<State | null>(null)
  const beginLoad = dropLateAnswers()
  let asked: Promise<void> | undefined
  let underway = 0
  onSessionReset(() => {
    state.value = null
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
      if (isSameSession() && isNewest()) state.value = answer
    } catch {
      // The next load may do better.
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

  return { state, load, hear, change }
}
