import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'

/** So many are named; the others are counted. */
const named = 8

/** What an example has added to the venue's ingredients; empty when it found them all there. */
export function newIngredientsText(labels: Labels, created: readonly { name: string }[]): string {
  const names = created.flatMap(({ name }) => name.trim() || [])
  if (!names.length) return ''
  const others = names.length > named ? ` +${names.length - named}` : ''
  const text = formatPlural(labels.EVENT_IMPORT_NEW_ING_CNT, { n: names.length })
  return fillText(text, { '%s': names.slice(0, named).join(', ') + others })
}
