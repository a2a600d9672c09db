import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { formatUnitAmount } from '@/core/i18n/units'
import { weekdaysText } from '@/core/i18n/weekdays'
import { kitchenUnits } from '@/station/stationTexts'
import type { PrepTask } from './records'

/** "2,5 kg", "3 porcje", "1 garnek"; empty when there is no quantity. */
export function prepQuantityText(
  labels: Labels,
  quantity: number | null | undefined,
  unit: string | null | undefined,
): string {
  if (quantity === null || quantity === undefined) return ''
  if (unit === 'porcja') return formatPlural(labels.PORTIONS_CNT, { n: quantity })
  if (unit === 'garnek') return formatPlural(labels.POTS_CNT, { n: quantity })
  return formatUnitAmount(quantity, unit, kitchenUnits(labels))
}

/** What is to be made of it: so much, or up to so much. */
export function taskQuantityText(
  labels: Labels,
  { quantity, targetQty, unit }: Pick<PrepTask, 'quantity' | 'targetQty' | 'unit'>,
): string {
  if (quantity !== null) return prepQuantityText(labels, quantity, unit)
  const target = prepQuantityText(labels, targetQty, unit || 'porcja')
  return target && fillText(labels.PREP_TOPUP_TO, { '{qty}': target })
}

/** "na otwarcie", "2 godz. przed otwarciem"; empty without minutes. */
export function beforeOpenText(labels: Labels, minutes: number | null | undefined): string {
  if (minutes === null || minutes === undefined) return ''
  if (minutes === 0) return labels.PREP_AT_OPEN
  const isWholeHours = minutes % 60 === 0
  const time = isWholeHours
    ? `${minutes / 60} ${labels.PREP_HOURS_SHORT}`
    : `${minutes} ${labels.PREP_MINUTES_SUFFIX}`
  return `${time} ${labels.PREP_BEFORE_OPEN_SUFFIX}`
}

/** On which days it is made: "Poniedziałek, Środa". */
export function prepDaysText(labels: Labels, weekdays: string | null | undefined): string {
  return weekdays?.trim() ? weekdaysText(labels, weekdays) : labels.PREP_EVERYDAY
}
