import type { PaymentMethod } from '../records'

/** How a waiter can take money at the table. */
export const payMethods = ['cash', 'card', 'blik', 'mixed'] as const

export type PayMethod = (typeof payMethods)[number]

export const payMethodLabels = {
  cash: 'PAY_CASH',
  card: 'PAY_CARD',
  blik: 'PAY_BLIK',
  mixed: 'PAY_MIXED',
} as const

/** Guests also pay in their application, which no waiter can choose for them. */
export function payMethodOf(method: PaymentMethod | string | undefined): PayMethod | undefined {
  return payMethods.find((known) => known === method)
}

/** A receipt says cash or not cash, and nothing that was printed can be changed. */
export function isCashKind(method: PaymentMethod | string): boolean {
  return method === 'cash' || method === 'mixed'
}
