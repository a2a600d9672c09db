/*
 * Puts the value of a form field into words, so that two people's versions can be shown side by
 * side. `fieldText` looks the field up in a table of writers, which use the interface labels and
 * the names on the menu. The groups in `belongTogether` name the fields that have to be decided as
 * one.
 */
import { formatDay } from '@/core/i18n/dates'
import type { Labels } from '@/core/i18n/labels'
import { weekdaysText } from '@/core/i18n/weekdays'
import type { PromotionForm } from './promotionForm'
import type { PromotedCategory } from './promotionMenu'
import { benefitLabels, channelLabels, dishChoices, scopeLabels } from './promotionTexts'

/** Fields of which one person's would mean nothing beside another's. */
export const belongTogether: readonly (readonly (keyof PromotionForm)[])[] = [
  ['scope', 'scopeIds'],
  ['scope', 'benefit'],
  ['benefit', 'value'],
  ['benefit', 'giftItemId', 'giftCategoryId', 'giftMaxPrice'],
  ['eligibility', 'receiptMode', 'codesText'],
]

/** What a field holds, as people read it beside another person's; nothing for plain numbers and texts. */
export function fieldText<Field extends keyof PromotionForm>(
  labels: Labels,
  menu: readonly PromotedCategory[],
  field: Field,
  value: unknown,
): string | undefined {
  // Dishes and categories share one map, so `named` needn't know which kind of id it gets.
  const names = new Map([
    ...dishChoices(menu).map(({ value: id, title }) => [id, title] as const),
    ...menu.map(({ id, name }) => [id, name] as const),
  ])
  // An id that is no longer on the menu shows as a dash, so the number of entries stays right.
  const named = (ids: readonly string[]) => ids.map((id) => names.get(id) ?? '—').join(', ')
  const texts: { [Key in keyof PromotionForm]?: (value: PromotionForm[Key]) => string } = {
    scope: (scope) => labels[scopeLabels[scope]],
    scopeIds: named,
    benefit: (benefit) => labels[benefitLabels[benefit]],
    eligibility: (who) => (who === 'code' ? labels.PROMOS_E_CODE : labels.PROMOS_E_ALL),
    receiptMode: (mode) => (mode === 'coupon' ? labels.YES : labels.NO),
    channels: (channels) =>
      channels.map((channel) => labels[channelLabels[channel]]).join(', ') || labels.PROMOS_CH_ALL,
    giftItemId: (id) => (id ? named([id]) : labels.PICK_NONE),
    giftCategoryId: (id) => (id ? named([id]) : labels.PICK_NONE),
    dateFrom: formatDay,
    dateTo: formatDay,
    weekdays: (days) => weekdaysText(labels, days.join(',')) || labels.PREP_EVERYDAY,
    excludeItemIds: named,
  }
  // A field without a writer, such as `minTotal`, gives undefined, and so does an empty text, as
  // from no `scopeIds`.
  return texts[field]?.(value as PromotionForm[Field]) || undefined
}
