/*
 * Serves receipts from two sources: the printer's own list and the past ones rebuilt from the book
 * of visits. findReceipt, receiptNumbered and latestReceipts join the two, so the endpoints
 * needn't know where a receipt came from. What is sent as a receipt goes through listed, and
 * specOf adds the details to it. A retry changes the stored receipt, while the copy endpoints only
 * run their checks.
 */
import type { FiscalReceipt } from '../../src/fiscal/records.ts'
import type { FiscalReceiptSpec } from '../../src/fiscal/receipts/records.ts'
import { roundMoney } from '../../src/core/money.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import type { Venue } from '../server/world.ts'
import { bookOf } from '../stats/book/visits.ts'
import { correctedGrosze } from './correctionBook.ts'
import { checkPrints, clockText } from './device.ts'
import { comesOut, printerOf } from './printer.ts'
import { findPastReceipt, pastReceipts } from './pastReceipts.ts'
import type { Receipt } from './receiptRecord.ts'
import { receiptPicture } from './receiptPicture.ts'
import { grossByLetter, taxIn } from './vat.ts'

/**
 * Needs an entry for each status of Receipt, or stateOfReceipt no longer type-checks. To the
 * outside, a waiting receipt is an 'error'.
 */
const printerStates = { printed: 'ok', waiting: 'error', plu: 'plu', emerg: 'emerg' } as const

export const stateOfReceipt = ({ status }: Pick<Receipt, 'status'>) => printerStates[status]

export function findReceipt(venue: Venue, id: unknown): Receipt {
  // The book is asked first, as it gives undefined for an id that it doesn't know; findById then
  // has the last word.
  return findPastReceipt(venue, id) ?? findById(printerOf(venue).receipts, id)
}

/** For an order that stands on it; missing when it was never printed. */
export function receiptNumbered(venue: Venue, number: number): Receipt | undefined {
  const own = printerOf(venue).receipts.find((receipt) => receipt.number === number)
  return own ?? findPastReceipt(venue, `receipt-${number}`)
}

/** The newest first; from the book of visits as many as are missing. */
function latestReceipts(venue: Venue, count: number): Receipt[] {
  // A copy, so the pushes below don't reach the printer's list.
  const receipts = printerOf(venue).receipts.toReversed()
  // The set drops repeated days but keeps their order. pop takes them from the end, so the book
  // has to run from the oldest day to the newest.
  const days = [...new Set(bookOf(venue).map(({ day }) => day))]
  // Whole days are added, so there may be more than asked for: 98 of its own and a day of 30 make
  // 128 when 100 are wanted. The caller cuts the surplus.
  while (receipts.length < count && days.length) {
    receipts.push(...pastReceipts(venue, days.pop() ?? '').toReversed())
  }
  return receipts
}

function listed(venue: Venue, receipt: Receipt): FiscalReceipt {
  // These fields are for use inside. A receipt can have paper while it still counts as waiting,
  // and sending that would contradict its status.
  const { items: _items, paper: _paper, cash: _cash, isPicture: _picture, ...shown } = receipt
  // receiptNo is what comesOut sets once the print is known, so a waiting receipt can't be copied.
  // A mixed payment is shown as such, although the printer only knows cash or card.
  return {
    ...shown,
    paidMethod: receipt.method === 'mixed' ? receipt.method : receipt.paidMethod,
    status: stateOfReceipt(receipt),
    correctedGrosze: correctedGrosze(venue, receipt),
    canCopy: receipt.receiptNo !== null,
  }
}

function specOf(venue: Venue, receipt: Receipt): FiscalReceiptSpec {
  const { isPicture = false, issuedByName, buyerName, items } = receipt
  return {
    ...listed(venue, receipt),
    issuedByName,
    buyerName,
    items: items.map(({ name, qty, unitPrice, discount, value, vatCode, markup }) => ({
      name,
      qty,
      unitPrice,
      discount,
      value,
      vatCode,
      markup: markup ? 'bill' : undefined,
    })),
    vatBreakdown: grossByLetter([receipt]).map(({ letter, gross }) => {
      // Net is the gross less the tax, so each row adds up: 108 with 8 of tax leaves 100.
      const vat = taxIn(gross, letter)
      return { code: letter, net: roundMoney(gross - vat), vat, gross }
    }),
    hasImage: isPicture,
  }
}

/** Asks the printer first: what is on paper isn't printed again. */
function retry({ venue, params, publish }: StaffCall) {
  const receipt = findReceipt(venue, params.id)
  // Nothing is left to do, so no events are published and repeating the call does no harm.
  if (receipt.status !== 'waiting') return { adopted: true }
  const { fault } = printerOf(venue)
  // Has to be read before comesOut, which puts the receipt on paper and would make this true every
  // time.
  const adopted = receipt.paper !== undefined
  // A fault stops only what still has to be printed. After FISCAL_ERR_UNCONFIRMED the receipt
  // already has its paper, so it is taken over under its old number even while the fault lasts.
  if (fault && !adopted) throw new Refusal(409, fault)
  comesOut(venue, receipt)
  publish('fiscal.receipt_recovered', { number: receipt.number })
  publish('fiscal.pending_changed')
  return { adopted }
}

function checkCopy({ venue, params }: StaffCall) {
  const { status, receiptNo } = findReceipt(venue, params.id)
  // Comes before the check of the number, so that an emergency receipt gets its own reason whether
  // or not it has one.
  if (status === 'emerg') throw new Refusal(409, 'FISCAL_COPY_EMERGENCY')
  if (!receiptNo) throw new Refusal(409, 'FISCAL_COPY_NOT_AVAILABLE')
}

export const receiptEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/receipts', ({ venue, query }) => {
    // A limit that is missing, zero or not a number becomes 100.
    const limit = Number(query.get('limit')) || 100
    return latestReceipts(venue, limit)
      .filter(({ buyerNip }) => query.get('nip') !== '1' || buyerNip)
      .slice(0, limit)
      .map((receipt) => listed(venue, receipt))
  }),

  staff('GET', '/fiscal/receipts/:id/spec', ({ venue, params }) =>
    specOf(venue, findReceipt(venue, params.id)),
  ),

  staff('GET', '/fiscal/receipts/:id/image', ({ venue, params }) => {
    const receipt = findReceipt(venue, params.id)
    if (!receipt.isPicture) throw new Refusal(404, 'NOT_FOUND')
    return { dataUrl: receiptPicture(venue, receipt, clockText(venue, receipt.createdAt)) }
  }),

  staff('POST', '/fiscal/receipts/:id/retry', retry),

  staff('POST', '/fiscal/receipts/:id/copy', (call) => {
    checkPrints(call, 'novitus')
    checkCopy(call)
  }),

  staff('POST', '/fiscal/posnet/receipts/:id/copy', (call) => {
    checkPrints(call, 'posnet')
    checkCopy(call)
  }),

  staff('POST', '/fiscal/device/copy-last', (call) => checkPrints(call, 'novitus')),

  staff('POST', '/fiscal/posnet/copy-last', (call) => checkPrints(call, 'posnet')),
]
