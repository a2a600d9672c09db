/*
 * Lets somebody pick a card whose quantity differs from the sum of its batches and say which of
 * the two is right. The choice is sent, the outcome is confirmed, and then the cards are read
 * again.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { fillText } from '@/core/i18n/fillText'
import { useLabels } from '@/core/i18n/labels'
import type { StockCards } from '../cards/useStockCards'
import type { StockDrift } from '../records'

/** Which side is true where a card's quantity isn't the sum of its batches. */
export type DriftTruth = 'card' | 'batches'

/** Settles the cards whose quantity and batches disagree, one after the other. */
export function useStockDrift(stock: StockCards, onAligned: (id: string) => unknown) {
  const labels = useLabels()
  const isListOpen = ref(false)
  const chosen = shallowRef<StockDrift | null>(null)
  const sending = ref<DriftTruth | null>(null)

  /** A difference names the unit of its card only now and then. */
  const entries = computed(() =>
    stock.drifts.map((drift) => ({
      ...drift,
      unit: drift.unit ?? stock.cards.find(({ id }) => id === drift.id)?.unit,
    })),
  )
  const ids = computed(() => new Set(stock.drifts.map(({ id }) => id)))

  function choose(id: string) {
    isListOpen.value = false
    // Taken from the entries, not from the raw drifts, so that the unit is filled in. An id that
    // is no longer listed chooses nothing.
    chosen.value = entries.value.find((drift) => drift.id === id) ?? null
  }

  async function align(to: DriftTruth) {
    const drift = chosen.value
    // `sending` doubles as a lock: a second tap does nothing while the first is under way.
    if (!drift || sending.value) return
    sending.value = to
    stock.failure = ''
    let left: readonly StockDrift[] = []
    const look = async () => (left = await apiCall<StockDrift[]>('/products/drift'))
    // True for the empty list it starts with as well, so it means something only after `look` has
    // filled `left`.
    const isAligned = () => left.every(({ id }) => id !== drift.id)
    try {
      const aligning = apiCall(`/products/${drift.id}/align`, { method: 'POST', body: { to } })
      await changeOrLook(aligning, look, isAligned)
    } catch (error) {
      stock.failing.refuse(error)
      return
    } finally {
      // This runs after a refusal too, despite the return above. The name and id needed below come
      // from `drift`, which outlives the choice.
      chosen.value = null
      sending.value = null
    }
    confirmDone(fillText(labels.PROD_ALIGN_DONE, { '{name}': drift.name }), 3000)
    onAligned(drift.id)
    await stock.load()
  }

  return reactive({ entries, ids, isListOpen, chosen, sending, choose, align })
}
