import { round3 } from '@/core/money'
import type { PackageUnit } from '../units'

/** A good that may be passed on, as the screen that opens the dialog knows it. */
export interface TransferRow {
  productId: string
  name: string
  unit: PackageUnit
  /** On hand here. */
  available: number
  /** What came with the delivery that is passed on, and what of it has gone to others already. */
  arrived?: number
  transferred?: number
}

/** A venue that may receive goods. */
export interface TransferTarget {
  id: string
  name: string
}

/** How much of one good goes to each venue; an empty field is null. */
export type RowPlan = Partial<Record<string, number | null>>

/** What would leave here altogether. */
export function plannedTotal(plan: RowPlan): number {
  return round3(Object.values(plan).reduce<number>((sum, qty) => sum + (qty ?? 0), 0))
}

/** What of a delivery hasn't been passed on, or what is on hand. */
function whatIsLeft({ arrived, transferred = 0, available }: TransferRow): number {
  return arrived === undefined ? available : arrived - transferred
}

/** How much one venue may get while the others get what is planned for them. */
export function mostFor(row: TransferRow, plan: RowPlan, targetId: string): number {
  const limit = Math.max(0, round3(Math.min(row.available, whatIsLeft(row))))
  const elsewhere = plannedTotal({ ...plan, [targetId]: null })
  return Math.max(0, round3(limit - elsewhere))
}

export function staysHere(row: TransferRow, plan: RowPlan): number {
  return Math.max(0, round3(whatIsLeft(row) - plannedTotal(plan)))
}

/** The good once a load of it has left. */
export function afterTransfer(
  row: TransferRow,
  lines: readonly { productId: string; qty: number }[],
): TransferRow {
  const qty = lines.find(({ productId }) => productId === row.productId)?.qty ?? 0
  const { arrived, transferred = 0, available } = row
  return {
    ...row,
    available: round3(available - qty),
    ...(arrived !== undefined && { transferred: round3(transferred + qty) }),
  }
}

/** What one tap of plus adds. */
export function transferStep(unit: PackageUnit): number {
  if (unit === 'kg' || unit === 'l') return 0.5
  return unit === 'g' || unit === 'ml' ? 100 : 1
}
