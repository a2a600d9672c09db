/*
 * Splits what the fiscal receipts of a period add up to by method of payment, and shows the cash
 * share of each day. Receipts are first narrowed to those printed or waiting, and the days left
 * feed both views, so they rest on the same receipts. Cash is summed directly; the rest of each
 * receipt goes to its cashless method.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { PaymentMixReport } from '../../src/stats/records.ts'
import { receiptsOfDay } from '../fiscal/printer.ts'
import type { Receipt } from '../fiscal/receiptRecord.ts'
import { daysOf } from '../schedule/scheduleState.ts'
import type { Endpoint, StaffCall } from '../server/endpoint.ts'
import { owners } from '../venue/rights.ts'
import { periodOf } from './period.ts'
import { shareOf } from './share.ts'

/** What the venue rang up on a till of its own says nothing about how guests paid. */
function isOwnPrint({ status }: Receipt): boolean {
  return status === 'printed' || status === 'waiting'
}

/** What isn't cash in a mixed payment went over the card terminal. */
function cashlessMethod({ method = 'card' }: Receipt): string {
  // A cash receipt is named card here too, but only its part beyond cash is booked there, which is
  // 0 when cash covered it all. A receipt without a method counts as card.
  return method === 'mixed' || method === 'cash' ? 'card' : method
}

const cashOf = (receipts: readonly Receipt[]) => sumMoney(receipts.map(({ cash }) => cash))
const totalOf = (receipts: readonly Receipt[]) => sumMoney(receipts.map(({ total }) => total))

function paymentMix(call: StaffCall): PaymentMixReport {
  const { venue } = call
  // Days without such a receipt are dropped, so they show no empty row.
  const days = daysOf(periodOf(call))
    .toReversed()
    .map((day) => ({ day, receipts: receiptsOfDay(venue, day).filter(isOwnPrint) }))
    .filter(({ receipts }) => receipts.length)
  const all = days.flatMap(({ receipts }) => receipts)
  const total = totalOf(all)
  const amounts = new Map([['cash', cashOf(all)]])
  for (const receipt of all) {
    const method = cashlessMethod(receipt)
    // A mixed receipt of 100 with 40 in cash leaves 60 for the card; the 40 are already in the
    // cash sum.
    const amount = receipt.total - receipt.cash
    // Rounded at each step so that tails of fractions don't pile up over many receipts.
    amounts.set(method, roundMoney((amounts.get(method) ?? 0) + amount))
  }
  // Methods that come to nothing are left out, cash included, and the largest stands first.
  return {
    receipts: all.length,
    byMethod: [...amounts]
      .filter(([, amount]) => amount > 0)
      .sort(([, one], [, other]) => other - one)
      .map(([method, amount]) => ({ method, amount, pct: shareOf(amount, total) })),
    byDay: days.map(({ day, receipts }) => {
      const [sum, cash] = [totalOf(receipts), cashOf(receipts)]
      return { day, total: sum, cash, cashPct: shareOf(cash, sum) }
    }),
  }
}

export const paymentMixEndpoints: Endpoint[] = [owners('GET', '/stats/payment-mix', paymentMix)]
