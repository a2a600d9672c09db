const taxedInFull = [
  'beer',
  'wine',
  'spirits',
  'soft-drinks',
  'bar-mixers',
  'coffee-tea',
  'packaging',
  'universal-cleaners',
  'dishwashing-liquid',
]

/** Percent on purchases of a category: food is taxed less than the rest. */
export function purchaseVat(categorySlug: string | null): number {
  return categorySlug && !taxedInFull.includes(categorySlug) ? 5 : 23
}
