import { roundMoney } from '../../src/core/money.ts'

/** How many percent of the whole; 0 of nothing. */
export function shareOf(part: number, whole: number): number {
  return whole ? roundMoney((part / whole) * 100) : 0
}
