import type { MenuCategory } from './records'

/** A category or a dish, as it is dragged or dropped on. */
export interface MenuSpot {
  kind: 'category' | 'item'
  id: string
}

type Menu = readonly MenuCategory[]

/** The menu once something has been dropped there; null where nothing moves. */
export function moveInMenu(menu: Menu, dragged: MenuSpot, target: MenuSpot): Menu | null {
  if (dragged.kind === target.kind && dragged.id === target.id) return null
  if (dragged.kind === 'item') return moveItem(menu, dragged.id, target)
  return target.kind === 'category' ? moveCategory(menu, dragged.id, target.id) : null
}

/** Just before the category it is dropped on, wherever it came from. */
function moveCategory(menu: Menu, id: string, beforeId: string): Menu | null {
  const moved = menu.find((category) => category.id === id)
  const others = menu.filter((category) => category.id !== id)
  const place = others.findIndex((category) => category.id === beforeId)
  return moved && place >= 0 ? others.toSpliced(place, 0, moved) : null
}

/** Just before the dish it is dropped on, or at the end of a category. */
function moveItem(menu: Menu, id: string, target: MenuSpot): Menu | null {
  const moved = menu.flatMap(({ items }) => items).find((item) => item.id === id)
  const home = menu.find((category) =>
    target.kind === 'category'
      ? category.id === target.id
      : category.items.some((item) => item.id === target.id),
  )
  if (!moved || !home) return null
  return menu.map((category) => {
    const isHome = category === home
    if (!isHome && !category.items.includes(moved)) return category
    const others = category.items.filter((item) => item !== moved)
    if (!isHome) return { ...category, items: others }
    const place = others.findIndex((item) => item.id === target.id)
    const at = place < 0 ? others.length : place
    return { ...category, items: others.toSpliced(at, 0, { ...moved, categoryId: category.id }) }
  })
}

/** The whole order, as the platform wants it. */
export function menuOrder(menu: Menu) {
  return {
    categories: menu.map(({ id }, sortOrder) => ({ id, sortOrder })),
    items: menu.flatMap((category) =>
      category.items.map(({ id }, sortOrder) => ({ id, categoryId: category.id, sortOrder })),
    ),
  }
}
