import type { Ingredient, StationDomain } from './records'

/** Whose dishes and ingredients the recipes are shown for. */
export type RecipeStation = 'kitchen' | 'bar'

type Domains = Readonly<Record<string, StationDomain>>

function isAt(domain: StationDomain, station: RecipeStation): boolean {
  return domain === 'both' || domain === station
}

/** Whether a station has to do with the goods of a category. */
export function categoryAtStation(slug: string, station: RecipeStation, domains: Domains): boolean {
  return isAt(domains[slug] ?? 'both', station)
}

/** The kitchen sees every ingredient that isn't the bar's own; the bar only what it could pour. */
export function visibleAtStation(
  { station: owner, categorySlug }: Pick<Ingredient, 'station' | 'categorySlug'>,
  station: RecipeStation,
  domains: Domains,
): boolean {
  if (owner) return isAt(owner, station)
  return station === 'kitchen' || categoryAtStation(categorySlug ?? '', station, domains)
}
