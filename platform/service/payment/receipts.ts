import { serviceCharge } from '../../../src/waiter/bills/sessionBills.ts'
import { lineValue } from '../../../src/waiter/orderLines.ts'
import type { PaymentMethod, ReceiptSummary } from '../../../src/waiter/records.ts'
import { roundMoney, sumMoney } from '../../../src/core/money.ts'
import { nextReceiptNumber, printerOf, printReceipt } from '../../fiscal/printer.ts'
import type { Venue } from '../../server/world.ts'
import type { Change } from '../changes.ts'
import { chargesOf } from './charges.ts'
import { paidBy, receiptContent, type ReceiptFee } from './receiptContent.ts'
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
  printReceipt(change, {
    number,
    ...receiptContent(venue, session, paper.lines, fees),
    ...paidBy(method),
    issuedById: user?.id,
    issuedByName: user?.firstName,
  })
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
