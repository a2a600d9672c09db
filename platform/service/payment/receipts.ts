import type { ReceiptLine } from '../../../src/fiscal/records.ts'
import { fiscalNameLimit, shortenForReceipt } from '../../../src/menu/names/receiptName.ts'
import { serviceCharge } from '../../../src/waiter/bills/sessionBills.ts'
import { lineValue } from '../../../src/waiter/orderLines.ts'
import type { PaymentMethod, ReceiptSummary } from '../../../src/waiter/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { nextReceiptNumber, printerOf, printReceipt } from '../../fiscal/printer.ts'
import { findDish } from '../../menu/menu.ts'
import { newId, type Venue } from '../../server/world.ts'
import { settingsOf } from '../../venue/settings.ts'
import type { Change } from '../changes.ts'
import { chargesOf } from './charges.ts'
import { placeOf } from '../tables/places.ts'
import type { SessionLine, TableSession } from '../records.ts'

/** What stands on one receipt. */
interface Paper {
  number: number
  lines: SessionLine[]
  service: number
  total: number
}

/**
 * The receipts that these lines stand on, oldest first. The service is charged on all of them
 * together: a later receipt carries what the earlier ones leave of it.
 */
function papersOf(venue: Venue, lines: readonly SessionLine[]): Paper[] {
  const { serviceChargePct } = chargesOf(venue)
  const numbers = new Set(lines.flatMap(({ receiptNo }) => receiptNo ?? []))
  let passed = 0
  return [...numbers]
    .sort((a, b) => a - b)
    .map((number) => {
      const own = lines.filter(({ receiptNo }) => receiptNo === number)
      const value = sumMoney(own.map(lineValue))
      const charged = serviceCharge(passed, serviceChargePct)
      passed = sumMoney([passed, value])
      const service = roundMoney(serviceCharge(passed, serviceChargePct) - charged)
      return { number, lines: own, service, total: sumMoney([value, service]) }
    })
}

/** What guests pay beside their dishes. */
interface ReceiptFee {
  name: string
  value: number
}

/** Prints one receipt for the lines that have none yet. Where all have one, nothing comes out. */
export function issueReceipt(
  change: Change,
  session: TableSession,
  lines: readonly SessionLine[],
  method: PaymentMethod | undefined,
  /** Of an order that is taken away; at a table there is the service. */
  takeoutFees?: readonly ReceiptFee[],
) {
  const { venue, user } = change
  const fresh = lines.filter(({ receiptNo }) => receiptNo === undefined)
  if (fresh.length === 0) return
  const number = nextReceiptNumber(venue)
  for (const line of fresh) line.receiptNo = number
  const paper = papersOf(venue, lines).at(-1)
  if (!paper) return
  const fees = takeoutFees ?? [{ name: serviceName(venue), value: paper.service }]
  const items = [
    ...paper.lines.map((line) => receiptLine(venue, line)),
    ...fees.filter(({ value }) => value > 0).map(feeLine),
  ]
  printReceipt(change, {
    number,
    total: sumMoney(items.map(({ value }) => value)),
    ...originOf(venue, session, fresh),
    method,
    paidMethod: method === 'card' || method === 'blik' ? 'card' : 'cash',
    issuedById: user?.id,
    issuedByName: user?.firstName,
    items,
  })
}

function feeLine({ name, value }: ReceiptFee): ReceiptLine {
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

const printedVat = (own: string | null) =>
  (['A', 'B', 'C', 'D', 'E'] as const).find((code) => code === own) ?? 'B'

function receiptLine(venue: Venue, line: SessionLine): ReceiptLine {
  const { item, category } = findDish(venue, line.menuItemId)
  const longest = fiscalNameLimit(settingsOf(venue).fiscalPrinterModel)
  return {
    id: line.id,
    name: shortenForReceipt(line.name, longest),
    qty: line.qty,
    unitPrice: line.unitPrice,
    discount: line.discountMinor / 100,
    value: lineValue(line),
    vatCode: item.isAlcohol ? 'A' : printedVat(item.vatCode ?? category.vatCode),
    plu: item.fiscalCode,
  }
}

/** Who the receipt is for: a table or one of its bills, a bar stool, or somebody at the counter. */
function originOf(venue: Venue, session: TableSession, lines: readonly SessionLine[]) {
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

/**
 * Notes how these lines were paid and what the drawer got for them; the rest of a mixed payment went
 * over the card.
 */
export function notePayment(
  venue: Venue,
  lines: readonly SessionLine[],
  method: PaymentMethod | undefined,
  cash: number,
) {
  let left = cash
  for (const receipt of printerOf(venue).receipts) {
    if (!lines.some(({ receiptNo }) => receiptNo === receipt.number)) continue
    receipt.method = method ?? receipt.method
    receipt.cash = Math.min(receipt.total, left)
    left = roundMoney(left - receipt.cash)
  }
}

function serviceName(venue: Venue): string {
  return `Serwis ${chargesOf(venue).serviceChargePct}%`
}

/** The receipts of these lines as the waiter reads them out. */
export function receiptSummaries(
  venue: Venue,
  session: TableSession,
  lines: readonly SessionLine[],
): ReceiptSummary[] {
  return papersOf(venue, lines).map(({ number, lines: own, service, total }) => ({
    label: [`Paragon ${number}`, ...billNames(session, own)].join(' · '),
    lines: [
      ...own.map((line) => ({
        qty: line.qty,
        name: line.name,
        portionName: line.portionName,
        seatNo: line.billNo,
        total: lineValue(line),
      })),
      ...(service ? [{ qty: 1, name: serviceName(venue), total: service }] : []),
    ],
    total,
  }))
}

/** A bill that was added to after its receipt has two papers, and is handed over as one. */
export function joinSummaries(summaries: readonly ReceiptSummary[]): ReceiptSummary {
  return {
    label: summaries.map(({ label }) => label).join(', '),
    lines: summaries.flatMap(({ lines }) => lines),
    total: sumMoney(summaries.map(({ total }) => total)),
  }
}

function billNames({ billNames: names }: TableSession, lines: readonly SessionLine[]): string[] {
  const billNos = new Set(lines.flatMap(({ billNo }) => billNo ?? []))
  return [...billNos].map((billNo) => names[billNo] || `Rachunek ${billNo}`)
}
