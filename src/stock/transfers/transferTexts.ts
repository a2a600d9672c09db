import { clockText, formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import { sumMoney } from '@/core/money'
import type { StockTransfer, StockTransferLine } from './records'
import { zlotyText } from '../moneyTexts'
import { stockQuantityText } from '../unitLabels'

/** Between whom the goods went, as this venue sees it. */
export function directionText(labels: Labels, transfer: StockTransfer): string {
  const { direction, fromVenueName, toVenueName } = transfer
  return direction === 'out'
    ? fillText(labels.TRANSFER_OUT, { '%s': toVenueName })
    : fillText(labels.TRANSFER_IN, { '%s': fromVenueName })
}

/** Its number, day, author and size; the printed heading says between whom it went, too. */
export function transferDetails(labels: Labels, transfer: StockTransfer, direction = ''): string {
  const { number, date, createdAt, createdByName, lines } = transfer
  return joined(
    fillText(labels.TRANSFER_DOC, { '%d': String(number) }),
    `${formatDay(date)} ${clockText(createdAt)}`.trim(),
    direction,
    createdByName,
    formatPlural(labels.ITEMS_CNT, { n: lines.length }),
  )
}

/** Each venue reads the quantity in its own unit. */
export function lineQuantity(
  labels: Labels,
  { direction }: StockTransfer,
  { qty, unit, toQty, toUnit }: StockTransferLine,
): string {
  return direction === 'out'
    ? stockQuantityText(labels, qty, unit)
    : stockQuantityText(labels, toQty, toUnit)
}

/** Where a card was made because there had been none of the good. */
export function newCardText(
  labels: Labels,
  { direction }: StockTransfer,
  { createdCard }: StockTransferLine,
): string {
  if (!createdCard) return ''
  return direction === 'out' ? labels.TRANSFER_NEW_CARD : labels.TRANSFER_NEW_CARD_HERE
}

/** What left the venue in a month, and what came to it. */
export function transferTotals(labels: Labels, transfers: readonly StockTransfer[]) {
  const sum = (wanted: StockTransfer['direction']) => {
    const values = transfers
      .filter(({ direction }) => direction === wanted)
      .map(({ totalValue = 0 }) => totalValue)
    return zlotyText(sumMoney(values))
  }
  return [
    `${labels.TRANSFER_TOTAL_OUT}: ${sum('out')}`,
    `${labels.TRANSFER_TOTAL_IN}: ${sum('in')}`,
  ]
}
