import { shallowReactive } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { useStationQueue } from '../useStationQueue'
import { madeQtyToSend, type MadeEdit } from './madeQuantity'
import { normalizeProductionCard, targetId, type ProductionCard } from './productionCard'

/** What the station does with its batches. A card leaves the screen once the platform knows. */
export function useProductionWork(
  {
    production,
    loadStationQueue,
    drop,
    refuseWork,
  }: Pick<
    ReturnType<typeof useStationQueue>,
    'production' | 'loadStationQueue' | 'drop' | 'refuseWork'
  >,
  forget: (productionId: string) => void,
) {
  const { write } = createRepeatableWrite()
  const busy = shallowReactive(new Set<string>())
  /** What cooks typed as made, by card. */
  const edits = shallowReactive(new Map<string, MadeEdit>())

  function setMade({ productionId }: ProductionCard, edit: MadeEdit) {
    if (edit === undefined) edits.delete(productionId)
    else edits.set(productionId, edit)
  }

  function isListed(id: string): boolean {
    const rows = production.value?.rows ?? []
    return rows.some((row) => normalizeProductionCard(row)?.productionId === id)
  }

  async function finish({ productionId, name }: ProductionCard, report: () => Promise<unknown>) {
    if (busy.has(productionId)) return
    busy.add(productionId)
    try {
      await changeOrLook(report(), loadStationQueue, () => !isListed(productionId))
      drop(productionId)
      forget(productionId)
      edits.delete(productionId)
    } catch (error) {
      refuseWork(error, name)
    } finally {
      busy.delete(productionId)
    }
  }

  function markProductionDone(card: ProductionCard) {
    const made = madeQtyToSend(card, edits.get(card.productionId))
    const id = targetId(card)
    return finish(card, () =>
      card.kind === 'semi'
        ? write(`/prep/tasks/${id}/done`, { body: { producedQty: made } })
        : write(`/buffet/items/${id}/prepared`, { body: { qty: made } }),
    )
  }

  function handOutRefill(card: ProductionCard) {
    const id = card.refillId ?? card.productionId
    return finish(card, () => write(`/buffet/refills/${id}/done`, { body: {} }))
  }

  function removeFromPlan(card: ProductionCard) {
    return finish(card, () => write(`/buffet/items/${targetId(card)}/plan`, { method: 'DELETE' }))
  }

  return { busy, edits, setMade, markProductionDone, handOutRefill, removeFromPlan }
}
