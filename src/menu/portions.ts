import { apiCall } from '@/core/api/client'
import type { MenuBoard, MenuBoardItem } from './records'

type Count = Pick<MenuBoardItem, 'portions' | 'reservedForBuffet'>

/** By menu item. */
type Portions = ReadonlyMap<string, Partial<Count>>

/** What is free to sell now. Nothing without an answer: the server has the last word anyway. */
export async function loadPortions(): Promise<Portions> {
  const options = { query: { net: 1 }, silentBackground: true }
  const counts = await apiCall<({ menuItemId: string } & Count)[]>(
    '/menu/availability',
    options,
  ).catch(() => [])
  return new Map(counts.map(({ menuItemId, ...count }) => [menuItemId, count]))
}

export function withPortions(board: MenuBoard, portions: Portions): MenuBoard {
  return board.map((category) => ({
    ...category,
    items: category.items.map((item) => withCount(item, portions.get(item.id))),
  }))
}

function withCount(item: MenuBoardItem, count: Partial<Count> | undefined): MenuBoardItem {
  if (!count) return item
  const { portions = null, reservedForBuffet = item.reservedForBuffet } = count
  const isSame = portions === item.portions && reservedForBuffet === item.reservedForBuffet
  // Records that stay the same keep their rows from being drawn anew.
  return isSame ? item : { ...item, portions, reservedForBuffet }
}
