/*
 * Works out the initial bearing of the great circle from venue to address and rounds it to an
 * eighth of a turn, so that word and arrow agree.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { DeliveryJob, DeliveryQueue } from '../records'

/**
 * Clockwise from north, because the position times 45 is the turn.
 */
const directions = [
  'DIR_N',
  'DIR_NE',
  'DIR_E',
  'DIR_SE',
  'DIR_S',
  'DIR_SW',
  'DIR_W',
  'DIR_NW',
] as const satisfies LabelKey[]

/** Which way the address lies from the venue: the word, and the arrow's turn from north. */
export function deliveryBearing(
  { latitude, longitude }: DeliveryQueue['venue'],
  { deliveryLat, deliveryLng }: Pick<DeliveryJob, 'deliveryLat' | 'deliveryLng'>,
): { label: (typeof directions)[number]; turn: number } | undefined {
  // A venue coordinate of 0 counts as not set.
  if (!latitude || !longitude) return undefined
  if (typeof deliveryLat !== 'number' || typeof deliveryLng !== 'number') return undefined
  const radians = (degrees: number) => (degrees * Math.PI) / 180
  const [here, there] = [radians(latitude), radians(deliveryLat)]
  const east = radians(deliveryLng - longitude)
  const angle = Math.atan2(
    Math.sin(east) * Math.cos(there),
    Math.cos(here) * Math.sin(there) - Math.sin(here) * Math.cos(there) * Math.cos(east),
  )
  // Just west of north, 356.5 degrees gives 8: the word wraps round to DIR_N, while the turn stays
  // 360.
  const eighths = Math.round((((angle * 180) / Math.PI + 360) % 360) / 45)
  return { label: directions[eighths % 8] ?? 'DIR_N', turn: eighths * 45 }
}
