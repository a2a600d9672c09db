import { computed, markRaw, reactive } from 'vue'
import { apiCall } from '@/core/api/client'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useAuthStore } from '@/core/session/auth'
import { runsVenue } from '@/core/session/roles'
import type { Ingredient } from '@/recipes/records'
import type { PendingProduct, ProductMeta, StockDrift, StockProduct } from '../records'
import type { Supplier } from '../suppliers/records'

const noMeta: ProductMeta = { warehouses: [], domains: [], units: [], categories: [] }
const quiet = { silentBackground: true }
/** A burst of sales is one reload. */
const moves = { follows: ['stock.changed'], debounce: 400 } as const

/** All that the store room's screen reads, kept up with every movement of stock. */
export function useStockCards() {
  const auth = useAuthStore()
  const failing = useBoardFailure()

  const room = useLiveAnswer(
    async () => {
      const [cards, pending, meta] = await Promise.all([
        apiCall<readonly StockProduct[]>('/products', { recurring: true }),
        apiCall<readonly PendingProduct[]>('/products/pending'),
        apiCall<ProductMeta>('/products/meta'),
      ])
      return { cards, pending, meta }
    },
    { ...moves, failing },
  )
  const hidden = useLiveAnswer(
    () =>
      apiCall<readonly StockProduct[]>('/products', { query: { filter: 'inactive' }, ...quiet }),
    moves,
  )
  const drifts = useLiveAnswer(async (): Promise<readonly StockDrift[]> => {
    if (!runsVenue(auth.venueRole)) return []
    // An old difference must not be settled: without an answer there is none.
    return apiCall<StockDrift[]>('/products/drift', quiet).catch(() => [])
  }, moves)
  // Both are chosen among in the editor only.
  const ingredients = useLiveAnswer(() =>
    apiCall<readonly Ingredient[]>('/ingredients', { recurring: true }),
  )
  const suppliers = useLiveAnswer(() => apiCall<readonly Supplier[]>('/suppliers'))

  const loaded = computed(() => !!room.answer.value)
  const cards = computed(() => room.answer.value?.cards ?? [])
  const meta = computed(() => room.answer.value?.meta ?? noMeta)

  return reactive({
    failing: markRaw(failing),
    failure: failing.failure,
    loading: room.loading,
    /** Before the first answer nobody knows whether there are any cards. */
    loaded,
    /** Whoever opens the editor can choose among everything. */
    isReady: computed(() => loaded.value && !ingredients.loading.value && !suppliers.loading.value),
    cards,
    pending: computed(() => room.answer.value?.pending ?? []),
    meta,
    ingredients: computed(() => ingredients.answer.value ?? []),
    suppliers: computed(() => suppliers.answer.value ?? []),
    /** What couldn't be read would look as if there was nothing to choose. */
    unread: computed(() => ({
      ingredients: !ingredients.answer.value,
      suppliers: !suppliers.answer.value,
    })),
    readingChoices: computed(() => ingredients.loading.value || suppliers.loading.value),
    readChoices: () => Promise.all([ingredients.load(), suppliers.load()]),
    hidden: computed(() => hidden.answer.value ?? []),
    drifts: computed(() => drifts.answer.value ?? []),
    /** The categories in which there is something, before the others. */
    categories: computed(() => {
      const used = new Set(cards.value.map(({ categorySlug }) => categorySlug))
      const all = meta.value.categories
      return {
        used: all.filter((slug) => used.has(slug)),
        others: all.filter((slug) => !used.has(slug)),
      }
    }),
    load: () => Promise.all([room.load(), hidden.load(), drifts.load()]),
  })
}

export type StockCards = ReturnType<typeof useStockCards>
