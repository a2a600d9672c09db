import { sumMoney } from '../../../src/core/money.ts'
import type { Venue } from '../../server/world.ts'
import { bookOf } from './visits.ts'

interface Uses {
  usesCount: number
  amountUsed: number
}

/** How many parties had each promotion or staff discount in the days behind, and what it took off. */
export function pastUses(venue: Venue): Map<string, Uses> {
  const uses = new Map<string, Uses>()
  for (const { lines } of bookOf(venue)) {
    const reduced = lines.filter(({ promotionId, cancelled }) => promotionId && !cancelled)
    for (const promotionId of new Set(reduced.map((line) => line.promotionId ?? ''))) {
      const { usesCount = 0, amountUsed = 0 } = uses.get(promotionId) ?? {}
      const own = reduced.filter((line) => line.promotionId === promotionId)
      const amounts = own.map(({ discount }) => discount)
      const amount = sumMoney([amountUsed, ...amounts])
      uses.set(promotionId, { usesCount: usesCount + 1, amountUsed: amount })
    }
  }
  return uses
}
