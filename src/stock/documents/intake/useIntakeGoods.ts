import { shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { latestAnswer } from '@/core/api/latestAnswer'
import { onLive } from '@/core/live/onLive'
import type { Ingredient } from '@/recipes/records'
import type { ProductMeta, StockProduct } from '../../records'
import type { PackageUnit } from '../../units'
import type { Farmer } from '../records'

/** Until the venue's own are known. */
const usualUnits: readonly PackageUnit[] = ['szt', 'opak', 'kg', 'g', 'l', 'ml']

/**
 * What a purchase document is filled in from. Each list is used once it is there, and stays as it
 * was while it can't be read.
 */
export function useIntakeGoods() {
  const cards = latestAnswer<readonly StockProduct[]>([], () =>
    apiCall('/products', { silentHours: true, recurring: true }),
  )
  const ingredients = latestAnswer<readonly Ingredient[]>([], () =>
    apiCall('/ingredients', { recurring: true }),
  )
  const farmers = latestAnswer<readonly Farmer[]>([], () => apiCall('/farmers'))
  /** Whether the venue's company pays VAT; null when the server can't say either. */
  const vatStatus = latestAnswer<string | null | undefined>(undefined, async () => {
    const { vatStatus: status } = await apiCall<{ vatStatus: string | null }>(
      '/market-intake/vat-status',
    )
    return status
  })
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

  void vatStatus.load().catch(() => undefined)

  return {
    cards: cards.state,
    ingredients: ingredients.state,
    farmers: farmers.state,
    vatStatus: vatStatus.state,
    stockUnits,
    load,
    putCard,
  }
}

export type IntakeGoods = ReturnType<typeof useIntakeGoods>
