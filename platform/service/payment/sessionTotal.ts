import { sumMoney } from '../../../src/core/money.ts'
import { serviceCharge } from '../../../src/waiter/bills/sessionBills.ts'
import { orderTotal } from '../../../src/waiter/orderLines.ts'
import type { Venue } from '../../server/world.ts'
import { isTakeout, takeoutTotal } from '../../takeout/orders.ts'
import { chargesOf } from './charges.ts'
import type { TableSession } from '../records.ts'

/**
 * What a party pays in all, paid or not, as its receipts say it: no tip, but every charge. Whose
 * order is cancelled pays nothing.
 */
export function sessionTotal(venue: Venue, session: TableSession): number {
  if (session.status === 'cancelled') return 0
  if (isTakeout(session)) return takeoutTotal(session)
  const { lines } = session
  const bills = [...new Set(lines.map(({ billNo }) => billNo))]
  const { serviceChargePct } = chargesOf(venue)
  return sumMoney(
    bills.flatMap((bill) => {
      const value = orderTotal(lines.filter(({ billNo }) => billNo === bill))
      return [value, serviceCharge(value, serviceChargePct)]
    }),
  )
}
