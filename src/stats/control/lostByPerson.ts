import { sumMoney } from '@/core/money'
import type { DiscountsReport } from '../records'

interface PersonLosses {
  /** Empty for all whom nobody knows. */
  userId: string
  name: string
  discount: number
  free: number
  cancelled: number
  afterUse: number
}

type Sum = 'discount' | 'free' | 'cancelled' | 'afterUse'

/** By how much each person's bills came out lower than the menu; whoever gave away most comes first. */
export function lostByPerson(report: DiscountsReport): PersonLosses[] {
  const people = new Map<string, PersonLosses>()
  function add(entry: { userId?: string; name: string }, sum: Sum, amount: number) {
    const { userId = '', name } = entry
    const person = people.get(userId) ?? {
      userId,
      name,
      discount: 0,
      free: 0,
      cancelled: 0,
      afterUse: 0,
    }
    people.set(userId, { ...person, [sum]: sumMoney([person[sum], amount]) })
  }
  const { discounts, fullyFree, cancellations } = report
  for (const entry of discounts.byWaiter) add(entry, 'discount', entry.total)
  for (const entry of fullyFree.byWaiter) add(entry, 'free', entry.value)
  for (const entry of cancellations.byWaiter) add(entry, 'cancelled', entry.value)
  for (const entry of cancellations.stockLeftNoWriteoff.byWaiter) {
    add(entry, 'afterUse', entry.value)
  }
  // What was cancelled after use is among the cancelled already.
  const given = ({ discount, free, cancelled }: PersonLosses) => discount + free + cancelled
  return [...people.values()].sort((one, other) => given(other) - given(one))
}
