import type { RestockItem, RestockStatus } from './restock/records'

/** How a watched dish stands: the first of these that applies. */
export function restockStatus(item: Omit<RestockItem, 'status'>): RestockStatus {
  const { isAvailable, direct, stockMonitored, portions, criticalPortions, minPortions } = item
  if (!isAvailable) return 'disabled'
  if (direct) return 'direct'
  if (!stockMonitored) return 'off'
  if (portions === null) return 'na'
  if (portions <= criticalPortions) return 'critical'
  return portions <= minPortions ? 'low' : 'ok'
}
