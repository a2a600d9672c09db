import type { BuffetItem, RecipeCoverage } from '../menuRecords'

/** How many dishes have a whole recipe, and how many one that lost lines in an import. */
export function coverageShown(
  coverage: RecipeCoverage | null | undefined,
  dishes: readonly BuffetItem[],
) {
  if (!coverage || !(coverage.total > 0)) return null
  const { total } = coverage
  const counted = Math.max(0, Math.floor(coverage.incomplete || 0))
  const broken = dishes.filter(({ recipeIncomplete }) => recipeIncomplete)
  // The server counts a recipe that lost lines as one.
  const countedAsWhole = dishes.length
    ? broken.filter((dish) => dish.recipeLines > 0 || dish.productId || dish.menuItemRefId).length
    : counted
  const incomplete = dishes.length ? Math.max(broken.length, counted) : counted
  const whole = Math.max(0, coverage.with - countedAsWhole)
  return { total, whole, incomplete, isDone: whole >= total && !incomplete }
}
