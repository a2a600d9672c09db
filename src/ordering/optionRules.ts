import type { MenuBoardItem, MenuOption, OptionGroup } from '@/menu/records'

type Item = Pick<MenuBoardItem, 'optionGroups'> | null | undefined

/** The guest takes one of several dishes here, as in a set menu. */
export function isSetSlotGroup(group: OptionGroup): boolean {
  return group.options.some((option) => option.menuItemRefId)
}

export function isSetItem(item: Item): boolean {
  return item?.optionGroups?.some(isSetSlotGroup) ?? false
}

/** What an item is served with when nobody says anything. */
export function defaultOptionIds(item: Item): string[] {
  return (item?.optionGroups ?? []).flatMap(defaultsOf).map((option) => option.id)
}

export function hasDefaultOptions(item: Item, optionIds: readonly string[]): boolean {
  const defaults = defaultOptionIds(item)
  return defaults.length === optionIds.length && defaults.every((id) => optionIds.includes(id))
}

function defaultsOf(group: OptionGroup): MenuOption[] {
  if (!isChoice(group)) return []
  const marked = group.options.filter((option) => option.isDefault)
  const single = group.selectionType === 'single'
  const needed = group.required || (single && isSetSlotGroup(group))
  const taken = marked.length || !needed ? marked : group.options.slice(0, 1)
  return taken.slice(0, single ? 1 : group.maxSelect)
}

function isChoice(group: OptionGroup): boolean {
  return !group.isPortion && group.kind !== 'composition'
}

/** The defaults with somebody's picks over them: in a single choice the pick takes their place. */
export function withOptionIds(item: Item, pickedIds: readonly string[]): string[] {
  const chosen = new Set(defaultOptionIds(item))
  for (const id of pickedIds) {
    const group = item?.optionGroups?.find(({ options }) => options.some((one) => one.id === id))
    if (!group) continue
    if (group.selectionType === 'single' && group.kind !== 'composition') {
      for (const option of group.options) chosen.delete(option.id)
    } else if (countPicked(group, chosen) >= (group.maxSelect ?? Infinity)) continue
    chosen.add(id)
  }
  return [...chosen]
}

function countPicked(group: OptionGroup, chosen: ReadonlySet<string>): number {
  return group.options.filter((option) => chosen.has(option.id)).length
}

/**
 * Whether somebody has to compose the item before it can join an order: always in a configurable
 * category, otherwise when a choice is left open that no default settles.
 */
export function needsComposer(
  item: Item,
  configurable: boolean,
  pickedIds: readonly string[] = [],
): boolean {
  if (!item) return false
  if (configurable) return true
  const chosen = new Set(withOptionIds(item, pickedIds))
  return (item.optionGroups ?? []).some((group) => {
    if (!isChoice(group)) return false
    const { selectionType, minSelect = 0, options } = group
    if (selectionType === 'multi' && countPicked(group, chosen) < minSelect) return true
    const mustChoose = (group.required || isSetSlotGroup(group)) && options.length > 1
    return mustChoose && !options.some(({ id, isDefault }) => isDefault || pickedIds.includes(id))
  })
}
