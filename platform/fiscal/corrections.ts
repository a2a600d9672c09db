/*
 * Serves what can be corrected of a receipt, the posting of a correction, and the register of a
 * month. A posted correction is checked against what remains of the receipt at that moment before
 * it reaches bookCorrection, so a refused request leaves no entry. The register reads the same
 * book that the bookings write to.
 */
import type {
  CorrectableReceipt,
  CorrectionEntry,
  CorrectionRegister,
  ReceiptCorrection,
} from '../../src/fiscal/corrections/records.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, listOf, numberOf, textOf } from '../server/inputs.ts'
import type { Venue } from '../server/world.ts'
import { dayLater, venueDay } from '../venue/clock.ts'
import { bookCorrection, correctable } from './correcting.ts'
import { correctionsOf, type Correction } from './correctionBook.ts'
import { findReceipt } from './receipts.ts'
import { fiscalManagers } from './rights.ts'

/** How many pieces of each line; refused when somebody has given them back already. */
function chosenLines(open: CorrectableReceipt, lines: ReceiptCorrection['lines']) {
  const chosen = new Map<string, number>()
  for (const { receiptItemId, qty } of listOf(lines)) {
    const line = open.lines.find((one) => one.receiptItemId === receiptItemId)
    // A line named twice is refused, not added up: with 2 remaining, two entries of 2 would each
    // pass the check below.
    if (!line || chosen.has(line.receiptItemId)) throw new Refusal(400, 'BAD_REQUEST')
    if (numberOf(qty, 1) > line.remainingQty) throw new Refusal(409, 'CORRECTION_TOO_MUCH')
    chosen.set(line.receiptItemId, qty)
  }
  // Without this an empty list would book a correction that has no lines.
  if (chosen.size === 0) throw new Refusal(400, 'BAD_REQUEST')
  return chosen
}

function correct(call: StaffCall<ReceiptCorrection>) {
  const { venue, params, body } = call
  const receipt = findReceipt(venue, params.id)
  if (receipt.status === 'waiting') throw new Refusal(409, 'KSEF_RECEIPT_NOT_OK')
  // The arguments are worked out before the call, so a refusal by one of these checks comes before
  // anything is booked.
  const cashPaidOut = bookCorrection(call, receipt, {
    chosen: chosenLines(correctable(venue, receipt), body.lines),
    kind: choiceOf(body.kind, ['return', 'complaint', 'mistake']),
    reason: textOf(body.reason),
    refundMethod: choiceOf(body.refundMethod, ['cash', 'none']),
    protocolSigned: body.protocolSigned === true,
    stockBack: body.stockBack === true,
  })
  return { cashPaidOut }
}

/**
 * The underscored names exist only to keep those fields out of `entry`. Lines lose their
 * receiptItemId as well.
 */
function entryOf(correction: Correction): CorrectionEntry {
  const {
    receiptId: _receipt,
    createdAt: _at,
    createdById: _by,
    serviceGrosze: _service,
    ...entry
  } = correction
  return { ...entry, lines: entry.lines.map(({ name, qty }) => ({ name, qty })) }
}

/** The month that begins with this day, up to today when it still runs. */
function registerOf(venue: Venue, from: string): CorrectionRegister {
  const isFirst = /^\d{4}-\d{2}-01$/.test(from)
  if (!isFirst) throw new Refusal(400, 'DATE_RANGE_INVALID')
  const month = from.slice(0, 7)
  // No month is longer than 31 days, so this lands in the next one: 2024-02-01 leads to
  // 2024-03-03, cut to 2024-03-01. The day before that, 2024-02-29, becomes `to`.
  const nextMonth = `${dayLater(from, 31).slice(0, 7)}-01`
  // The month is judged by the venue's calendar, not by the UTC date in createdAt, which can
  // differ around midnight. The book is oldest first, so reversing puts the newest on top.
  const rows = correctionsOf(venue)
    .filter(({ createdAt }) => venueDay(venue, new Date(createdAt)).startsWith(month))
    .toReversed()
    .map(entryOf)
  return {
    from,
    to: dayLater(nextMonth, -1),
    count: rows.length,
    totalGrosze: rows.reduce((sum, { grossGrosze }) => sum + grossGrosze, 0),
    rows,
  }
}

export const correctionEndpoints: Endpoint[] = [
  fiscalManagers('GET', '/fiscal/receipts/:id/correctable', ({ venue, params }) =>
    correctable(venue, findReceipt(venue, params.id)),
  ),

  fiscalManagers<ReceiptCorrection>('POST', '/fiscal/receipts/:id/corrections', correct),

  fiscalManagers('GET', '/fiscal/corrections', ({ venue, query }) =>
    registerOf(venue, query.get('from') ?? `${venueDay(venue).slice(0, 7)}-01`),
  ),
]
