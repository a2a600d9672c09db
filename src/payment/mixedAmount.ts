import { roundMoney } from '@/core/money'
import { parseSpokenNumber } from '@/device/spokenNumbers/parseSpokenNumber'
import { parseTypedNumber } from '../components/fields/numberEntry'

/** The amount that somebody typed or said: "1 000,5", "trzydzieści złotych". */
export function readMixedAmount(text: string): number | null {
  const amount = parseTypedNumber(text) ?? parseSpokenNumber(text)
  return amount === null ? null : roundMoney(amount)
}

/** What is left of the amount due; nothing when the part is more than that. */
export function restOf(due: number, part: number | null): number | null {
  return part === null || part < 0 || part > due ? null : roundMoney(due - part)
}

/** As people type it: no symbol, no groups. */
export function writeMixedAmount(amount: number | null): string {
  return amount === null ? '' : amount.toFixed(2).replace('.', ',')
}
