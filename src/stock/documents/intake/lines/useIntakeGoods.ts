import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { latestAnswer } from '@/core/api/latestAnswer'
import { onLive } from '@/core/live/onLive'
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
  const cards = latestAnswer<readonly StockProduct[]>([], () =>
    apiCall('/products', { silentBackground: true, recurring: true }),
  )
  const ingredients = latestAnswer<readonly Ingredient[]>([], () =>
    apiCall('/ingredients', { recurring: true }),
  )
  const farmers = useFarmers()
  /** In which cards keep their stock. */
  const stockUnits = shallowRef(usualUnits)

  async function loadUnits() {
    const { units } = await apiCall<ProductMeta>('/products/meta')
    if (units.length) stockUnits.value = units
  }

  const load = () =>
    Promise.allSettled([cards.load(), ingredients.load(), farmers.load(), loadUnits()])

  /** A card that was just made or changed doesn't wait for the next list. */
  function putCard(card: StockProduct) {
    const others = cards.state.value.filter(({ id }) => id !== card.id)
    cards.state.value = [...others, card]
  }

  onLive(
    ['stock.changed', 'menu.changed', 'reconnected'],
    () => cards.load().catch(() => undefined),
    { debounce: 700 },
  )

  return {
    cards: cards.state,
    ingredients: ingredients.state,
    stockUnits,
    load,
    putCard,
  }
}

export type IntakeGoods = ReturnType<typeof useIntakeGoods>
