import type { Ref } from 'vue'
import type { ComposePreset } from '../composePreset'
import type { DraftBasket } from '../draftBasket'
import { newDraftLine } from '../draftLines'
import { hasDefaultOptions } from '../optionRules'
import type { DraftLine } from '../records'

/** What the quick order does to the order of whoever shows it. */
export interface QuickOrderBasket {
  /** How many of a dish are ordered, whatever their options. */
  count: (menuItemId: string) => number
  /** It can't be ordered now. */
  blocked: (menuItemId: string) => boolean
  /** One more: a plain one, or the configurator where the dish has to be composed. */
  tap: (menuItemId: string) => void
  untap: (menuItemId: string) => void
  /** Gives the line that holds the dish now, or nothing when none could be added. */
  addLine: (line: SpokenDish) => number | null
  lineQty: (uid: number) => number
  setLineQty: (uid: number, qty: number) => void
  /** True when the dish was composed, false when somebody closed the configurator. */
  compose: (menuItemId: string, preset: ComposePreset) => Promise<boolean>
}

export interface SpokenDish extends ComposePreset {
  /** Of the menu item. */
  id: string
}

type Composing = Pick<QuickOrderBasket, 'compose'> & {
  /** Opens the configurator and says so, or false where the dish is counted by taps. */
  composeNew: (menuItemId: string) => boolean
}

/** The waiter's draft as the quick order sees it. */
export function draftAsQuickBasket(
  draft: Ref<DraftLine[]>,
  basket: DraftBasket,
  { compose, composeNew }: Composing,
): QuickOrderBasket {
  const { itemById, dq, countOf, plainLine, setQty, setLineQty } = basket

  function blocked(id: string): boolean {
    const item = itemById.value.get(id)
    return !item || item.portions === 0
  }

  return {
    count: countOf,
    blocked,
    tap(id) {
      if (!blocked(id) && !composeNew(id)) setQty(id, dq(id) + 1)
    },
    untap(id) {
      const line = plainLine(id) ?? draft.value.findLast(({ menuItemId }) => menuItemId === id)
      if (line) setLineQty(line.uid, line.qty - 1)
    },
    addLine({ id, qty, note, optionIds }) {
      if (!note && hasDefaultOptions(itemById.value.get(id), optionIds)) {
        setQty(id, dq(id) + qty)
        return plainLine(id)?.uid ?? null
      }
      const line = newDraftLine({ menuItemId: id, qty, optionIds, note })
      draft.value.push(line)
      return line.uid
    },
    lineQty: (uid) => draft.value.find((line) => line.uid === uid)?.qty ?? 0,
    setLineQty,
    compose,
  }
}
