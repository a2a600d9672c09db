/*
 * Turns taps on dishes into bag lines. A plain dish is added at once; a dish with questions is
 * kept in `item` while `composing` or `choosing` is raised, and the answers come back through
 * `composed` or `chosen`, which add the dish that `item` holds at that moment. `quickBasket`
 * offers the same path to callers that know only ids, looking each one up in the current menu.
 */
import { computed, ref, shallowRef } from 'vue'
import type { MenuBoardCategory, MenuBoardItem } from '@/menu/records'
import { useComposePreset, type ComposePreset } from '@/ordering/composePreset'
import { isConfigurable } from '@/ordering/menu/isConfigurable'
import type { QuickOrderBasket } from '@/ordering/quickOrder/quickOrderBasket'
import type { Bag } from './bag'

/** No guest takes more of one dish, and a slip of the finger stays within reason. */
const mostAtOnce = 99

/** The answers about a dish that is counted, not composed. */
export interface ItemChoice {
  optionIds: string[]
  portionFactor: number
  qty: number
}

/** What a tap on a dish leads to: one more of it, or the questions that it asks first. */
export function useTillChoices(
  bag: Bag,
  itemById: () => ReadonlyMap<string, MenuBoardItem>,
  categories: () => readonly MenuBoardCategory[],
  /** All that is left of the dish is in the bag already. */
  tellAll: (dish: MenuBoardItem) => void,
) {
  const item = shallowRef<MenuBoardItem>()
  const choosing = ref(false)
  const composing = ref(false)
  const { preset, start, takeNote } = useComposePreset(composing)

  // Whether a dish is composed depends on its category as well as on itself, but a tap brings only
  // the dish. The ids are therefore gathered from the categories beforehand.
  const composedIds = computed(() => {
    const dishes = categories().flatMap((category) =>
      category.items.filter((one) => isConfigurable(category, one)),
    )
    return new Set(dishes.map(({ id }) => id))
  })

  function tap(dish: MenuBoardItem | undefined) {
    if (!dish || bag.isBlocked(dish)) return
    // Room is checked before any question is asked, so nobody answers for a dish that can't be
    // added. The configurator comes next: a dish in `composedIds` is composed even if it has
    // option groups or portion sizes, too.
    if (bag.roomFor(dish) <= 0) tellAll(dish)
    else if (composedIds.value.has(dish.id)) openConfigurator(dish)
    else if (dish.optionGroups?.length || dish.portionSizes?.length) {
      item.value = dish
      choosing.value = true
    } else bag.add(dish, 1)
  }

  function openConfigurator(dish: MenuBoardItem | undefined): boolean {
    if (!dish || bag.isBlocked(dish) || bag.roomFor(dish) <= 0) return false
    item.value = dish
    composing.value = true
    return true
  }

  async function compose(id: string, wanted: ComposePreset): Promise<boolean> {
    // A preset is started only once the configurator has opened. An unknown, blocked or used up
    // dish gives false and never reaches `start`.
    return openConfigurator(itemById().get(id)) && start(wanted)
  }

  function composed({ optionIds, qty }: { optionIds: string[]; qty: number }) {
    const note = takeNote()
    if (item.value) bag.add(item.value, qty, { optionIds, note })
  }

  function chosen({ qty, ...choice }: ItemChoice) {
    if (item.value) bag.add(item.value, qty, choice)
  }

  const quickBasket: QuickOrderBasket = {
    count: bag.countOf,
    blocked: (id) => bag.isBlocked(itemById().get(id)),
    tap: (id) => tap(itemById().get(id)),
    untap: bag.takeOne,
    addLine({ id, qty, note, optionIds }) {
      const dish = itemById().get(id)
      // An id that the menu doesn't know ends as null, like an `add` that returns nothing.
      return (dish && bag.add(dish, qty, { note, optionIds })) ?? null
    },
    lineQty: (uid) => bag.lineOf(uid)?.qty ?? 0,
    setLineQty(uid, qty) {
      const line = bag.lineOf(uid)
      if (line) bag.setQty(line, qty)
    },
    compose,
  }

  // The `maxQty` in `beginning` stays between 1 and `mostAtOnce`: room for 5 gives 5, room for 250
  // gives 99, and no room still gives 1.
  return {
    item,
    choosing,
    composing,
    tap,
    composed,
    chosen,
    quickBasket,
    beginning: computed(() => ({
      initialOptionIds: preset.value?.optionIds,
      initialQty: preset.value?.qty ?? 1,
      maxQty: item.value ? Math.max(1, Math.min(mostAtOnce, bag.roomFor(item.value))) : 1,
    })),
  }
}
