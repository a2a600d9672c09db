import { computed } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { byName } from '@/core/i18n/nameOrder'
import { useAuthStore } from '@/core/session/auth'
import { runsVenue } from '@/core/session/roles'
import type { ProductMeta } from '../records'
import type { Warehouse, WarehouseContents } from './records'

export type StoragePlace = WarehouseContents['locations'][number]
export type StoredCard = StoragePlace['products'][number]
export type PlaceFields = Omit<Warehouse, 'id'>

/** Where the venue keeps its stock, and what lies there. */
export function useStoragePlaces() {
  const labels = useLabels()
  const auth = useAuthStore()
  const { answer, loading, failing, load, show } = useLiveAnswer(() =>
    apiCall<WarehouseContents>('/warehouses/contents'),
  )
  const { write } = createRepeatableWrite()
  const contents = computed(() => answer.value ?? { locations: [], noLocation: [] })

  /** Everybody carries goods about; these say what places there are. */
  const manages = computed(() => runsVenue(auth.venueRole) || auth.hasRole('supply'))
  const { answer: categories } = useLiveAnswer(async () =>
    manages.value ? (await apiCall<ProductMeta>('/products/meta')).categories : [],
  )

  let underWay = 0
  let refusal: { reason: unknown; isMoved: () => boolean } | undefined

  /** Shown at once: whoever carries a crate doesn't wait for the server. */
  async function move(card: StoredCard, placeId: string | null) {
    failing.failure.value = ''
    const from = placeOf(contents.value, card)
    show(moved(contents.value, card, placeId))
    const text = `${labels.WH_MOVED}: ${card.name}`
    const takeBack = showNotice({ text, color: 'success', low: true, timeout: 2200, kind: 'moved' })
    underWay++
    try {
      const body = { productId: card.id, warehouseId: placeId }
      await apiCall('/warehouses/move', { method: 'PATCH', body })
    } catch (reason) {
      takeBack()
      show(moved(contents.value, card, from))
      refusal = { reason, isMoved: () => placeOf(contents.value, card) === placeId }
    }
    underWay--
    // The server's word counts again, but only once it knows of the other goods under way.
    if (underWay || !refusal) return
    const { reason, isMoved } = refusal
    refusal = undefined
    await load()
    // Only its answer was lost.
    if (!outcomeUnknown(reason) || !isMoved()) failing.refuse(reason)
  }

  /** These two fail with what the server said, for the dialog that asked. */
  async function save(id: string | undefined, body: PlaceFields) {
    if (id) await write(`/warehouses/${id}`, { method: 'PATCH', body })
    else await write('/warehouses', { body })
    await load()
  }

  async function remove(id: string) {
    // Also after a refusal: a colleague may have been faster.
    await write(`/warehouses/${id}`, { method: 'DELETE' }).finally(load)
  }

  return {
    contents,
    /** Before the first answer nobody knows whether there are any places. */
    loaded: computed(() => !!answer.value),
    categories: computed(() => categories.value ?? []),
    manages,
    loading,
    error: failing.failure,
    load,
    move,
    save,
    remove,
  }
}

/** Null when it lies in no place. */
function placeOf({ locations }: WarehouseContents, { id }: StoredCard): string | null {
  return locations.find(({ products }) => products.some((one) => one.id === id))?.id ?? null
}

function moved(
  { locations, noLocation }: WarehouseContents,
  card: StoredCard,
  placeId: string | null,
): WarehouseContents {
  const without = (cards: StoredCard[]) => cards.filter(({ id }) => id !== card.id)
  const lying = (cards: StoredCard[], isThere: boolean) => {
    if (isThere) return [...without(cards), card].sort(byName)
    return cards.some(({ id }) => id === card.id) ? without(cards) : cards
  }
  return {
    locations: locations.map((place) => ({
      ...place,
      products: lying(place.products, place.id === placeId),
    })),
    noLocation: lying(noLocation, placeId === null),
  }
}
