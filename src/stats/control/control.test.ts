/*
 * Checks two helpers: one merges losses from several lists into a row per person, the other sets
 * the cash share that makes a day stand out.
 */
import { expect, test } from 'vitest'
import type { DiscountsReport } from '../records'
import { lostByPerson } from './lostByPerson'
import { strikingCashShare } from './paymentFacts'

test('whoever gave away most comes first, and what nobody signed for is one row', () => {
  const kasia = { userId: 'kasia', name: 'Kasia' }
  const report = {
    discounts: {
      byWaiter: [
        { ...kasia, total: 0.1 },
        { name: 'Samoobsługa', total: 5 },
      ],
    },
    fullyFree: { byWaiter: [{ ...kasia, value: 0.2 }] },
    cancellations: {
      byWaiter: [{ name: 'Kiosk', value: 7 }],
      stockLeftNoWriteoff: { byWaiter: [{ userId: 'ewa', name: 'Ewa', value: 90 }] },
    },
  } as DiscountsReport
  const none = { discount: 0, free: 0, cancelled: 0, afterUse: 0 }
  // Both entries without a userId share the empty key and keep the first name. The order goes by
  // discount, free and cancelled: 12, then 0.3, then 0, because Ewa's 90 of afterUse doesn't count
  // towards it.
  expect(lostByPerson(report)).toEqual([
    { ...none, userId: '', name: 'Samoobsługa', discount: 5, cancelled: 7 },
    { ...none, ...kasia, discount: 0.1, free: 0.2 },
    { ...none, userId: 'ewa', name: 'Ewa', afterUse: 90 },
  ])
})

test('a day stands out by its cash only beside the others of the period', () => {
  const cash = { method: 'cash', amount: 30, pct: 30 }
  // 30 + 20 = 50; without a cash entry the share starts from 0.
  expect(strikingCashShare({ receipts: 1, byMethod: [cash], byDay: [] })).toBe(50)
  expect(strikingCashShare({ receipts: 1, byMethod: [], byDay: [] })).toBe(20)
})
