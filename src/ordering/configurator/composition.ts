import { computed, ref } from 'vue'
import type { MenuBoardItem, MenuOption, OptionGroup } from '@/menu/records'
import { optionChargeMap, unitPrice } from '../optionPrices'
import { defaultOptionIds } from '../optionRules'

type Item = MenuBoardItem | null | undefined

/** A dish while it is put together, one step for each of its option groups. */
export function useComposition(item: () => Item) {
  const steps = computed(() => stepsOf(item()))
  /** Picked options by group, in the order picked. */
  const picks = ref<Record<string, string[]>>({})
  /** An answer that was picked may be gone from the menu by now. */
  const picksOf = ({ id, options }: OptionGroup) =>
    (picks.value[id] ?? []).filter((picked) => options.some((option) => option.id === picked))
  const optionIds = computed(() => steps.value.flatMap(picksOf))

  function start(ids: readonly string[] = defaultOptionIds(item())) {
    picks.value = Object.fromEntries(
      stepsOf(item()).map(({ id, options }) => [
        id,
        options.map((option) => option.id).filter((optionId) => ids.includes(optionId)),
      ]),
    )
  }

  function tap(group: OptionGroup, { id }: MenuOption) {
    const picked = picksOf(group)
    const isPicked = picked.includes(id)
    let next: string[]
    if (group.selectionType === 'single' && !isComposition(group)) {
      next = isPicked && !group.required ? [] : [id]
    } else if (isPicked) {
      next = picked.filter((one) => one !== id)
    } else {
      const full = !isComposition(group) && group.maxSelect && picked.length >= group.maxSelect
      next = full ? picked : [...picked, id]
    }
    picks.value = { ...picks.value, [group.id]: next }
  }

  function isComplete(group: OptionGroup): boolean {
    if (isComposition(group)) return true
    const count = picksOf(group).length
    if (group.selectionType === 'single') return !group.required || count === 1
    return count >= (group.minSelect ?? 0)
  }

  return {
    steps,
    optionIds,
    picksOf,
    start,
    tap,
    isComplete,
    /** The first step that still lacks a choice; -1 when there is none. */
    firstIncomplete: computed(() => steps.value.findIndex((group) => !isComplete(group))),
    charges: computed(() => optionChargeMap(steps.value, optionIds.value, item()?.price ?? 0)),
    price: computed(() =>
      unitPrice({ price: item()?.price ?? 0, optionGroups: steps.value }, optionIds.value),
    ),
  }
}

export type Composition = ReturnType<typeof useComposition>

/** Here a picked option is an ingredient left out. */
export function isComposition(group: OptionGroup): boolean {
  return group.kind === 'composition'
}

function stepsOf(item: Item): OptionGroup[] {
  return (item?.optionGroups ?? []).filter((group) => !group.isPortion)
}
