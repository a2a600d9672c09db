/*
 * Keeps each venue's corrections in one list and picks out or adds up those of a single receipt.
 * Entries are tied to a receipt by its id alone.
 */
import type { CorrectionEntry } from '../../src/fiscal/corrections/records.ts'
import { stateOf, type Venue } from '../server/world.ts'
import type { Receipt } from './receiptRecord.ts'

/** What was given back of a receipt, which itself stays as it was printed. */
export interface Correction extends Omit<CorrectionEntry, 'lines'> {
  /**
   * This and the creation time, creator id and service amount are for use on the server; entryOf
   * drops them from the register's answer.
   */
  receiptId: string
  createdAt: string
  createdById: string
  lines: { receiptItemId: string; name: string; qty: number }[]
  serviceGrosze: number
}

/** Oldest first. */
export const correctionsOf = stateOf((_venue: Venue): Correction[] => [])

export function correctionsFor(venue: Venue, { id }: Pick<Receipt, 'id'>): Correction[] {
  return correctionsOf(venue).filter(({ receiptId }) => receiptId === id)
}

export function correctedGrosze(venue: Venue, receipt: Pick<Receipt, 'id'>): number {
  return correctionsFor(venue, receipt).reduce((sum, { grossGrosze }) => sum + grossGrosze, 0)
}
