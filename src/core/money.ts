/**
 * An amount to the cent, halves going up as on a receipt. Products such as 8.575 lie a hair below
 * the half in binary; taking 15 significant digits first puts them back where people see them.
 */
export function roundMoney(amount: number): number {
  return Math.round(Number((amount * 100).toPrecision(15))) / 100
}

/** A quantity to the thousandth, halves going up: a gram of a kilogram. */
export function round3(quantity: number): number {
  return Math.round(Number((quantity * 1000).toPrecision(15))) / 1000
}

/** The sum of amounts, counted in cents so that no crumbs add up. */
export function sumMoney(amounts: readonly number[]): number {
  return amounts.reduce((cents, amount) => cents + Math.round(roundMoney(amount) * 100), 0) / 100
}
