import { foldLetters } from '@/core/i18n/foldLetters'
import { allergenSlugs } from '@/menu/allergens'
import type { AllergenGroup, IngredientAllergenRow } from './records'

type Slugs = readonly string[]

/** What somebody has marked and not saved. */
export interface Marked {
  own: Slugs
  /** What was stored when they began. */
  from: Slugs
}

/** Whether somebody has looked at its allergens; `own` are those just marked, if any. */
export function isVerified({ allergensChecked }: IngredientAllergenRow, own?: Slugs): boolean {
  return !!own || allergensChecked
}

/** Somebody has looked, and it has none of its own. */
export function isFree(row: IngredientAllergenRow, own?: Slugs): boolean {
  return isVerified(row, own) && (own ?? row.allergens).length === 0
}

/** The allergens after one of them was tapped. */
export function withTapped(own: Slugs, slug: string): string[] {
  return allergenSlugs.filter((one) => own.includes(one) !== (one === slug))
}

/** What to store when a colleague has marked the same ingredient meanwhile: neither loses a word. */
export function joinAllergens({ own, from }: Marked, stored: Slugs): string[] {
  const mine = own.filter((slug) => stored.includes(slug) || !from.includes(slug))
  const theirs = stored.filter((slug) => !from.includes(slug))
  return [...new Set([...mine, ...theirs])]
}

/**
 * The rows that pass both filters, without empty groups. What was marked since the board was loaded
 * stays under the finger.
 */
export function shownGroups(
  groups: readonly AllergenGroup[],
  search: string,
  onlyUnchecked: boolean,
): AllergenGroup[] {
  const wanted = foldLetters(search.trim())
  return groups
    .map((group) => ({
      ...group,
      items: group.items.filter(({ name, allergensChecked }) => {
        return !(onlyUnchecked && allergensChecked) && foldLetters(name).includes(wanted)
      }),
    }))
    .filter(({ items }) => items.length > 0)
}
