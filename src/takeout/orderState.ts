import { sumMoney } from '../core/money'
import type { TakeoutLine, TakeoutOrder } from './records'

/** What is written on the boards' tabs. */
export type TakeoutTab = 'here' | 'togo' | 'pickup' | 'delivery'

/** The tabs in the order in which they lie. */
export const takeoutTabs: readonly TakeoutTab[] = ['here', 'togo', 'pickup', 'delivery']

export function tabOf({ channel, serveMode }: TakeoutOrder): TakeoutTab {
  return channel === 'counter' ? serveMode : channel
}

type Payment = Pick<TakeoutOrder, 'payment' | 'paidAt'>

function paysHere({ payment }: Payment): boolean {
  return payment === 'at_register' || payment === 'on_pickup'
}

/** Nobody gets an order that isn't paid. */
export function owesMoney(order: Payment): boolean {
  return paysHere(order) && !order.paidAt
}

/** The money lies in this venue's drawer or on its terminal. */
export function isPaidHere(order: Payment): boolean {
  return paysHere(order) && !!order.paidAt
}

export function lacksCheck({ needsPickupCheck, pickupVerifiedAt }: TakeoutOrder): boolean {
  return needsPickupCheck && !pickupVerifiedAt
}

/** It leaves the house in a bag. */
export function isBagged(order: TakeoutOrder): boolean {
  return tabOf(order) !== 'here'
}

export function isFromAggregator({ provider }: TakeoutOrder): boolean {
  return !!provider && provider !== 'own'
}

export function waitsForKitchen({ channel, status }: TakeoutOrder): boolean {
  return channel !== 'delivery' && (status === 'placed' || status === 'preparing')
}

/** Whoever stands at the counter can have it now. */
export function canHandOver(order: TakeoutOrder): boolean {
  return order.channel !== 'delivery' && order.status === 'ready' && !owesMoney(order)
}

/** Dishes, bag and delivery. */
export function amountOf({
  orderTotal,
  bagFee = 0,
  deliveryFee = 0,
}: Pick<TakeoutOrder, 'orderTotal' | 'bagFee' | 'deliveryFee'>): number {
  return sumMoney([orderTotal, bagFee, deliveryFee])
}

/** What somebody takes along: no cancelled dish. */
export function keptLines({ items }: Pick<TakeoutOrder, 'items'>): TakeoutLine[] {
  return items.filter(({ status }) => status !== 'cancelled')
}

export function isMade({ status }: TakeoutLine): boolean {
  return status === 'ready' || status === 'served'
}
