import { plainDigits } from '@/core/i18n/numbers'

interface NumberBounds {
  min?: number
  max?: number
}

/** Finer differences are crumbs of binary arithmetic. */
const crumb = 1e-9

/** The number in a text written by hand, with a comma or a point and maybe blanks: "1 234,5". */
export function parseTypedNumber(text: string): number | null {
  const plain = text.replace(/\s/g, '').replace(',', '.')
  const number = Number(plain)
  return plain && Number.isFinite(number) ? number : null
}

export function withinBounds(
  number: number,
  { min = -Infinity, max = Infinity }: NumberBounds,
): number {
  return roundTo(4, Math.min(Math.max(number, min), max))
}

/** "1,50" with two decimals; a finer number shows all it has: "1,555". */
export function format(number: number, decimals?: number): string {
  const fits = decimals !== undefined && isSame(number, roundTo(decimals, number))
  const least = fits ? decimals : 0
  return plainDigits(roundTo(4, number), least, Math.max(4, least)).replace('.', ',')
}

/** The number one tap of plus (1) or minus (-1) away, as fine as the step: 0.3 and 0.1 give 0.4. */
export function stepFrom(start: number, step: number, direction: 1 | -1): number {
  const decimals = String(step).split('.')[1]?.length ?? 0
  return roundTo(decimals, start + direction * step)
}

export function isSame(one: number, other: number): boolean {
  return Math.abs(one - other) < crumb
}

/**
 * Whether more keys may still make a good number of the text: it is empty, ends before its first
 * digit, or is the 2 of a 25 where 10 is the least.
 */
export function isUnfinished(text: string, { min = -Infinity }: NumberBounds): boolean {
  const number = parseTypedNumber(text)
  return number === null ? /^\s*-?[.,]?\s*$/.test(text) : number < min
}

function roundTo(decimals: number, number: number): number {
  // Adding 0 turns the -0 of a tiny negative number into 0.
  return Number(plainDigits(number, 0, decimals)) + 0
}
