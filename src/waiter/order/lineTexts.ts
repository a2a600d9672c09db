import { fillText } from '@/core/i18n/fillText'
import { labelText, type Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { OrderLine, OrderLineOption } from '../records'

/** "sauce on the side, − onion" */
export function optionsText(options: readonly OrderLineOption[]): string {
  return options
    .map(({ optionName, removal }) => (removal ? `− ${optionName}` : optionName))
    .join(', ')
}

/** Reasons are people's own words or, when the server gives them, the key of a label. */
export function cancelReasonText(labels: Labels, reason: string): string {
  return /^[A-Z][A-Z0-9_]+$/.test(reason) ? labelText(labels, reason) : reason
}

/** How far away a guest was who ordered by phone. */
function distanceText(labels: Labels, metres: number): string {
  if (metres < 1000) {
    const tens = Math.max(10, Math.round(metres / 10) * 10)
    return fillText(labels.HELD_DIST_M, { '%s': String(tens) })
  }
  const kilometres = formatNumber(metres / 1000, { max: metres < 2000 ? 1 : 0 })
  return fillText(labels.HELD_DIST_KM, { '%s': kilometres })
}

/** Why a guest's line waits for the waiter. */
export function holdText(
  labels: Labels,
  { holdReason, guestDistanceM }: Pick<OrderLine, 'holdReason' | 'guestDistanceM'>,
): string {
  if (holdReason === 'stock') return labels.HOLD_STOCK_CHIP
  if (guestDistanceM === undefined) return labels.HELD_NO_LOCATION
  return distanceText(labels, guestDistanceM)
}
