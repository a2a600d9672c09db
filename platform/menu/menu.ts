import { Refusal } from '../server/endpoint.ts'
import { nextEdit } from '../server/staleEdit.ts'
import { stateOf, type User, type Venue } from '../server/world.ts'
import type { MenuCategory, MenuItem } from './records.ts'
import { seedMenu } from './seed/menu.ts'

/** The venue's menu, in the order of the card. */
export const menuOf = stateOf((venue: Venue): MenuCategory[] =>
  venue.isNew ? [] : [...seedMenu()],
)

export interface Dish {
  category: MenuCategory
  item: MenuItem
}

/** Dishes that have left the card: orders under way still look them up. */
const removedOf = stateOf((_venue: Venue) => new Map<string, Dish>())

export function allItems(venue: Venue): MenuItem[] {
  return menuOf(venue).flatMap((category) => category.items)
}

export function isOnCard(venue: Venue, id: string | undefined): boolean {
  return menuOf(venue).some(({ items }) => items.some((item) => item.id === id))
}

/** A dish with the category it stands in, also when it was deleted under an open order. */
export function findDish(venue: Venue, id: string | undefined): Dish {
  for (const category of menuOf(venue)) {
    const item = category.items.find((one) => one.id === id)
    if (item) return { category, item }
  }
  const removed = removedOf(venue).get(id ?? '')
  if (!removed) throw new Refusal(404, 'ITEM_NOT_FOUND')
  return removed
}

/** For a change: a dish that is gone can't be edited. */
export function findItem(venue: Venue, id: string | undefined): MenuItem {
  if (!isOnCard(venue, id)) throw new Refusal(404, 'ITEM_NOT_FOUND')
  return findDish(venue, id).item
}

export function findCategory(venue: Venue, id: unknown): MenuCategory {
  const category = menuOf(venue).find((one) => one.id === id)
  if (!category) throw new Refusal(404, 'MENU_CATEGORY_NOT_FOUND')
  return category
}

export function changeCategory(venue: Venue, id: unknown, change: Partial<MenuCategory>) {
  const menu = menuOf(venue)
  const category = findCategory(venue, id)
  menu[menu.indexOf(category)] = { ...category, ...change, id: category.id }
}

export function changeItem(venue: Venue, id: string, change: Partial<MenuItem>): MenuItem {
  const item = { ...findItem(venue, id), ...change, id }
  const { category } = findDish(venue, id)
  const items = category.items.map((one) => (one.id === id ? item : one))
  changeCategory(venue, category.id, { items })
  return item
}

/** The same for what stands in the dish's form: whoever has it open gets to know. */
export function editItem(venue: Venue, id: string, change: Partial<MenuItem>, user: User) {
  return changeItem(venue, id, { ...change, ...nextEdit(findItem(venue, id), user) })
}

/** Puts a dish at the end of another category. */
export function moveItem(venue: Venue, id: string, categoryId: string) {
  const { category, item } = findDish(venue, id)
  const target = findCategory(venue, categoryId)
  if (target === category) return
  changeCategory(venue, category.id, { items: category.items.filter((one) => one !== item) })
  changeCategory(venue, target.id, { items: [...target.items, item] })
}

/** Takes dishes off the card. */
export function removeItems(venue: Venue, category: MenuCategory, gone: readonly MenuItem[]) {
  for (const item of gone) {
    removedOf(venue).set(item.id, { category, item: { ...item, isAvailable: false } })
  }
  const items = category.items.filter((item) => !gone.includes(item))
  changeCategory(venue, category.id, { items })
}

export function removeCategories(venue: Venue, gone: readonly MenuCategory[]) {
  for (const category of gone) removeItems(venue, category, category.items)
  const ids = gone.map(({ id }) => id)
  const menu = menuOf(venue)
  menu.splice(0, Infinity, ...menu.filter(({ id }) => !ids.includes(id)))
}
