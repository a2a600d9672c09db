/*
 * Keeps what people type for single dishes, quantities and refill portions, until it is stored,
 * and carries each action on a dish to the board. Typed values wait in maps by dish id; sending
 * reads them, runs in board.act and hands over a check that tells from the day whether the change
 * was made, in case its answer got lost. Typing has to come before committing or asking, since
 * both senders do nothing without an entry. Which dishes are open is a set of its own, to which
 * every new day may add.
 */
import { reactive, shallowReactive, watch } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { changeOrLook } from '@/core/api/changeAndRead'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { roundTo2 } from '@/core/i18n/units'
import { shownAmount, type ShownAmount } from '@/prep/shownAmount'
import type { BuffetDay, BuffetPlanItem } from '../records'
import type { BuffetDayState } from '../useBuffetDay'

/** What people do with a single dish of the plan. */
export function useDishDeeds(board: BuffetDayState) {
  const labels = useLabels()
  const pathOf = ({ id }: Pick<BuffetPlanItem, 'id'>) => `/buffet/items/${id}`

  /** Quantities that are typed and not stored yet, each in the unit it was typed in. */
  const quantities = shallowReactive(
    new Map<string, { amount: ShownAmount; value: number | null; restored?: boolean }>(),
  )
  // The first entry's amount is handed on to later ones, so a number stays in the unit it was
  // typed in even if the plan changes meanwhile. A planned 0 is shown as 0; only a missing one
  // gives way to prepareTotal.
  const amountOf = ({ id, plannedQty, prepareTotal, portionUnit }: BuffetPlanItem) =>
    quantities.get(id)?.amount ??
    shownAmount(labels, plannedQty ?? prepareTotal ?? null, portionUnit)

  const sendQuantity = oneSaveForEach(async (id) => {
    // Each typing makes a new entry, so comparing this very object at the end tells whether
    // anything newer came, even the same number again.
    const sent = quantities.get(id)
    const qty = sent?.amount.read(sent.value)
    if (qty !== undefined && qty !== board.dishNow(id)?.plannedQty) {
      await board.act(`quantity ${id}`, () =>
        board.change(`${pathOf({ id })}/planned`, { method: 'PATCH', body: { qty } }, () => {
          // A restored dish may still have a planned quantity, so null is proved by qtyEdited
          // being off, a number by plannedQty being exactly that.
          const { plannedQty, qtyEdited } = board.dishNow(id) ?? {}
          return qty === null ? !qtyEdited : plannedQty === qty
        }),
      )
    }
    // Somebody may have typed on meanwhile.
    if (quantities.get(id) === sent) quantities.delete(id)
  })

  const open = shallowReactive(new Set<string>())
  // Nobody is to overlook that guests wait for more.
  watch(
    () => board.today,
    (day) => {
      const dishes = day?.services.flatMap(({ items }) => items) ?? []
      // This only adds: a dish that somebody folded opens again with the next day that still has
      // refills waiting, and it stays open when they are done.
      for (const { id, refillPending } of dishes) if (refillPending.length) open.add(id)
    },
  )

  /** Portions that are typed and not asked for yet. */
  const refills = shallowReactive(new Map<string, number | null>())
  /** Portions in the dish's own unit; 0 without any. */
  function refillQuantity({ id, portionPerCover }: BuffetPlanItem): number {
    // 3 portions of 0.15 make 0.45; where portionPerCover is missing or 0, they make 3. Nothing
    // typed, zero and less give 0, and then askRefill sends nothing.
    const portions = refills.get(id) ?? 0
    return portions > 0 ? roundTo2(portions * (portionPerCover || 1)) : 0
  }
  const asked = createRepeatableWrite()

  function askRefill(item: BuffetPlanItem) {
    const qty = refillQuantity(item)
    if (!qty) return undefined
    // The same amount may already be waiting: with 0.45 pending and 0.45 asked for again, only a
    // refill with a new id proves that this one arrived.
    const before = new Set(item.refillPending.map(({ id }) => id))
    const isAsked = () =>
      !!board
        .dishNow(item.id)
        ?.refillPending.some((refill) => refill.qty === qty && !before.has(refill.id))
    return board.act(item.id, async () => {
      const asking = asked.write<BuffetDay>(`${pathOf(item)}/refill`, { body: { qty } })
      await changeOrLook(board.take(asking), board.load, isAsked)
      // Reached only when the refill was asked for. After a failure the typed portions stay, and
      // so does the write, for another try.
      asked.forget()
      refills.delete(item.id)
    })
  }

  // Handing out and cancelling share this proof: no dish of today lists the refill as pending any
  // more.
  const isPending = (refillId: string) =>
    board.today?.services.some(({ items }) =>
      items.some(({ refillPending }) => refillPending.some(({ id }) => id === refillId)),
    )
  /** Brought, or not wanted any more. */
  const endRefill = (refillId: string, path: string, method: 'POST' | 'DELETE') =>
    board.act(refillId, () => board.change(path, { method }, () => !isPending(refillId)))

  return reactive({
    /** What the field of a planned quantity shows. */
    quantityOf(item: BuffetPlanItem) {
      const { unit, value } = amountOf(item)
      const typed = quantities.get(item.id)
      // A restored entry holds null as well, but the field goes on showing the amount's own value
      // while that is being sent.
      return { unit, value: typed && !typed.restored ? typed.value : value }
    },
    typeQuantity(item: BuffetPlanItem, value: number | null) {
      quantities.set(item.id, { amount: amountOf(item), value })
    },
    commitQuantity: ({ id }: BuffetPlanItem) => sendQuantity(id),
    /** As many as the guests need. */
    restoreQuantity(item: BuffetPlanItem) {
      quantities.set(item.id, { amount: amountOf(item), value: null, restored: true })
      return sendQuantity(item.id)
    },

    /** Whether its refills are shown. */
    isOpen: ({ id }: BuffetPlanItem) => open.has(id),
    // Deleting gives true only for a dish that was open, so adding runs only for a closed one.
    toggle: ({ id }: BuffetPlanItem) => open.delete(id) || open.add(id),
    refills,
    refillQuantity,
    typeRefill({ id }: BuffetPlanItem, portions: number | null) {
      // As many as before may be meant for a second time.
      asked.forget()
      refills.set(id, portions)
    },
    askRefill,
    handOut: (refillId: string) => endRefill(refillId, `/buffet/refills/${refillId}/done`, 'POST'),
    cancelRefill: (refillId: string) =>
      endRefill(refillId, `/buffet/refills/${refillId}`, 'DELETE'),

    // The answer doesn't bring the day, so changeUnseen loads it afterwards.
    carryOut: ({ id }: BuffetPlanItem) =>
      board.act(id, () =>
        board.changeUnseen(`${pathOf({ id })}/delivered`, {}, () => !!board.dishNow(id)?.delivered),
      ),
    undo: ({ id }: BuffetPlanItem) =>
      board.act(id, () =>
        board.change(`${pathOf({ id })}/undo`, {}, () => board.dishNow(id)?.status !== 'done'),
      ),
    // An id is enough, as a dish outside the plan has no plan item yet. It counts as added once
    // dishNow finds it; for drop it is the other way round.
    add: ({ id }: { id: string }) =>
      board.act(id, () =>
        board.change(`${pathOf({ id })}/plan`, { body: {} }, () => !!board.dishNow(id)),
      ),
    drop: ({ id }: BuffetPlanItem) =>
      board.act(id, () =>
        board.change(`${pathOf({ id })}/plan`, { method: 'DELETE' }, () => !board.dishNow(id)),
      ),
  })
}

export type DishDeeds = ReturnType<typeof useDishDeeds>
