/*
 * Builds the catalogue's groups for one station: picks the categories, gathers the matching
 * ingredients under each and leaves out empty groups. A query opens up all categories, since the
 * station's limit applies only without one.
 */
import { foldPolishText } from '@/core/i18n/foldPolishText'
import type { Labels } from '@/core/i18n/labels'
import { stockCategoryLabel } from '@/stock/cardState'
import type { CatalogueIngredient, IngredientCatalogue } from '../records'
import { categoryAtStation, type RecipeStation } from '../visibleAtStation'

export interface CatalogueRow extends CatalogueIngredient {
  /** Its slug. */
  id: string
}

/** Those that contain the query, wherever they belong; without one, the station's. */
export function catalogueGroups(
  labels: Labels,
  { categories, items, categoryDomains }: IngredientCatalogue,
  station: RecipeStation,
  search: string,
) {
  const query = foldPolishText(search.trim())
  const matches = ({ name, venueName = '' }: CatalogueIngredient) =>
    [name, venueName].some((text) => foldPolishText(text).includes(query))
  const slugs = categories.filter(
    (slug) => query || categoryAtStation(slug, station, categoryDomains),
  )
  // `undefined` comes last and collects the items without a category, whichever the station; that
  // group gets the id 'none'.
  return [...slugs, undefined].flatMap((slug) => {
    const rows = items
      .filter((item) => item.categorySlug === slug && matches(item))
      .map((item): CatalogueRow => ({ ...item, id: item.slug }))
    const id = slug ?? 'none'
    return rows.length ? [{ id, title: stockCategoryLabel(labels, slug), rows }] : []
  })
}
