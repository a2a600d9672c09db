import type { LabelKey } from '@/core/i18n/labels'
import type { Supplier } from './records'

/** As people read a week. Suppliers' days are counted from 0, Sunday. */
export const weekdays: readonly { day: number; label: LabelKey }[] = [
  { day: 1, label: 'DOW_MON' },
  { day: 2, label: 'DOW_TUE' },
  { day: 3, label: 'DOW_WED' },
  { day: 4, label: 'DOW_THU' },
  { day: 5, label: 'DOW_FRI' },
  { day: 6, label: 'DOW_SAT' },
  { day: 0, label: 'DOW_SUN' },
]

/** "0,1" is Sunday and Monday. */
export function readDeliveryDays(stored: string | null | undefined): number[] {
  return (stored ?? '')
    .split(',')
    .filter((part) => part.trim())
    .map(Number)
    .filter((day) => Number.isInteger(day))
}

export function writeDeliveryDays(days: readonly number[]): string {
  return days.toSorted((a, b) => a - b).join()
}

export function supplierAddress({ street, postalCode, city }: Supplier): string {
  const town = [postalCode, city].filter(Boolean).join(' ')
  return [street, town].filter(Boolean).join(', ')
}

const weights = [6, 5, 7, 2, 3, 4, 5, 6, 7]

/**
 * Whether a Polish tax number can't be right: documents find their supplier by it. Those of other
 * countries aren't judged.
 */
export function isWrongNip(typed: string): boolean {
  const text = typed.trim().toUpperCase()
  if (!text || (/^[A-Z]{2}/.test(text) && !text.startsWith('PL'))) return false
  const digits = [...text.replace(/\D/g, '')].map(Number)
  const sum = weights.reduce((all, weight, place) => all + weight * (digits[place] ?? 0), 0)
  return digits.length !== 10 || sum % 11 !== digits[9]
}
