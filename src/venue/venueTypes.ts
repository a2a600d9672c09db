import type { LabelKey, Labels } from '@/core/i18n/labels'

interface VenueType {
  /** What the venue's record keeps. */
  slug: string
  label: LabelKey
}

/** What a venue can call itself; guests look for it by this. */
const venueTypeCatalogue: readonly VenueType[] = [
  { slug: 'restaurant', label: 'VTYPE_RESTAURANT' },
  { slug: 'bar', label: 'VTYPE_BAR' },
  { slug: 'pub', label: 'VTYPE_PUB' },
  { slug: 'milk_bar', label: 'VTYPE_MILK_BAR' },
  { slug: 'night_club', label: 'VTYPE_NIGHT_CLUB' },
  { slug: 'fast_food', label: 'VTYPE_FAST_FOOD' },
  { slug: 'pizzeria', label: 'VTYPE_PIZZERIA' },
  { slug: 'cafe', label: 'VTYPE_CAFE' },
  { slug: 'bistro', label: 'VTYPE_BISTRO' },
  { slug: 'dessert', label: 'VTYPE_DESSERT' },
  { slug: 'ice_cream', label: 'VTYPE_ICE_CREAM' },
  { slug: 'food_truck', label: 'VTYPE_FOOD_TRUCK' },
  { slug: 'brewery', label: 'VTYPE_BREWERY' },
  { slug: 'wine_bar', label: 'VTYPE_WINE_BAR' },
  { slug: 'canteen', label: 'VTYPE_CANTEEN' },
  { slug: 'guesthouse', label: 'VTYPE_GUESTHOUSE' },
  { slug: 'other', label: 'VTYPE_OTHER' },
]

/** Proposed to a venue that hasn't said its type, by its kind. */
export const venueKindTypePresets: Readonly<Record<string, readonly string[]>> = {
  restaurant: ['restaurant'],
  pub: ['pub'],
  qsr: ['fast_food'],
  guesthouse: ['guesthouse'],
}

/** The types as the choices of a select. */
export function venueTypeItems(labels: Labels) {
  return venueTypeCatalogue.map(({ slug, label }) => ({ value: slug, title: labels[label] }))
}
