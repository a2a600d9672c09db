/*
 * Works out what can still be given back of a receipt and books corrections against it. What
 * remains is derived each time from the corrections already in the venue's register, so the
 * receipt itself isn't changed. A booking prices the chosen pieces from that state, adds an entry
 * to the register, and only then puts goods back in stock or takes cash from the drawer.
 * Cancelling a paid order runs the same path for each of its receipts. The booking takes
 * quantities as given, so callers have to keep them within what remains.
 */
import { correctionValue, lineRefund } from '../../src/fiscal/corrections/correctionValue.ts'
import type {
  CorrectableReceipt,
  CorrectionEntry,
  ReceiptCorrection,
} from '../../src/fiscal/corrections/records.ts'
import { newId, type Venue } from '../server/world.ts'
import type { Change } from '../service/changes.ts'
import type { TableSession } from '../service/records.ts'
import { goodsIn, putBack } from '../stock/goods.ts'
import { stockChanged } from '../stock/stockChanges.ts'
import { channelsOf } from '../venue/channels.ts'
import { correctionsFor, correctionsOf } from './correctionBook.ts'
import { clockText } from './device.ts'
import { cashInDrawer, moveCash } from './drawer.ts'
import { printerOf } from './printer.ts'
import type { Receipt, StoredReceiptLine } from './receiptRecord.ts'
import { taxIn } from './vat.ts'

/**
 * Receipts hold decimal amounts, corrections whole grosze. Rounding is needed because 1.1 * 100
 * gives 110.00000000000001.
 */
const grosze = (amount: number) => Math.round(amount * 100)

/** At a table the service is charged on everything together; what a bag costs is a line of its own. */
const isService = ({ source }: Receipt, { markup }: StoredReceiptLine) =>
  source === 'table' && markup === true

/** A receipt with what can still be given back of it. */
export function correctable(venue: Venue, receipt: Receipt): CorrectableReceipt {
  const { id, number, receiptNo, createdAt, issuedByName, items } = receipt
  // Everything given back before, which the sums below take off each line and the service.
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
      .map(({ id: receiptItemId, name, qty, value }) => {
        // Summed over all earlier corrections: of 3 pieces with two corrections of 1 each,
        // correctedQty is 2 and remainingQty 1.
        const correctedQty = given
          .filter((line) => line.receiptItemId === receiptItemId)
          .reduce((sum, line) => sum + line.qty, 0)
        // A value of 10.00 for 3 pieces gives a unit price of 333, and three of those make 999, so
        // the exact value of the line is passed on beside it.
        return {
          receiptItemId,
          name,
          qty,
          // What a piece was sold for: a discount is off already.
          unitPriceGrosze: Math.round(grosze(value) / qty),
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

/** False when the printer doesn't open the drawer, or knows of too little cash in it. */
function payOut(venue: Venue, amount: number): boolean {
  // Both checks come before moveCash, so a refusal leaves the count as it was. Any fault stops the
  // payout, even the unconfirmed one with which checkPrints still allows printing.
  const isThere = channelsOf(venue).drawerAvailable && !printerOf(venue).fault
  if (!isThere || cashInDrawer(venue) < amount) return false
  moveCash(venue, -amount)
  return true
}

function goodsComeBack(change: Change, receipt: Receipt, chosen: ReadonlyMap<string, number>) {
  // Lines without `ordered` have no goods to return. The quantity ordered is replaced by the one
  // chosen, so giving back 1 of 3 returns the goods of 1.
  const returned = receipt.items.flatMap(({ id, ordered }) => {
    const qty = chosen.get(id)
    return ordered && qty ? [{ ...ordered, qty }] : []
  })
  putBack(change.venue, goodsIn(change.venue, returned))
  stockChanged(change)
}

/**
 * The request's fields, except that lines become a map by receipt item id, and refundMethod has
 * the register's type so that refundOrder can pass on how the receipt was paid.
 */
interface Booking extends Omit<ReceiptCorrection, 'lines' | 'refundMethod'> {
  /** Pieces of each line of the receipt. */
  chosen: ReadonlyMap<string, number>
  refundMethod: CorrectionEntry['refundMethod']
}

/** Writes it into the register and gives the money back; false when the drawer stayed shut. */
export function bookCorrection(change: Change, receipt: Receipt, booking: Booking): boolean {
  const { venue, user } = change
  const { chosen, kind, reason, refundMethod, protocolSigned, stockBack } = booking
  // Read before the push below, or this correction would count among the earlier ones and lower
  // its own remainder.
  const open = correctable(venue, receipt)
  const { service, total } = correctionValue(open, chosen)
  const lines = open.lines.flatMap((line) => {
    const qty = chosen.get(line.receiptItemId)
    return qty ? [{ ...line, qty, gross: lineRefund(line, qty) }] : []
  })
  // Gross is in grosze here while taxIn gets the decimal amount, hence the division. A line
  // without a VAT code is taxed as 'B', like the service.
  const taxOf = ({ receiptItemId, gross }: (typeof lines)[number]) =>
    taxIn(gross / 100, receipt.items.find(({ id }) => id === receiptItemId)?.vatCode ?? 'B')
  // The sum starts from the tax in the returned service, which isn't among the lines and would
  // otherwise be left out.
  const tax = lines.reduce((sum, line) => sum + taxOf(line), taxIn(service / 100, 'B'))
  correctionsOf(venue).push({
    id: newId(),
    receiptId: receipt.id,
    kind,
    grossGrosze: total,
    vatGrosze: grosze(tax),
    serviceGrosze: service,
    documentRef: open.documentRef,
    refundMethod,
    lines: lines.map(({ receiptItemId, name, qty }) => ({ receiptItemId, name, qty })),
    reason,
    createdAt: new Date().toISOString(),
    createdById: user?.id ?? '',
    createdByName: user?.firstName ?? '',
    soldByName: receipt.issuedByName,
    protocolSigned,
  })
  if (stockBack) goodsComeBack(change, receipt, chosen)
  // The entry stands by now, so false says that no cash left the drawer, not that the correction
  // failed. Any method other than cash gives false too.
  return refundMethod === 'cash' && payOut(venue, total / 100)
}

/** An order that was paid is cancelled: all of it goes back, the way it came. */
export function refundOrder(change: Change, { lines }: TableSession, reason: string): boolean {
  // A session line's receiptNo is compared with `number` of a receipt, not with the field of the
  // same name there. The set keeps a receipt from being picked twice when many lines share it.
  const numbers = new Set(lines.map(({ receiptNo }) => receiptNo))
  const receipts = printerOf(change.venue).receipts.filter(({ number }) => numbers.has(number))
  const moved = receipts.map((receipt) => {
    // Pieces given back earlier are skipped: of 3 with 1 returned, 2 are booked.
    const left = correctable(change.venue, receipt).lines.filter(({ remainingQty }) => remainingQty)
    return bookCorrection(change, receipt, {
      chosen: new Map(left.map(({ receiptItemId, remainingQty }) => [receiptItemId, remainingQty])),
      kind: 'return',
      reason,
      refundMethod: receipt.paidMethod,
      protocolSigned: false,
      stockBack: false,
    })
  })
  // The booking is done in the map above because `every` stops at the first false, which would
  // leave later receipts unbooked. Without receipts the answer is true.
  return moved.every(Boolean)
}
