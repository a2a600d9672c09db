/*
 * Turns the state of one configurator step into short texts: what the guest may do, what is chosen
 * and what an option costs. Composition groups are handled apart in all three functions, because a
 * picked option there means an ingredient left out.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import type { MenuOption, OptionGroup } from '@/menu/records'
import { isComposition } from './composition'

/** What the guest may do in a step. */
export function stepHint(labels: Labels, group: OptionGroup): string {
  const { selectionType, required, minSelect, maxSelect, freeCount } = group
  if (isComposition(group)) return labels.CFG_REMOVE_HINT
  if (selectionType === 'single') return required ? labels.CFG_PICK_ONE : labels.CFG_PICK_OPTIONAL
  const bounds: [string, number | undefined][] = [
    [labels.CFG_AT_LEAST, minSelect],
    [labels.CFG_UP_TO, maxSelect],
    [labels.CFG_FREE_N, freeCount],
  ]
  // A bound that is undefined or 0 gives no part. With minSelect 0, maxSelect 3 and no freeCount
  // only the "up to" text remains; with none set, the pick-any label stands in.
  const parts = bounds.flatMap(([label, n]) => (n ? [fillText(label, { '{n}': String(n) })] : []))
  return parts.join(' · ') || labels.CFG_PICK_ANY
}

/** What has been chosen in a step. */
export function stepValue(labels: Labels, group: OptionGroup, picked: readonly string[]): string {
  // Names follow the order of the group's options, not the order of picking.
  const names = group.options
    .filter((option) => picked.includes(option.id))
    .map((option) => option.name)
    .join(', ')
  if (!isComposition(group)) return names || '—'
  return names ? `${labels.CFG_WITHOUT}: ${names}` : labels.CFG_ALL_IN
}

/** What an option says about its price; `charge` is what it costs now, when it is picked. */
export function optionPriceText(
  labels: Labels,
  group: OptionGroup,
  { price, priceDelta }: MenuOption,
  charge: number | undefined,
  money: (amount: number) => string,
): string {
  if (isComposition(group)) return ''
  if (price !== undefined) return money(price)
  // An option not picked has an undefined charge, so it still shows its surcharge.
  if (group.freeCount && priceDelta > 0 && charge === 0) return labels.CFG_IN_PRICE
  if (priceDelta === 0) return ''
  return (priceDelta > 0 ? '+' : '−') + money(Math.abs(priceDelta))
}
