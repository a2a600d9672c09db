/*
 * Puts one order into the short texts of its card: how it leaves, how far it is, how its guest was
 * checked and what is in it. Nothing is kept here; the labels come in with each call.
 */
import {
  mdiBagPersonalOutline,
  mdiMopedOutline,
  mdiShoppingOutline,
  mdiSilverwareForkKnife,
} from '@mdi/js'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { aggregatorLabel } from '../aggregators'
import { isFromAggregator, keptLines, tabOf, type TakeoutTab } from '../orderState'
import type { TakeoutOrder } from '../records'

export const tabLooks = {
  here: { label: 'SERVE_HERE', icon: mdiSilverwareForkKnife },
  togo: { label: 'SERVE_TOGO', icon: mdiShoppingOutline },
  pickup: { label: 'COUNTER_TAB_PICKUP', icon: mdiBagPersonalOutline },
  delivery: { label: 'COUNTER_TAB_DELIVERY', icon: mdiMopedOutline },
} as const satisfies Record<TakeoutTab, { label: string; icon: string }>

/** How the order leaves the counter. */
export function channelText(labels: Labels, order: TakeoutOrder): string {
  // A platform's order that is picked up goes to that platform's courier, so the text names the
  // platform and not the tab.
  if (order.channel === 'pickup' && isFromAggregator(order)) {
    return fillText(labels.AGG_COURIER_OF, { '%s': aggregatorLabel(labels, order.provider) })
  }
  return labels[tabLooks[tabOf(order)].label]
}

/**
 * Whatever is neither 'preparing' nor 'ready' reads as placed, even 'delivering'.
 */
export function statusText(labels: Labels, { status, channel }: TakeoutOrder): string {
  if (status === 'preparing') return labels.TAKEOUT_STATUS_PREPARING
  if (status !== 'ready') return labels.TAKEOUT_STATUS_PLACED
  return channel === 'delivery' ? labels.TAKEOUT_STATUS_READY_HANDOVER : labels.TAKEOUT_STATUS_READY
}

/**
 * An order without any method reads as checked by hand, so ask only about one that has been
 * checked.
 */
export function checkText(labels: Labels, { pickupVerifyMethod }: TakeoutOrder): string {
  if (pickupVerifyMethod === 'qr') return labels.PICKUP_VERIFIED_QR
  if (pickupVerifyMethod === 'pin') return labels.PICKUP_VERIFIED_PIN
  return labels.PICKUP_VERIFIED_MANUAL
}

/** "1× Żurek, 2× Kompot" */
export function linesText(order: TakeoutOrder): string {
  return keptLines(order)
    .map(({ qty, name }) => `${qty}× ${name}`)
    .join(', ')
}
