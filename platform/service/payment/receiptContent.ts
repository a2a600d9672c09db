/*
 * Builds the data of one receipt, which `issueReceipt` spreads into its call to the printer. Order
 * lines and fees become rows of the same stored shape, and the total is summed from those rows, so
 * the two agree. Where the order came from is read off the session, and how it was paid is worked
 * out apart from the rest, from the method alone.
 */
import { fiscalNameLimit, shortenForReceipt } from '../../../src/menu/names/receiptName.ts'
import { sumMoney } from '../../../src/core/money.ts'
import { lineValue } from '../../../src/waiter/orderLines.ts'
import type { PaymentMethod } from '../../../src/waiter/records.ts'
import type { StoredReceiptLine } from '../../fiscal/receiptRecord.ts'
import { findDish } from '../../menu/menu.ts'
import { newId, type Venue } from '../../server/world.ts'
import { settingsOf } from '../../venue/settings.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { placeOf } from '../tables/places.ts'
import type { TakeoutDetails } from '../../takeout/records.ts'

/** What guests pay beside their dishes. */
export interface ReceiptFee {
  name: string
  value: number
}

/** What is charged with an order that is taken away. */
export function takeoutFees({ packagingTotal, bagFee, deliveryFee }: TakeoutDetails): ReceiptFee[] {
  // An absent charge becomes 0 here, and `receiptContent` drops rows of 0, so an order with only a
  // bag fee of 1 gets a single fee row.
  return [
    { name: 'Opakowania', value: packagingTotal ?? 0 },
    { name: 'Torba', value: bagFee ?? 0 },
    { name: 'Dostawa', value: deliveryFee ?? 0 },
  ]
}

/** What a receipt says of what was sold, and to whom. */
export function receiptContent(
  venue: Venue,
  session: TableSession,
  lines: readonly SessionLine[],
  fees: readonly ReceiptFee[] = [],
) {
  // Fees come after the dishes. The filter also keeps out a service charge of 0, which
  // `issueReceipt` passes on where the venue charges none.
  const items = [
    ...lines.map((line) => receiptLine(venue, line)),
    ...fees.filter(({ value }) => value > 0).map(feeLine),
  ]
  const total = sumMoney(items.map(({ value }) => value))
  return { total, ...originOf(venue, session, lines), items }
}

/** The printer only tells cash from all else. */
export function paidBy(method: PaymentMethod | undefined) {
  // No method counts as cash and so does a mixed payment, while blik goes down as card. The exact
  // method is returned beside it, so that detail isn't lost.
  const isCash = method === undefined || method === 'cash' || method === 'mixed'
  const paidMethod = isCash ? ('cash' as const) : ('card' as const)
  return { method, paidMethod }
}

/**
 * `markup` is what tells a charge from a dish later: `sessionTotal` adds up the rows that carry it
 * to find what was charged at printing.
 */
function feeLine({ name, value }: ReceiptFee): StoredReceiptLine {
  return {
    id: newId(),
    name,
    qty: 1,
    unitPrice: value,
    discount: 0,
    value,
    vatCode: 'B',
    markup: true,
    plu: null,
  }
}

/**
 * Null and codes outside A to E both end up as B.
 */
const printedVat = (own: string | null) =>
  (['A', 'B', 'C', 'D', 'E'] as const).find((code) => code === own) ?? 'B'

/**
 * Alcohol is A whatever the dish or category says. Otherwise the dish's own code goes before the
 * category's, which is asked only when the dish has none. The discount is turned from hundredths
 * into the unit of the prices: 250 becomes 2.5.
 */
function receiptLine(venue: Venue, line: SessionLine): StoredReceiptLine {
  const { menuItemId, qty, optionIds, portionFactor } = line
  const { item, category } = findDish(venue, menuItemId)
  const longest = fiscalNameLimit(settingsOf(venue).fiscalPrinterModel)
  return {
    id: line.id,
    name: shortenForReceipt(line.name, longest),
    qty,
    unitPrice: line.unitPrice,
    discount: line.discountMinor / 100,
    value: lineValue(line),
    ordered: { menuItemId, qty, optionIds, portionFactor },
    vatCode: item.isAlcohol ? 'A' : printedVat(item.vatCode ?? category.vatCode),
    plu: item.fiscalCode,
  }
}

/** Who the receipt is for: a table or one of its bills, a bar stool, or somebody at the counter. */
function originOf(venue: Venue, session: TableSession, lines: readonly SessionLine[]) {
  // The counter has to be asked about first, because it is a takeout channel too and the next
  // check would catch it.
  const { takeout, objectType, splitCount } = session
  if (takeout?.channel === 'counter') return { source: 'counter' as const }
  if (takeout) return { source: 'takeout' as const, channel: takeout.channel }
  const { tableLabel, barLabel } = placeOf(venue, session)
  return {
    source: 'table' as const,
    tableLabel: tableLabel ?? barLabel,
    ...(objectType === 'bar' && { objectType }),
    ...(splitCount > 0 && { splitCount, billNo: lines[0]?.billNo }),
  }
}
