import { roundMoney } from '../../src/core/money.ts'

/** How many percent of the whole; 0 of nothing. */
export function shareOf(part: number, whole: number): number {
  return whole ? roundMoney((part / whole) * 100) : 0
}

/** To a tenth; 0 of nothing. */
export function averageOf(numbers: readonly number[]): number {
  const total = numbers.reduce((sum, one) => sum + one, 0)
  return numbers.length ? Math.round((total / numbers.length) * 10) / 10 : 0
}
