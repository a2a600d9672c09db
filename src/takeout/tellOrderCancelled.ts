import { showNotice } from '@/components/notices/notices'
import type { Labels } from '@/core/i18n/labels'

/** Whoever makes or packs an order has to know at once that nobody waits for it any more. */
export function tellOrderCancelled(labels: Labels, pickupCode = '') {
  const order = pickupCode && `#${pickupCode}`
  showNotice({
    kind: 'order-cancelled',
    hook: 'kds-cancelled',
    text: `${labels.KDS_ORDER_CANCELLED} ${order}`.trim(),
    color: 'error',
    timeout: 10_000,
  })
}
