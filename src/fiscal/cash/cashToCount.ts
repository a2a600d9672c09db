import type { CashClose } from './records'

type OwnCash = Pick<CashClose, 'totals'> & { reconciliations: { expectedCash: number }[] }

/** Whether somebody holds more cash than they have counted so far. */
export function cashToCount({ totals: { cashExpected }, reconciliations }: OwnCash): boolean {
  if (!(cashExpected > 0)) return false
  const counted = reconciliations.map(({ expectedCash }) => Number(expectedCash) || 0)
  // Half a grosz is nothing that anybody can count.
  return counted.length === 0 || cashExpected > Math.max(...counted) + 0.005
}
