import { apiCall } from '@/core/api/client'
import type { MenuCategory, MenuItem } from '../editor/records'

/**
 * The dishes by their ids, as they are by now: an assistant saves many at once, and what a colleague
 * has set since it proposed something stays.
 */
export async function dishesNow(): Promise<ReadonlyMap<string, MenuItem>> {
  const menu = await apiCall<MenuCategory[]>('/menu')
  return new Map(menu.flatMap(({ items }) => items.map((item) => [item.id, item])))
}
