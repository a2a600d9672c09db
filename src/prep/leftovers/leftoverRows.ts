import type { LeftoverCount, PrepDish, PrepSemi } from '../records'

/** Something that was made ahead and isn't used up. */
export interface LeftoverRow {
  key: string
  kind: LeftoverCount['kind']
  id: string
  name: string
  qty: number
  unit: string
}

/** What is in the pots, then what the kitchen has made for its dishes. */
export function leftoverRows(
  dishes: readonly PrepDish[],
  semis: readonly PrepSemi[],
): LeftoverRow[] {
  const pots = dishes.map(({ id, name, preparedPortions: qty }) => {
    return { key: `menu_item${id}`, kind: 'menu_item' as const, id, name, qty, unit: 'porcja' }
  })
  const boxes = semis.map(({ id, name, stockQuantity, unit }) => {
    const qty = Number(stockQuantity)
    return { key: `ingredient${id}`, kind: 'ingredient' as const, id, name, qty, unit }
  })
  return [...pots, ...boxes].filter(({ qty }) => qty > 0)
}
