import { shallowRef } from 'vue'
import type { Labels } from '@/core/i18n/labels'
import { shownAmount, type ShownAmount } from '../shownAmount'
import type { LeftoverRow } from './leftoverRows'

/**
 * What somebody counts while guests go on eating. A number stays in the unit it was typed in, and
 * where nobody types, there is what the venue says now.
 */
export function useCountedAmounts(labels: Labels) {
  const typed = shallowRef<ReadonlyMap<string, { amount: ShownAmount; value: number | null }>>(
    new Map(),
  )

  const amountOf = ({ key, qty, unit }: LeftoverRow) =>
    typed.value.get(key)?.amount ?? shownAmount(labels, qty, unit)

  return {
    /** The unit of the row's field. */
    unitOf: (row: LeftoverRow) => amountOf(row).unit,
    /** What the row's field shows. */
    valueOf: (row: LeftoverRow) => (typed.value.get(row.key) ?? amountOf(row)).value,
    type(row: LeftoverRow, value: number | null) {
      typed.value = new Map(typed.value).set(row.key, { amount: amountOf(row), value })
    },
    /** What it means, in the unit of the goods; null for an empty field. */
    countedOf(row: LeftoverRow): number | null {
      const { amount, value } = typed.value.get(row.key) ?? {}
      return amount && value !== undefined ? amount.read(value) : row.qty
    },
    forget: () => (typed.value = new Map()),
  }
}
