import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { FreeStockCard, IngredientSource } from '../records'

interface Around {
  /** Hears why something wasn't done; an empty text at the next try. */
  fail: (text: string) => void
  /** The ingredient has another stock now. */
  changed: () => Promise<unknown>
}

interface CardLink {
  productId: string
  ingredientPerUnit?: number
}

/** The stock cards of one ingredient, and those that it could have. */
export function useIngredientSources(id: string, { fail, changed }: Around) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  /** Nothing while they are not known. */
  const cards = shallowRef<readonly IngredientSource[]>()
  const loading = ref(true)
  const busy = ref(false)
  /** The cards to choose from are on their way. */
  const seeking = ref(false)
  /** The cards to choose from, while one is to be chosen. */
  const picking = shallowRef<readonly FreeStockCard[]>()

  async function attempt(action: () => Promise<void>) {
    fail('')
    try {
      await action()
    } catch (error) {
      fail(errorText(labels, error))
    }
  }

  async function load() {
    loading.value = true
    const path = `/ingredients/bulk/sources/${id}`
    const reply = await apiCall<{ cards: IngredientSource[] }>(path).catch(() => null)
    cards.value = reply?.cards
    loading.value = false
  }

  async function showPicker() {
    if (seeking.value) return
    seeking.value = true
    await attempt(async () => {
      picking.value = await apiCall<FreeStockCard[]>(`/ingredients/bulk/free-cards/${id}`)
    })
    seeking.value = false
  }

  async function change(path: string, body?: CardLink) {
    if (busy.value) return
    busy.value = true
    await attempt(async () => {
      const reply = await write<{ cards: IngredientSource[] }>(path, body && { body })
      cards.value = reply.cards
      picking.value = undefined
      // The list behind the dialog follows as soon as it can.
      void changed().catch(() => undefined)
    })
    busy.value = false
  }

  return {
    cards,
    loading,
    busy,
    seeking,
    picking,
    load,
    showPicker,
    link: (card: CardLink) => change(`/ingredients/bulk/link/${id}`, card),
    addCard: () => change(`/ingredients/bulk/card/${id}`),
  }
}
