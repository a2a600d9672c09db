/*
 * Sends what cooks do with a batch (done, handed out, taken off the plan) and clears the card away
 * afterwards. The three actions differ in path and body but share one routine, which locks the
 * card, writes, and on success drops it from the queue and from the crew's memory. The typed
 * quantities live here by card id until such a write succeeds.
 */
import { shallowReactive } from 'vue'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { PrepPlan } from '@/prep/records'
import { tellMadeBefore } from '@/prep/tellMadeBefore'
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
  const labels = useLabels()
  const { writeOrLook } = createRepeatableWrite()
  const busy = shallowReactive(new Set<string>())
  /** What cooks typed as made, by card. */
  const edits = shallowReactive(new Map<string, MadeEdit>())

  function setMade({ productionId }: ProductionCard, edit: MadeEdit) {
    // Only undefined takes the entry away; whatever else was typed is kept as it is.
    if (edit === undefined) edits.delete(productionId)
    else edits.set(productionId, edit)
  }

  function isListed(id: string): boolean {
    const rows = production.value?.rows ?? []
    return rows.some((row) => normalizeProductionCard(row)?.productionId === id)
  }

  /** Gives the platform's reply; nothing where it was refused, or its answer got lost. */
  async function finish<Reply>(
    { productionId, name }: ProductionCard,
    path: string,
    wanted: Parameters<typeof writeOrLook>[1],
  ) {
    // The lock is set before the first await, so a second tap on the same card sends nothing and
    // gets undefined, while other cards can go on.
    if (busy.has(productionId)) return
    busy.add(productionId)
    try {
      // Success is judged by absence: a card that the queue no longer lists counts as done.
      const isDone = () => !isListed(productionId)
      const reply = await writeOrLook<Reply>(path, wanted, loadStationQueue, isDone)
      drop(productionId)
      forget(productionId)
      // Reached only after a successful write, so a refused one leaves the typed quantity in place
      // for another try.
      edits.delete(productionId)
      comeAbout(name)
      return reply
    } catch (error) {
      refuseWork(error, name)
      return undefined
    } finally {
      busy.delete(productionId)
    }
  }

  async function markProductionDone(card: ProductionCard) {
    // Read before the write, because `finish` deletes the edit once it succeeds.
    const made = madeQtyToSend(card, edits.get(card.productionId))
    const id = targetId(card)
    if (card.kind !== 'semi') {
      await finish(card, `/buffet/items/${id}/prepared`, { body: { qty: made } })
      return
    }
    const wanted = { body: { producedQty: made } }
    const plan = await finish<PrepPlan>(card, `/prep/tasks/${id}/done`, wanted)
    // Nothing is told where the write was refused or the card was busy, as there is no plan then.
    if (plan) tellMadeBefore(labels, plan, id, made ?? null)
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
