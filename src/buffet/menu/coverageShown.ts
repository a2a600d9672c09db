import type { CoverageCounts } from '../coverageText'
import type { BuffetItem, RecipeCoverage } from './records'

/** How many dishes have a whole recipe, and how many one that lost lines in an import. */
export function coverageShown(
  coverage: RecipeCoverage | null | undefined,
  dishes: readonly BuffetItem[],
): CoverageCounts {
  if (!coverage || !(coverage.total > 0)) return { total: 0, ready: 0, incomplete: 0 }
  const { total } = coverage
  const counted = Math.max(0, Math.floor(coverage.incomplete || 0))
  const broken = dishes.filter(({ recipeIncomplete }) => recipeIncomplete)
  // The server counts a recipe that lost lines as one.
  const countedAsWhole = dishes.length
    ? broken.filter((dish) => dish.recipeLines > 0 || dish.productId || dish.menuItemRefId).length
    : counted
  const incomplete = dishes.length ? Math.max(broken.length, counted) : counted
  return { total, ready: Math.max(0, coverage.with - countedAsWhole), incomplete }
}
