import type { MenuBoard, MenuBoardItem } from '@/menu/records'
import { defaultOptionIds } from './optionRules'
import type { DraftLine } from './records'

/**
 * The menu has changed while somebody puts an order together. Says what of the order can't be had
 * any more; an answer that nobody offers now gives way to the usual one.
 */
export function lostFromDraft(draft: DraftLine[], before: MenuBoard, now: MenuBoard): string[] {
  const old = dishesOf(before)
  const current = dishesOf(now)
  const lost = draft.map((line) => {
    const was = old.get(line.menuItemId)
    const dish = current.get(line.menuItemId)
    if (!was?.isAvailable) return ''
    if (!dish?.isAvailable) return was.name
    const offered = new Set(optionsOf(dish).map(({ id }) => id))
    const gone = line.optionIds.filter((id) => !offered.has(id))
    if (!gone.length) return ''
    const kept = line.optionIds.filter((id) => offered.has(id))
    line.optionIds = [...kept, ...usualInstead(dish, was, gone, kept)]
    const names = optionsOf(was).filter(({ id }) => gone.includes(id))
    return `${dish.name} (${names.map(({ name }) => name).join(', ')})`
  })
  return [...new Set(lost.filter(Boolean))]
}

/** How the dish is served where the only answer to a question is gone. */
function usualInstead(
  dish: MenuBoardItem,
  { optionGroups: before = [] }: MenuBoardItem,
  gone: readonly string[],
  kept: readonly string[],
): string[] {
  const hasAny = (options: readonly { id: string }[], ids: readonly string[]) =>
    options.some(({ id }) => ids.includes(id))
  const open = (dish.optionGroups ?? []).filter(({ id, options }) => {
    const old = before.find((group) => group.id === id)
    return old && hasAny(old.options, gone) && !hasAny(options, kept)
  })
  return defaultOptionIds({ optionGroups: open })
}

/** Dishes that were deleted stay as off sale while the order has them: their lines need a name. */
export function withOrdered(now: MenuBoard, before: MenuBoard, draft: readonly DraftLine[]) {
  const current = dishesOf(now)
  const ordered = new Set(draft.map(({ menuItemId }) => menuItemId))
  const deleted = before
    .map((category) => ({
      ...category,
      items: category.items
        .filter(({ id }) => ordered.has(id) && !current.has(id))
        .map((item) => ({ ...item, isAvailable: false })),
    }))
    .filter(({ items }) => items.length)
  if (!deleted.length) return now
  const kept = now.map((category) => {
    const more = deleted.find(({ id }) => id === category.id)
    return more ? { ...category, items: [...category.items, ...more.items] } : category
  })
  return [...kept, ...deleted.filter(({ id }) => !now.some((category) => category.id === id))]
}

function dishesOf(menu: MenuBoard): Map<string, MenuBoardItem> {
  return new Map(menu.flatMap(({ items }) => items).map((item) => [item.id, item]))
}

function optionsOf({ optionGroups = [] }: MenuBoardItem) {
  return optionGroups.flatMap(({ options }) => options)
}
