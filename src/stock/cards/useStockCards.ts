import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { latestAnswer } from '@/core/api/latestAnswer'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import type { Ingredient } from '@/recipes/records'
import type { PendingProduct, ProductMeta, StockDrift, StockProduct } from '../records'
import type { Supplier } from '../suppliers/records'

const noMeta: ProductMeta = { warehouses: [], domains: [], units: [], categories: [] }
const quiet = { silentBackground: true }

/** All that the store room's screen reads, kept up with every movement of stock. */
export function useStockCards() {
  const auth = useAuthStore()
  const failing = useBoardFailure()

  const cards = latestAnswer<readonly StockProduct[]>([], () =>
    apiCall('/products', { recurring: true }),
  )
  const pending = latestAnswer<readonly PendingProduct[]>([], () => apiCall('/products/pending'))
  const meta = latestAnswer(noMeta, () => apiCall<ProductMeta>('/products/meta'))
  const ingredients = latestAnswer<readonly Ingredient[]>([], () =>
    apiCall('/ingredients', { recurring: true }),
  )
  const suppliers = latestAnswer<readonly Supplier[]>([], () => apiCall('/suppliers'))
  const hidden = latestAnswer<readonly StockProduct[]>([], () =>
    apiCall('/products', { query: { filter: 'inactive' }, ...quiet }),
  )
  const drifts = latestAnswer<readonly StockDrift[]>([], async () => {
    if (!['owner', 'manager'].includes(auth.venueRole ?? '')) return []
    // An old difference must not be settled: without an answer there is none.
    return apiCall<StockDrift[]>('/products/drift', quiet).catch(() => [])
  })

  const lists = { cards, pending, hidden, drifts }

  const loading = ref(true)
  /** Before the first answer nobody knows whether there are any cards. */
  const loaded = ref(false)

  async function load() {
    loading.value = true
    try {
      await Promise.all([cards.load(), pending.load(), meta.load()])
      loaded.value = true
      failing.loaded()
    } catch (error) {
      failing.failToLoad(error)
      return
    } finally {
      loading.value = false
    }
    void drifts.load()
    void hidden.load().catch(() => undefined)
    // Without them there is only less to choose from in the editor.
    await Promise.allSettled([ingredients.load(), suppliers.load()])
  }

  /** After a change: that is done, whether or not the lists can be read just now. */
  async function reload(...names: (keyof typeof lists)[]) {
    try {
      await Promise.all(names.map((name) => lists[name].load()))
    } catch (error) {
      failing.failToLoad(error)
    }
  }

  return {
    failing,
    loading,
    loaded,
    cards: cards.state,
    pending: pending.state,
    meta: meta.state,
    ingredients: ingredients.state,
    suppliers: suppliers.state,
    hidden: hidden.state,
    drifts: drifts.state,
    /** The categories in which there is something, before the others. */
    categories: computed(() => {
      const used = new Set(cards.state.value.map(({ categorySlug }) => categorySlug))
      const all = meta.state.value.categories
      return {
        used: all.filter((slug) => used.has(slug)),
        others: all.filter((slug) => !used.has(slug)),
      }
    }),
    load,
    reload,
  }
}

export type StockCards = ReturnType<typeof useStockCards>

/** A burst of sales is one reload. */
export function onStockMoves(reload: () => unknown) {
  onLive(['stock.changed', 'reconnected'], reload, { debounce: 400 })
}
