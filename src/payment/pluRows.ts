import { compareNames } from '@/core/i18n/nameOrder'
import { roundMoney, sumMoney } from '@/core/money'

export interface PluSheetLine {
  menuItemId?: string
  name: string
  qty: number
  unitPrice: number
  /** Off the whole line, in minor units. */
  discountMinor?: number
}

interface PluRow {
  /** Under which the separate till knows the dish. */
  code?: string
  name: string
  qty: number
  total: number
}

/** What to punch, one row for each dish; those that the till doesn't know come last. */
export function pluRows(
  lines: readonly PluSheetLine[],
  codes: ReadonlyMap<string, string>,
): PluRow[] {
  const dishes = new Map<string, PluRow>()
  for (const { menuItemId, name, qty, unitPrice, discountMinor = 0 } of lines) {
    const dish = menuItemId ? `id ${menuItemId}` : `name ${name}`
    const row = dishes.get(dish) ?? { code: codes.get(menuItemId ?? ''), name, qty: 0, total: 0 }
    const value = roundMoney(unitPrice * qty - discountMinor / 100)
    dishes.set(dish, { ...row, qty: row.qty + qty, total: sumMoney([row.total, value]) })
  }
  return [...dishes.values()].sort(byCode)
}

function byCode(a: PluRow, b: PluRow): number {
  if (!a.code || !b.code) return Number(!a.code) - Number(!b.code)
  return compareNames(a.code, b.code)
}
