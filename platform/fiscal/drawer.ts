/*
 * Counts the cash in the drawer, moves it, and logs each opening by hand, for both printer
 * families under their own paths. The cash isn't stored as one figure: it is the float plus the
 * cash of printed receipts, and every movement changes the float alone. Each endpoint checks that
 * the printer is reachable before it touches that state.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { newId, type Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { checkReachable, families } from './device.ts'
import { printerOf } from './printer.ts'
import { fiscalManagers } from './rights.ts'

/** By the printer's own counter: it only knows what it printed, and what it was told. */
export function cashInDrawer(venue: Venue): number {
  const { float, countedOn, receipts } = printerOf(venue)
  // Receipts that aren't on paper are unknown to the printer, and those from business days before
  // countedOn are left out. A float of 300 with receipts of 40 and 36 gives 376.
  const printed = receipts.filter(
    ({ paper, createdAt }) => paper && businessDay(venue, new Date(createdAt)) >= countedOn,
  )
  return sumMoney([float, ...printed.map(({ cash }) => cash)])
}

/** Below 0 for cash that is taken out. */
export function moveCash(venue: Venue, amount: number) {
  const printer = printerOf(venue)
  // The float may drop below 0 while the drawer doesn't: with a float of 300 and 200 from sales,
  // taking out 400 leaves -100 here and 100 inside.
  printer.float = roundMoney(printer.float + amount)
}

/** A `CashMovement`, as far as anybody can trust it. */
type AnyMovement = Partial<Record<'direction' | 'amount' | 'all', unknown>>

function move({ venue, body }: StaffCall<AnyMovement>) {
  const direction = choiceOf(body.direction, ['in', 'out'])
  const isAll = body.all === true
  if (isAll && direction === 'in') throw new Refusal(400, 'FISCAL_CASH_ALL_OUT_ONLY')
  const inside = cashInDrawer(venue)
  const amount = isAll ? inside : roundMoney(Number(body.amount))
  // Written as a negation because text that is no number becomes NaN, for which `amount <= 0`
  // would be false. Taking everything from an empty drawer is refused here too.
  if (!(amount > 0)) throw new Refusal(400, 'FISCAL_CASH_AMOUNT')
  if (direction === 'out' && amount > inside) throw new Refusal(409, 'FISCAL_CASH_TOO_MUCH')
  moveCash(venue, direction === 'in' ? amount : -amount)
  return { cash: cashInDrawer(venue) }
}

export const drawerEndpoints: Endpoint[] = families.flatMap(({ family, base }) => [
  staff('POST', `${base}/drawer`, (call) => {
    checkReachable(call, family)
    // Added at the front, which keeps the log newest first.
    const entry = { id: newId(), userName: call.user.firstName, at: new Date().toISOString() }
    printerOf(call.venue).drawerLog.unshift(entry)
  }),

  fiscalManagers('GET', `${base}/drawer/log`, (call) => {
    checkReachable(call, family)
    return printerOf(call.venue).drawerLog
  }),

  fiscalManagers('GET', `${base}/cash`, (call) => {
    checkReachable(call, family)
    return { cash: cashInDrawer(call.venue) }
  }),

  fiscalManagers<AnyMovement>('POST', `${base}/cash`, (call) => {
    checkReachable(call, family)
    return move(call)
  }),
])
