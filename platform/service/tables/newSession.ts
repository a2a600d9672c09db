/*
 * Builds the record of a seated session with empty bills and no wishes. The given fields are
 * spread last, so they win over every default, even over id and status.
 */
import { newId } from '../../server/world.ts'
import type { TableSession } from '../records.ts'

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
    billNames: {},
    billMethods: {},
    appGuests: 0,
    loyaltyReward: false,
    needsCleaning: false,
    callsWaiter: false,
    asksForBill: false,
    wantsPaperReceipt: false,
    tipsPaid: 0,
    ...given,
  }
}
