/*
 * Lets the sections of an order's dialog share one session and one payment through Vue's provide
 * and inject, without passing them down as props.
 */
import { inject, provide, type InjectionKey } from 'vue'
import type { Payment } from '../checkout/usePayment'
import type { OrderSession } from './useOrderSession'

/** What all sections of an order's dialog work on. */
interface OrderDialogParts {
  session: OrderSession
  payment: Payment
}

const partsKey: InjectionKey<OrderDialogParts> = Symbol('order dialog')

export function provideOrderDialog(parts: OrderDialogParts) {
  provide(partsKey, parts)
}

/**
 * Call it during setup, in a component beneath the one that provides the parts.
 */
export function useOrderDialog(): OrderDialogParts {
  const parts = inject(partsKey)
  if (!parts) throw new Error("Stands only within an order's dialog")
  return parts
}
