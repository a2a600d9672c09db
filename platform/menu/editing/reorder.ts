/*
 * Applies a new order of the card in one pass. Each dish is first given a home category, then
 * every category is rebuilt with its dishes sorted, and at last the categories themselves are
 * sorted and written back.
 */
import type { StaffCall } from '../../server/endpoint.ts'
import { nextEdit } from '../../server/staleEdit.ts'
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
  // With rows a, b, c and places c: 0 and a: 1, the named ones come out as c, a and b follows.
  const named = rows.filter(({ id }) => placeOf.has(id))
  const others = rows.filter(({ id }) => !placeOf.has(id))
  named.sort((a, b) => (placeOf.get(a.id) ?? 0) - (placeOf.get(b.id) ?? 0))
  return [...named, ...others]
}

export function reorder({
  venue,
  user,
  body: { categories = [], items = [] },
}: StaffCall<NewOrder>) {
  const menu = menuOf(venue)
  const known = new Set(menu.map(({ id }) => id))
  const homes = new Map(items.map(({ id, categoryId }) => [id, categoryId]))
  const all = menu.flatMap((category) =>
    category.items.map((item) => {
      // A dish that wasn't sent, or was sent to a category that the menu doesn't have, stays where
      // it is.
      const wanted = homes.get(item.id) ?? ''
      if (wanted === category.id || !known.has(wanted)) return { item, home: category.id }
      // The category stands in the dish's form, too.
      return { item: { ...item, ...nextEdit(item, user) }, home: wanted }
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
  // Replaces the contents and keeps the array, since that is the one menuOf hands to everybody
  // else.
  menu.splice(0, Infinity, ...sorted(moved, categories))
}
