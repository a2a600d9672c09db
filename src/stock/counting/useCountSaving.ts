import { computed, shallowRef } from 'vue'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { isAlike } from '@/core/keepUnchanged'
import type { StocktakeCount } from './records'

/**
 * Stores what was counted once. A count without an answer may wait for its approval already: it is
 * asked for again as it was, and only what was counted since makes another one. Approved twice, the
 * same difference would change the stock twice.
 */
export function useCountSaving() {
  const { write } = createRepeatableWrite()
  const unanswered = shallowRef<StocktakeCount>()
  let stored: StocktakeCount['items'] = []

  async function send(count: StocktakeCount) {
    try {
      await write('/stocktake', { body: count })
      unanswered.value = undefined
      stored = [...stored, ...count.items]
    } catch (error) {
      unanswered.value = outcomeUnknown(error) ? count : undefined
      throw error
    }
  }

  async function findUnanswered() {
    if (!unanswered.value) return
    try {
      await send(unanswered.value)
    } catch (error) {
      // A refusal says that it was never stored.
      if (outcomeUnknown(error)) throw error
    }
  }

  async function save(count: StocktakeCount) {
    await findUnanswered()
    const items = count.items.filter((item) => !stored.some((one) => isAlike(one, item)))
    if (items.length) await send({ ...count, items })
    stored = []
  }

  /** What comes next is another person's or venue's count. */
  function forget() {
    unanswered.value = undefined
    stored = []
  }

  return { isUnanswered: computed(() => !!unanswered.value), save, forget }
}
