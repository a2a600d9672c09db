import type { TileItem } from './tile'

/** The tiles as somebody arranged them; those that came later follow in their usual order. */
export function inOrder<Tile extends TileItem>(
  tiles: readonly Tile[],
  order: readonly string[] = [],
): readonly Tile[] {
  if (!order.length) return tiles
  const placeOf = ({ to }: Tile) => (order.includes(to) ? order.indexOf(to) : order.length)
  return tiles.toSorted((a, b) => placeOf(a) - placeOf(b))
}

/**
 * The block's new order when a tile takes another one's place. What the venue doesn't show at the
 * moment keeps its turn at the end.
 */
export function orderAfterMove(
  shown: readonly string[],
  saved: readonly string[],
  moved: string,
  target: string,
): string[] {
  const place = shown.indexOf(target)
  const others = shown.filter((to) => to !== moved)
  return [...new Set([...others.toSpliced(place, 0, moved), ...saved])]
}
