import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { Labels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import { groupTitle } from '../countingTexts'
import type { StocktakeBoardGroup, StocktakeBoardNode, StocktakeBoardProduct } from '../records'

/** The groups as the list shows them, with what the search leaves of each. */
export function boardView(labels: Labels, groups: readonly StocktakeBoardGroup[], search: string) {
  const query = foldPolishText(search.trim())
  const isFound = ({ name }: { name: string }) => foldPolishText(name).includes(query)
  return groups.flatMap((group) => {
    const nodes = query
      ? group.nodes.filter((node) => isFound(node) || node.products.some(isFound))
      : group.nodes
    // A good may lie in several places, and so stand in several groups.
    const rows = nodes.map((node) => ({ id: `${group.key}/${node.kind}:${node.id}`, node }))
    return rows.length ? [{ id: group.key, title: groupTitle(labels, group), rows }] : []
  })
}

export type BoardGroup = ReturnType<typeof boardView>[number]

/**
 * How much there is of an ingredient once some of its cards are counted; null before that. The
 * others hold what the books say.
 */
export function recountedQuantity(
  { products }: StocktakeBoardNode,
  countOf: (product: StocktakeBoardProduct) => number | null,
): number | null {
  const counts = products.map((product) => ({ ...product, counted: countOf(product) }))
  if (counts.every(({ counted }) => counted === null)) return null
  const parts = counts.map(({ counted, theoretical = 0, ingredientPerUnit }) => {
    return (counted ?? theoretical) * (ingredientPerUnit ?? 0)
  })
  // To the hundredth.
  return roundMoney(parts.reduce((sum, part) => sum + part, 0))
}
