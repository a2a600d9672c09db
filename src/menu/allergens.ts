import { labelText, type Labels } from '@/core/i18n/labels'

/** The allergens that guests must be told of, in the order of the regulation, which numbers them. */
export const allergenSlugs = [
  'gluten',
  'skorupiaki',
  'jaja',
  'ryby',
  'orzeszki_ziemne',
  'soja',
  'mleko',
  'orzechy',
  'seler',
  'gorczyca',
  'sezam',
  'siarczyny',
  'lubin',
  'mieczaki',
]

export function allergenLabel(labels: Labels, slug: string): string {
  const key = `ALG_${slug.toUpperCase()}`
  const text = labelText(labels, key)
  return text === key ? slug.replaceAll('_', ' ') : text
}

/** What a dish contains, as one text. */
export function formatAllergens(labels: Labels, slugs: readonly string[] = []): string {
  const known = allergenSlugs.filter((slug) => slugs.includes(slug))
  const others = slugs.filter((slug) => !allergenSlugs.includes(slug))
  return [...known, ...others].map((slug) => allergenLabel(labels, slug)).join(', ')
}
