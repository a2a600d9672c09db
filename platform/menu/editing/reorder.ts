import type { Venue } from '../../server/world.ts'
import { menuOf } from '../menu.ts'

interface Place {
  id: string
  sortOrder: number
}

export interface NewOrder {
  categories?: Place[]
  items?: (Place & { categoryId: string })[]
}

/** Sorts by the places that were named; what has none stays where it was, behind the others. */
function sorted<Row extends { id: string }>(rows: readonly Row[], places: readonly Place[]): Row[] {
  const placeOf = new Map(places.map(({ id, sortOrder }) => [id, sortOrder]))
  const named = rows.filter(({ id }) => placeOf.has(id))
  const others = rows.filter(({ id }) => !placeOf.has(id))
  named.sort((a, b) => (placeOf.get(a.id) ?? 0) - (placeOf.get(b.id) ?? 0))
  return [...named, ...others]
}

export function reorder(venue: Venue, { categories = [], items = [] }: NewOrder) {
  const menu = menuOf(venue)
  const known = new Set(menu.map(({ id }) => id))
  const homes = new Map(items.map(({ id, categoryId }) => [id, categoryId]))
  const all = menu.flatMap((category) =>
    category.items.map((item) => {
      const wanted = homes.get(item.id) ?? ''
      return { item, home: known.has(wanted) ? wanted : category.id }
    }),
  )
  const moved = menu.map((category) => {
    const own = all.filter(({ home }) => home === category.id)
    return {
      ...category,
      items: sorted(
        own.map(({ item }) => item),
        items,
      ),
    }
  })
  menu.splice(0, Infinity, ...sorted(moved, categories))
}
