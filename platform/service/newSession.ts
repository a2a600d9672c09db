/*
 * Creates a seated session with a fresh id, no lines and its flags down. Given fields are spread
 * last, so they replace the defaults, the id included, and even an explicit undefined wins.
 */
import { newId } from '../server/world.ts'
import type { TableSession } from './records.ts'

/** A party that has just sat down. */
export function newSession(
  objectType: TableSession['objectType'],
  given: Partial<TableSession> = {},
): TableSession {
  return {
    id: newId(),
    objectType,
    status: 'seated',
    openedAt: new Date().toISOString(),
    lines: [],
    splitCount: 0,
    closedBills: [],
    issuedBills: [],
    billNames: {},
    billMethods: {},
    receiptIssued: false,
    serviceChargePct: 0,
    tipQuickAmounts: [5, 10, 20],
    appGuests: 0,
    loyaltyReward: false,
    needsCleaning: false,
    callsWaiter: false,
    asksForBill: false,
    wantsPaperReceipt: false,
    ...given,
  }
}
