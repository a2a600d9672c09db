/*
 * Puts a dish's amounts, costs and progress into words. amountText writes a quantity in its unit,
 * portionsText adds how many portions that makes, and the longer texts are put together from these
 * and from money. Parts that don't apply are handed to joined as false and leave no gap. Several
 * functions return an empty string where there is nothing to tell.
 */
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { joined } from '@/core/i18n/joined'
import { formatMoney } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import { formatUnitAmount } from '@/core/i18n/units'
import { venueChannels } from '@/core/session/channels'
import { kitchenUnits } from '@/station/stationTexts'
import type { BuffetPlanItem } from './records'
import type { Duties } from './duties'

type Portioned = Pick<BuffetPlanItem, 'portionPerCover' | 'portionUnit'>

/**
 * The Handler type is derived from this list, so a new entry won't compile until handlerLabels has
 * a label for it.
 */
export const handlers = ['kitchen', 'buffet', 'bar'] as const
export type Handler = (typeof handlers)[number]

export const handlerLabels: Readonly<Record<Handler, LabelKey>> = {
  kitchen: 'STATION_KITCHEN',
  buffet: 'BUFFET_AT_BUFFET',
  bar: 'STATION_BAR',
}

/**
 * The currency symbol is read at each call and not once at loading, so the text follows the
 * venue's present setting.
 */
export const money = (amount: number | null | undefined) =>
  formatMoney(amount, venueChannels.value.currencySymbol)

export const amountText = (labels: Labels, amount: number | null | undefined, unit: string) =>
  formatUnitAmount(amount, unit, kitchenUnits(labels))

/** "3 porc. (450 g)"; whole dishes are counted in portions alone. */
export function portionsText(
  labels: Labels,
  amount: number,
  { portionPerCover: portion, portionUnit: unit }: Portioned,
  digits = 1,
): string {
  const text = amountText(labels, amount, unit)
  // Without a portion size above 0 there is nothing to divide by, so the amount stands alone.
  if (!portion || portion <= 0) return text
  // Number drops the zeros that toFixed adds: 450 / 150 gives "3.0" and then 3. 1000 / 150 gives
  // 6.7, or 6.67 with two digits.
  const n = Number((amount / portion).toFixed(digits))
  const portions = formatPlural(labels.BUFFET_PORTIONS_CNT, { n })
  return unit === 'porcja' ? portions : `${portions} (${text})`
}

/** "150 g na osobę · Ilu gości to bierze: 70%" */
export function shareText(labels: Labels, item: BuffetPlanItem): string {
  // A missing take rate counts as 100, and 100 isn't mentioned. A portion of 0 is still told,
  // since only null and undefined leave it out.
  const { portionPerCover, portionUnit, takeRate } = item
  return joined(
    portionPerCover !== null &&
      portionPerCover !== undefined &&
      `${amountText(labels, portionPerCover, portionUnit)} ${labels.BUFFET_PER_COVER_SHORT}`,
    (takeRate ?? 100) !== 100 && `${labels.BUFFET_TAKE}: ${takeRate}%`,
  )
}

/** How far it has come, or what it costs as long as nobody has made it. */
export function statusText(labels: Labels, item: BuffetPlanItem): string {
  const { delivered, deliveredByName, status, doneByName, hasRecipe } = item
  // The order of the checks decides: a delivered dish says so even when it is closed, and a closed
  // one no longer says that it is ready. Costs are left for dishes with a recipe that aren't done.
  if (delivered) {
    return deliveredByName
      ? `${labels.BUFFET_ON_TABLE}: ${deliveredByName}`
      : labels.BUFFET_ON_TABLE
  }
  if (item.closed) return ''
  if (status === 'done') return joined(labels.BUFFET_READY_TO_CARRY, doneByName)
  if (!hasRecipe) return ''
  return joined(
    `${labels.BUFFET_COST_PER_COVER}: ${money(item.costPerCover)}`,
    `${labels.BUFFET_COST_ALL} ${money(item.costTotal)}`,
    shareText(labels, item),
  )
}

/** What the pot still holds, which the restaurant's guests eat from as well. */
export function potText(labels: Labels, { potLeft, reservedForBuffet }: BuffetPlanItem): string {
  if (potLeft === null || potLeft === undefined) return ''
  // Null, text that is no number and negative values all become 0, which selects the shorter text.
  // With 10 left and 6 reserved, 4 are free.
  const g = Math.max(0, Number(reservedForBuffet) || 0)
  const text = g
    ? formatPlural(labels.POT_CHIP_CNT, { n: potLeft, g, f: Math.max(0, potLeft - g) })
    : formatPlural(labels.BUFFET_PORTIONS_CNT, { n: potLeft })
  return `${labels.BUFFET_IN_POT}: ${text}`
}

export function refillSummary(labels: Labels, item: BuffetPlanItem): string {
  return joined(
    item.refillDoneQty > 0 && refilledText(labels, item),
    item.refillPending.length > 0 && labels.BUFFET_REFILL_PENDING,
    item.closed && labels.BUFFET_CLOSED,
  )
}

export const refilledText = (labels: Labels, item: BuffetPlanItem) =>
  `${labels.BUFFET_REFILL_OUT}: +${portionsText(labels, item.refillDoneQty, item)}`

/** The kitchen knows a draft as something that may still change. */
export const draftText = (labels: Labels, { role }: Duties) =>
  role === 'kitchen' ? labels.BUFFET_PLAN_DRAFT_KITCHEN : labels.BUFFET_PLAN_DRAFT
