/*
 * Turns the menu board into a printed report, with one section for each category and one row for
 * each dish, in the board's own order. Prices go through the caller's formatter.
 */
import { dateFormat } from '@/core/i18n/formatters'
import type { Labels } from '@/core/i18n/labels'
import { printReport } from '@/device/print/papers/printReport'
import { formatAllergens } from '../allergens'
import type { MenuBoard } from '../records'

/** The whole menu on paper, with what is off sale today. */
export function printMenu(labels: Labels, menu: MenuBoard, money: (amount: number) => string) {
  // The cells of each row follow this order, and the 3 in numericCols is the price counted from
  // zero, so a column can't be moved here alone.
  const columns = [
    labels.MENU_ITEM_NAME,
    labels.ITEM_DESCRIPTION,
    labels.ITEM_ALLERGENS,
    labels.MENU_ITEM_PRICE,
  ]
  const sections = menu.map(({ name, items }) => ({
    heading: name,
    columns,
    numericCols: [3],
    rows: items.map((item) => [
      item.name,
      item.description ?? '',
      formatAllergens(labels, item.allergens),
      money(item.price),
    ]),
  }))
  const today = dateFormat('pl-PL', {}).format(new Date())
  printReport(labels.OPS_MENU, today, sections, labels.PRINT_PDF)
}
