import { computed, onScopeDispose, shallowReactive } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import type { CountedKind, StocktakeBoardNode, StocktakeCount } from '../records'
import { readCount } from '../readCount'

interface Counted {
  kind: CountedKind
  id: string
}

const keyOf = ({ kind, id }: Counted) => `${kind}:${id}`

/** What somebody found on the shelves, as they typed it. It outlives every reload of the board. */
export function useCountEntries() {
  const entries = shallowReactive(new Map<string, Counted & { text: string }>())

  const textOf = (good: Counted) => entries.get(keyOf(good))?.text ?? ''
  const countOf = (good: Counted) => readCount(textOf(good))

  /** In the order in which they were counted first. */
  const items = computed(() =>
    [...entries.values()].flatMap(({ kind, id, text }): StocktakeCount['items'] => {
      const countedQty = readCount(text)
      return countedQty === null ? [] : [{ kind, refId: id, countedQty }]
    }),
  )

  /** Forgets what has been saved, but not what somebody typed while it was on its way. */
  function settle(saved: StocktakeCount['items']) {
    for (const { kind, refId, countedQty } of saved) {
      const good = { kind, id: refId }
      if (countOf(good) === countedQty) entries.delete(keyOf(good))
    }
    for (const [key, { text }] of entries) if (readCount(text) === null) entries.delete(key)
  }

  // Each count bears the name of whoever made it, and another venue has other goods.
  onScopeDispose(onSessionReset(() => entries.clear()))

  return {
    textOf,
    countOf,
    items,
    /** Apart from them, so that a digit more in one field redraws no page. */
    count: computed(() => items.value.length),
    type: ({ kind, id }: Counted, text: string) =>
      entries.set(keyOf({ kind, id }), { kind, id, text }),
    settle,
  }
}

export type CountEntries = ReturnType<typeof useCountEntries>

/** How many of the goods are counted, each by itself or card by card. */
export function countedAmong(nodes: readonly StocktakeBoardNode[], { countOf }: CountEntries) {
  return nodes.reduce((sum, node) => {
    const own = node.countable && countOf(node) !== null ? 1 : 0
    const cards = node.products.filter(({ id }) => countOf({ kind: 'product', id }) !== null)
    return sum + own + cards.length
  }, 0)
}
