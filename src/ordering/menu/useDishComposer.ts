import { computed, ref, shallowRef, type Ref } from 'vue'
import type { MenuBoardItem } from '@/menu/records'
import { useComposePreset, type ComposePreset } from '../composePreset'
import type { DraftBasket } from '../draftBasket'
import { newDraftLine } from '../draftLines'
import type { DraftLine } from '../records'

/** No table eats more of one dish, and a slip of the finger stays within reason. */
const mostAtOnce = 99

/** The configurator of a menu: it puts new dishes on the order, or changes a line that is there. */
export function useDishComposer(
  draft: Ref<DraftLine[]>,
  { itemById, countOf }: DraftBasket,
  mayAdd: () => boolean,
) {
  const open = ref(false)
  const chosen = shallowRef<MenuBoardItem>()
  /** As the menu has it now: its questions may change while they are being answered. */
  const item = computed(() => itemById.value.get(chosen.value?.id ?? '') ?? chosen.value)
  const changed = shallowRef<DraftLine>()
  const { preset, start, takeNote } = useComposePreset(open)

  /** False when nothing of it can be ordered now. */
  function composeNew(dish: MenuBoardItem | undefined): boolean {
    if (!dish || !mayAdd() || dish.portions === 0) return false
    changed.value = undefined
    chosen.value = dish
    open.value = true
    return true
  }

  function composeLine(line: DraftLine) {
    chosen.value = itemById.value.get(line.menuItemId)
    changed.value = line
    open.value = true
  }

  async function compose(menuItemId: string, wanted: ComposePreset): Promise<boolean> {
    return composeNew(itemById.value.get(menuItemId)) && start(wanted)
  }

  function finish({ optionIds, qty }: Pick<DraftLine, 'optionIds' | 'qty'>) {
    if (changed.value) {
      Object.assign(changed.value, { optionIds: [...optionIds], qty })
    } else if (item.value) {
      const menuItemId = item.value.id
      draft.value.push(newDraftLine({ menuItemId, qty, optionIds, note: takeNote() }))
    }
  }

  /** What the configurator begins with. */
  const beginning = computed(() => ({
    editing: changed.value !== undefined,
    initialOptionIds: changed.value?.optionIds ?? preset.value?.optionIds,
    initialQty: changed.value?.qty ?? preset.value?.qty ?? 1,
  }))

  const maxQty = computed(() => {
    const { id = '', portions = null } = item.value ?? {}
    if (portions === null) return mostAtOnce
    return Math.max(1, portions - countOf(id) + (changed.value?.qty ?? 0))
  })

  return { open, item, beginning, maxQty, composeNew, composeLine, compose, finish }
}
