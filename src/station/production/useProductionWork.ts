import { shallowReactive } from 'vue'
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
    comeAbout,
  }: Pick<
    ReturnType<typeof useStationQueue>,
    'production' | 'loadStationQueue' | 'drop' | 'refuseWork' | 'comeAbout'
  >,
  forget: (productionId: string) => void,
) {
  const { writeOrLook } = createRepeatableWrite()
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

  async function finish(
    { productionId, name }: ProductionCard,
    path: string,
    wanted: Parameters<typeof writeOrLook>[1],
  ) {
    if (busy.has(productionId)) return
    busy.add(productionId)
    try {
      await writeOrLook(path, wanted, loadStationQueue, () => !isListed(productionId))
      drop(productionId)
      forget(productionId)
      edits.delete(productionId)
      comeAbout(name)
    } catch (error) {
      refuseWork(error, name)
    } finally {
      busy.delete(productionId)
    }
  }

  function markProductionDone(card: ProductionCard) {
    const made = madeQtyToSend(card, edits.get(card.productionId))
    const id = targetId(card)
    return card.kind === 'semi'
      ? finish(card, `/prep/tasks/${id}/done`, { body: { producedQty: made } })
      : finish(card, `/buffet/items/${id}/prepared`, { body: { qty: made } })
  }

  function handOutRefill(card: ProductionCard) {
    const id = card.refillId ?? card.productionId
    return finish(card, `/buffet/refills/${id}/done`, { body: {} })
  }

  function removeFromPlan(card: ProductionCard) {
    return finish(card, `/buffet/items/${targetId(card)}/plan`, { method: 'DELETE' })
  }

  return { busy, edits, setMade, markProductionDone, handOutRefill, removeFromPlan }
}
