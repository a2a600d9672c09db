import type { Labels } from '@/core/i18n/labels'

/** What a dish is marked with; words of the owner's own stay as they are. */
export function tagLabel(labels: Labels, tag: string): string {
  const known: Record<string, string> = {
    vege: labels.TAG_VEGE,
    vegan: labels.TAG_VEGAN,
    spicy: labels.TAG_SPICY,
    gluten_free: labels.TAG_GLUTEN_FREE,
    lactose_free: labels.TAG_LACTOSE_FREE,
  }
  return known[tag] ?? tag
}
