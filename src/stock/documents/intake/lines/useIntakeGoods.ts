import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { Ingredient } from '@/recipes/records'
import { useFarmers } from '../../../farmers/useFarmers'
import type { ProductMeta, StockProduct } from '../../../records'
import type { PackageUnit } from '../../../units'

/** Until the venue's own are known. */
const usualUnits: readonly PackageUnit[] = ['szt', 'opak', 'kg', 'g', 'l', 'ml']

/**
 * What a purchase document is filled in from. Each list is used once it is there, and stays as it
 * was while it can't be read.
 */
export function useIntakeGoods() {
  const stock = useLiveAnswer(
    () =>
      apiCall<readonly StockProduct[]>('/products', { silentBackground: true, recurring: true }),
    { follows: ['stock.changed', 'menu.changed'], debounce: 700 },
  )
  const ingredients = useLiveAnswer(() =>
    apiCall<readonly Ingredient[]>('/ingredients', { recurring: true }),
  )
  const meta = useLiveAnswer(() => apiCall<ProductMeta>('/products/meta'))
  const farmers = useLiveAnswer(useFarmers().load)

  const cards = computed(() => stock.answer.value ?? [])

  return {
    cards,
    /** Until then nobody knows which goods have a card. */
    areCardsKnown: computed(() => !!stock.answer.value),
    isReading: stock.loading,
    ingredients: computed(() => ingredients.answer.value ?? []),
    areIngredientsKnown: computed(() => !!ingredients.answer.value),
    readingIngredients: ingredients.loading,
    readIngredients: ingredients.load,
    /** In which cards keep their stock. */
    stockUnits: computed(() => {
      const { units = [] } = meta.answer.value ?? {}
      return units.length ? units : usualUnits
    }),
    load: () => Promise.all([stock, ingredients, meta, farmers].map(({ load }) => load())),
    /** A card that was just made or changed doesn't wait for the next list. */
    putCard: (card: StockProduct) =>
      stock.show([...cards.value.filter(({ id }) => id !== card.id), card]),
  }
}

export type IntakeGoods = ReturnType<typeof useIntakeGoods>
