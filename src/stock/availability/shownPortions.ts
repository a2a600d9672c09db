import type { MenuAvailability } from './records'

type Portions = Pick<MenuAvailability, 'portions' | 'sellable'>

/** What can still be sold. Where nobody keeps the stock, orders in progress take nothing off it. */
export function shownPortions({ portions, sellable }: Portions, tracksStock: boolean) {
  return (tracksStock ? sellable : null) ?? portions
}

/** So many are taken already by orders in progress. */
export function owedPortions(dish: Portions, tracksStock: boolean): number {
  const free = shownPortions(dish, tracksStock)
  return dish.portions === null || free === null ? 0 : Math.max(0, dish.portions - free)
}

/** The scarcest first; those without a figure last. */
export function byScarcity<Dish extends Portions>(dishes: readonly Dish[], tracksStock: boolean) {
  const rank = (dish: Dish) => shownPortions(dish, tracksStock) ?? Infinity
  // Infinity less itself is no number.
  return dishes.toSorted((one, other) => (rank(one) === rank(other) ? 0 : rank(one) - rank(other)))
}
