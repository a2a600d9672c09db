import type { MenuBoard, MenuBoardItem } from '@/menu/records'
import type { DraftLine } from './records'

/**
 * The menu has changed while somebody puts an order together. Says what of the order can't be had
 * any more; answers that nobody offers now leave their lines.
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
    line.optionIds = line.optionIds.filter((id) => offered.has(id))
    const names = optionsOf(was).filter(({ id }) => gone.includes(id))
    return `${dish.name} (${names.map(({ name }) => name).join(', ')})`
  })
  return [...new Set(lost.filter(Boolean))]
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
