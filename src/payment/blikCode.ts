/** Digits of the code that a guest reads off the bank's application; `PAY_BLIK_ASK` says it in words. */
export const blikCodeLength = 6

export function isBlikCode(code: unknown): code is string {
  return typeof code === 'string' && /^\d+$/.test(code) && code.length === blikCodeLength
}
