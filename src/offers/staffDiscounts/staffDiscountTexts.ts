/*
 * Writes the parts of a staff discount as text: who may give it, how much it takes off, what it
 * applies to, on which days, and when guests were told. The functions are independent of each
 * other except that the scope's text uses the category names. Labels, categories and the way to
 * write money come from the caller. Where a value is missing, each function has its own fallback.
 */
import { formatDay, formatLocally } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { DiscountGiver, StaffDiscount, StaffDiscountInput } from './records'

export interface DiscountCategory {
  id: string
  name: string
}

export const giverLabels: Record<DiscountGiver, LabelKey> = {
  manager: 'ROLE_MANAGER',
  waiter: 'ROLE_WAITER',
  bar: 'ROLE_BAR',
  kitchen: 'ROLE_KITCHEN',
}

export const scopeLabels: Record<StaffDiscountInput['scope'], LabelKey> = {
  item: 'STAFFDISC_SCOPE_ITEM',
  category: 'STAFFDISC_SCOPE_CATEGORY',
  order: 'STAFFDISC_SCOPE_ORDER',
}

export function giversText(labels: Labels, roles: readonly DiscountGiver[]): string {
  // A role without a label here is shown by its raw name instead of "undefined".
  const names = roles.map((role) => (role in giverLabels ? labels[giverLabels[role]] : role))
  return names.join(', ') || labels.STAFFDISC_ONLY_OWNER
}

/** "−10%", or "−5,00 zł" by the venue's way of writing money. */
export function cutText(
  labels: Labels,
  { benefit, value }: Pick<StaffDiscountInput, 'benefit'> & { value: number | null },
  money: (amount: number) => string,
): string {
  if (benefit === 'amount') return `−${money(value ?? 0)}`
  // An emptied value counts as 0, and the pattern with {n} steps in when the label is empty.
  return fillText(labels.PROMO_BADGE_PERCENT || '−{n}%', { '{n}': formatNumber(value ?? 0) })
}

/** Categories that have left the menu aren't named. */
export function categoryNames(ids: readonly string[], categories: readonly DiscountCategory[]) {
  // The empty array makes `flatMap` drop an id that isn't found, so no stray comma is left.
  return ids.flatMap((id) => categories.find((one) => one.id === id)?.name ?? []).join(', ')
}

export function scopeText(
  labels: Labels,
  { scope, categoryIds }: Pick<StaffDiscountInput, 'scope' | 'categoryIds'>,
  categories: readonly DiscountCategory[],
): string {
  const names = scope === 'category' ? categoryNames(categoryIds, categories) : ''
  // If none of the chosen categories is on the menu any more, the general label for the scope is
  // shown.
  return names || labels[scopeLabels[scope]]
}

/** "14.02 – 15.02", or with one side open. */
export function daysText({ dateFrom, dateTo }: Pick<StaffDiscountInput, 'dateFrom' | 'dateTo'>) {
  // With both sides open there is no text at all; trimming removes the blank beside a side that is
  // left empty.
  return dateFrom || dateTo ? `${formatDay(dateFrom)} – ${formatDay(dateTo)}`.trim() : ''
}

/** When its favourites' notice went out, and how many guests it reached. */
export function sentText(
  labels: Labels,
  { notifiedAt, notifiedCount }: Pick<StaffDiscount, 'notifiedAt' | 'notifiedCount'>,
): string {
  if (!notifiedAt) return ''
  const moment = formatLocally(new Date(notifiedAt), {
    day: '2-digit',
    month: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
  })
  // If the moment can't be formatted, the stored text is shown as it is.
  return fillText(labels.PROMO_NOTIFY_SENT, {
    '%s': moment ?? notifiedAt,
    '%n': String(notifiedCount ?? 0),
  })
}
