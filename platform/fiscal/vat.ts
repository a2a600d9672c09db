/*
 * Takes the tax out of prices that already include it, and adds up receipt lines by the letter of
 * their rate.
 */
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { vatRates } from '../menu/vatRates.ts'
import type { Receipt } from './receiptRecord.ts'

/**
 * A letter that isn't in the table counts as 0%, so no tax is found in it.
 */
export function rateOf(letter: string): number {
  return vatRates.find(({ code }) => code === letter)?.pct ?? 0
}

/** The tax within a gross amount. */
export function taxIn(gross: number, letter: string): number {
  const rate = rateOf(letter)
  // At 8%, a gross of 108 holds 108 × 8 / 108 = 8 of tax.
  return roundMoney((gross * rate) / (100 + rate))
}

/** What was sold at each rate, by its letter. */
export function grossByLetter(receipts: readonly Receipt[]) {
  const lines = receipts.flatMap(({ items }) => items)
  const letters = [...new Set(lines.map(({ vatCode }) => vatCode))].sort()
  return letters.map((letter) => {
    const own = lines.filter(({ vatCode }) => vatCode === letter)
    return { letter, gross: sumMoney(own.map(({ value }) => value)) }
  })
}
