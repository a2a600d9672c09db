import { correctionValue, lineRefund } from '../../src/fiscal/corrections/correctionValue.ts'
import type {
  CorrectableReceipt,
  CorrectionEntry,
  CorrectionRegister,
  ReceiptCorrection,
} from '../../src/fiscal/corrections/records.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, listOf, numberOf, textOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { goodsIn, putBack } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { channelsOf } from '../venue/channels.ts'
import { dayLater, venueDay } from '../venue/clock.ts'
import { correctionsFor, correctionsOf, type Correction } from './correctionBook.ts'
import { clockText } from './device.ts'
import { cashInDrawer, moveCash } from './drawer.ts'
import { printerOf } from './printer.ts'
import type { Receipt, StoredReceiptLine } from './receiptRecord.ts'
import { findReceipt } from './receipts.ts'
import { fiscalManagers } from './rights.ts'
import { taxIn } from './vat.ts'

const grosze = (amount: number) => Math.round(amount * 100)

/** At a table the service is charged on everything together; what a bag costs is a line of its own. */
const isService = ({ source }: Receipt, { markup }: StoredReceiptLine) =>
  source === 'table' && markup === true

function correctable(venue: Venue, receipt: Receipt): CorrectableReceipt {
  const { id, number, receiptNo, createdAt, issuedByName, items } = receipt
  const earlier = correctionsFor(venue, receipt)
  const given = earlier.flatMap(({ lines }) => lines)
  const service = items.find((line) => isService(receipt, line))
  return {
    receiptId: id,
    number,
    documentRef: receiptNo ? `Paragon fiskalny nr ${receiptNo}` : `Paragon nr ${number}`,
    saleDate: clockText(venue, createdAt),
    soldByName: issuedByName,
    lines: items
      .filter((line) => !isService(receipt, line))
      .map(({ id: receiptItemId, name, qty, unitPrice, value }) => {
        const correctedQty = given
          .filter((line) => line.receiptItemId === receiptItemId)
          .reduce((sum, line) => sum + line.qty, 0)
        return {
          receiptItemId,
          name,
          qty,
          unitPriceGrosze: grosze(unitPrice),
          valueGrosze: grosze(value),
          correctedQty,
          remainingQty: qty - correctedQty,
        }
      }),
    serviceCharge: service && {
      name: service.name,
      grossGrosze: grosze(service.value),
      returnedGrosze: earlier.reduce((sum, { serviceGrosze }) => sum + serviceGrosze, 0),
    },
  }
}

/** How many pieces of each line; refused when somebody has given them back already. */
function chosenLines(open: CorrectableReceipt, lines: ReceiptCorrection['lines']) {
  const chosen = new Map<string, number>()
  for (const { receiptItemId, qty } of listOf(lines)) {
    const line = open.lines.find((one) => one.receiptItemId === receiptItemId)
    if (!line || chosen.has(line.receiptItemId)) throw new Refusal(400, 'BAD_REQUEST')
    if (numberOf(qty, 1) > line.remainingQty) throw new Refusal(409, 'CORRECTION_TOO_MUCH')
    chosen.set(line.receiptItemId, qty)
  }
  if (chosen.size === 0) throw new Refusal(400, 'BAD_REQUEST')
  return chosen
}

/** False when the printer doesn't open the drawer, or knows of too little cash in it. */
function payOut(venue: Venue, amount: number): boolean {
  const isThere = channelsOf(venue).drawerAvailable && !printerOf(venue).fault
  if (!isThere || cashInDrawer(venue) < amount) return false
  moveCash(venue, -amount)
  return true
}

function goodsComeBack(call: StaffCall, receipt: Receipt, chosen: ReadonlyMap<string, number>) {
  const returned = receipt.items.flatMap(({ id, ordered }) => {
    const qty = chosen.get(id)
    return ordered && qty ? [{ ...ordered, qty }] : []
  })
  putBack(call.venue, goodsIn(call.venue, returned))
  stockChanged(call)
}

function correct(call: StaffCall<ReceiptCorrection>) {
  const { venue, user, params, body } = call
  const receipt = findReceipt(venue, params.id)
  if (receipt.status === 'waiting') throw new Refusal(409, 'KSEF_RECEIPT_NOT_OK')
  const open = correctable(venue, receipt)
  const chosen = chosenLines(open, body.lines)
  const reason = textOf(body.reason)
  const refundMethod = choiceOf(body.refundMethod, ['cash', 'none'])
  const { service, total } = correctionValue(open, chosen)
  const lines = open.lines.flatMap((line) => {
    const qty = chosen.get(line.receiptItemId)
    return qty ? [{ ...line, qty, gross: lineRefund(line, qty) }] : []
  })
  const taxOf = ({ receiptItemId, gross }: (typeof lines)[number]) =>
    taxIn(gross / 100, receipt.items.find(({ id }) => id === receiptItemId)?.vatCode ?? 'B')
  const tax = lines.reduce((sum, line) => sum + taxOf(line), taxIn(service / 100, 'B'))
  correctionsOf(venue).push({
    id: newId(),
    receiptId: receipt.id,
    kind: choiceOf(body.kind, ['return', 'complaint', 'mistake']),
    grossGrosze: total,
    vatGrosze: grosze(tax),
    serviceGrosze: service,
    documentRef: open.documentRef,
    refundMethod,
    lines: lines.map(({ receiptItemId, name, qty }) => ({ receiptItemId, name, qty })),
    reason,
    createdAt: new Date().toISOString(),
    createdById: user.id,
    createdByName: user.firstName,
    soldByName: receipt.issuedByName,
    protocolSigned: body.protocolSigned === true,
  })
  if (body.stockBack === true) goodsComeBack(call, receipt, chosen)
  return { cashPaidOut: refundMethod === 'cash' && payOut(venue, total / 100) }
}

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
  const nextMonth = `${dayLater(from, 31).slice(0, 7)}-01`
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
