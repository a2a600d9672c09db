/*
 * Builds the short texts of a production card from the labels and from the values that
 * productionFields has normalized. The functions keep no state; clock times need the venue's zone,
 * and amounts need the unit labels passed in. Where the fridge, shortfall or note has nothing to
 * tell, the result is an empty string, so a caller can test the text itself.
 */
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { toPageLowerCase } from '@/core/i18n/lowerCase'
import { formatPlural } from '@/core/i18n/plural'
import { formatUnitAmount, type UnitLabels } from '@/core/i18n/units'
import type { BuffetSource, FridgeStock, ShortfallItem } from './productionFields'
import { venueClockText, type TimeValue } from '@/station/stationTexts'

/** "za 25 min", "za 2 godz. 5 min" */
export function relativeInText(labels: Labels, ms: number): string {
  // Rounding comes before the split into hours, so 59.6 minutes become 60 and then one hour. The
  // lower bound also makes a moment that has already passed read as 1 minute.
  const minutes = Math.max(1, Math.round(ms / 60_000))
  if (minutes < 60) return formatPlural(labels.KDS_IN_MIN, { n: minutes })
  const [h, m] = [Math.floor(minutes / 60), minutes % 60]
  return m
    ? formatPlural(labels.KDS_IN_HOURS_MIN, { h, m })
    : formatPlural(labels.KDS_IN_HOURS, { h })
}

/** "na 14:30 (za 25 min)", for a time that is still ahead. */
export function dueAtText(labels: Labels, dueAt: number, now: number, zone: string): string {
  return fillText(labels.KDS_DUE_AT, {
    '{time}': venueClockText(dueAt, zone),
    '{rel}': relativeInText(labels, dueAt - now),
  })
}

export function startByText(labels: Labels, startBy: TimeValue, zone: string): string {
  return fillText(labels.KDS_START_BY, { '{time}': venueClockText(startBy, zone) })
}

/** "z lodówki: 1,5 kg (z 07.03)" */
export function fromFridgeText(
  labels: Labels,
  units: UnitLabels,
  fridge: FridgeStock | null,
  unit: string | null,
): string {
  if (!fridge) return ''
  const qty = { '{qty}': formatUnitAmount(fridge.qty, unit, units) }
  // The day is cut out of the text and never parsed as a date, so no time zone can shift it.
  // Without a match the destructuring falls back to an empty list, and the text is written without
  // a date.
  const [, month, day] = /^\d{4}-(\d{2})-(\d{2})/.exec(fridge.storedDay ?? '') ?? []
  if (!day) return fillText(labels.KDS_FROM_FRIDGE_PLAIN, qty)
  return fillText(labels.KDS_FROM_FRIDGE_DATED, { ...qty, '{date}': `${day}.${month}` })
}

/**
 * What is left to cook once the fridge is used up: 2500 planned with 1000 stored gives 1500. Both
 * quantities have to be in `unit`, as nothing is converted here. Without a fridge or a plan the
 * text is empty.
 */
export function toCookText(
  labels: Labels,
  units: UnitLabels,
  fridge: FridgeStock | null,
  plannedQty: number | null,
  unit: string | null,
): string {
  if (!fridge || plannedQty === null) return ''
  const missing = Math.max(0, plannedQty - fridge.qty)
  return fillText(labels.KDS_TO_COOK_QTY, { '{qty}': formatUnitAmount(missing, unit, units) })
}

/** "śmietana 2 l, masło 400 g i jeszcze 3" */
export function shortfallItemsText(
  labels: Labels,
  units: UnitLabels,
  items: readonly ShortfallItem[],
  limit = 2,
): string {
  const named = items
    .slice(0, limit)
    .map(({ name, missing, unit }) => `${name} ${formatUnitAmount(missing, unit, units)}`)
    .join(', ')
  // Zero or negative when the list fits within the limit, hence the check below.
  const others = items.length - limit
  return others > 0 ? `${named} ${formatPlural(labels.PREP_MORE_LEFT, { n: others })}` : named
}

export function shortfallText(
  labels: Labels,
  units: UnitLabels,
  items: readonly ShortfallItem[] | null,
): string {
  if (!items?.length) return ''
  return fillText(labels.KDS_SHORTFALL, { '{items}': shortfallItemsText(labels, units, items) })
}

export function buffetSourceText(labels: Labels, { kind, label }: BuffetSource): string {
  return `${kind === 'event' ? labels.EVENT_WORD : labels.NAV_BUFFET}: ${label}`
}

/** The planner writes the buffets into the note too; beside the sources that would be twice. */
export function stripBuffetNote(note: string | null | undefined, hasSources: boolean): string {
  const text = (note ?? '').trim()
  // Cuts from "Bufet: " to the end of the note, line breaks included, but only where it opens the
  // note or follows " · ". The same word in the middle of a sentence stays.
  return hasSources ? text.replace(/(^| · )Bufet: [^]*$/, '').trim() : text
}

/** "przygotowania (sos)", whether the server sends "Przygotowania (sos)" or "sos". */
export function prepPartLabel(labels: Labels, name: string): string {
  const part = labels.PREPDAY_PART_PREP
  // The Polish word is compared beside the label, so a Polish name is still recognised when the
  // label is in another language.
  const saysOnlyPart = (text: string) =>
    [part, 'przygotowania'].some((word) => toPageLowerCase(word) === toPageLowerCase(text.trim()))
  // "sos (łagodny)" also has brackets, but what stands before them isn't the part's name, so the
  // whole name is kept as the task. A name without brackets doesn't match and is kept as well.
  const [, before = '', inBrackets = ''] = /^([^(]*)\((.*)\)$/.exec(name.trim()) ?? []
  const task = (saysOnlyPart(before) ? inBrackets : name).trim()
  return task && !saysOnlyPart(task) ? `${part} (${task})` : part
}
