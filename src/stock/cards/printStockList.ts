/*
 * Prints the stock cards as tables under the labels of their groups. Groups and cards are passed
 * on in the order in which they come, so what is urgent stays on top.
 */
import type { Labels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import { printGroupedTables } from '@/device/print/papers/printGroupedTables'
import { cardShownPrice, isCardAlarm, isLegacyPrice } from '../cardState'
import { deviceDayText } from '../deviceDayText'
import { polishMoney } from '../moneyTexts'
import type { StockProduct } from '../records'
import { stockQuantityText } from '../unitLabels'
import type { CardGroup } from './cardGroups'

/** The list on paper, as it is grouped and searched on the screen. */
export function printStockList(labels: Labels, groups: readonly CardGroup[], now: number) {
  // The cells must stay in the order of the headings passed to printGroupedTables below, for
  // nothing but position ties them together.
  const rowOf = (card: StockProduct) => {
    const { name, quantity, minQuantity, unit, unitPrice } = card
    const legacy = isLegacyPrice(card) ? ` (${labels.PRICE_LEGACY_BASIS})` : ''
    // A minimum of 0 counts as none and prints a dash. The value is rounded after multiplying, and
    // without a numeric unitPrice it is passed on as null, not as 0.
    return {
      cells: [
        name,
        stockQuantityText(labels, quantity, unit),
        minQuantity ? stockQuantityText(labels, minQuantity, unit) : '—',
        deviceDayText(card.expiryDate) || '—',
        card.supplierName || card.supplier || '—',
        polishMoney(cardShownPrice(card)) + legacy,
        polishMoney(typeof unitPrice === 'number' ? roundMoney(unitPrice * quantity) : null),
      ],
      alarm: isCardAlarm(card, now),
    }
  }
  printGroupedTables(
    labels.NAV_PRODUCTS,
    new Date(now).toLocaleDateString('pl-PL'),
    [
      labels.PROD_NAME,
      labels.PROD_QUANTITY,
      labels.PROD_MIN_SHORT,
      labels.PROD_EXPIRY,
      labels.PROD_SUPPLIER,
      `${labels.PROD_PRICE_SHORT} (${labels.PRICE_GROSS})`,
      labels.PURCH_VALUE_COST,
    ],
    groups.map(({ label, cards }) => ({ heading: label, rows: cards.map(rowOf) })),
    [1, 2, 5, 6],
    labels.PROD_PRINT,
  )
}
