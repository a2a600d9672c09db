import type { TakeoutStatus } from '@/takeout/records'

/** The kit's colour for a delivery's state; a new order has none. */
export function statusColor(status: TakeoutStatus): string | undefined {
  if (status === 'ready') return 'success'
  if (status === 'delivering') return 'info'
  return status === 'preparing' ? 'warning' : undefined
}
