import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { formatNumber } from '@/core/i18n/numbers'
import type { VenueChannels } from '@/core/session/channels'
import type { DeviceLocateReply } from './records'

/** For a venue that hasn't drawn its own circle (metres). */
const usualFence = { radiusM: 200, toleranceMaxM: 500 }

const platformNames: Partial<Record<string, string>> = {
  windows: 'Windows',
  mac: 'Mac',
  android: 'Android',
  ios: 'iPhone / iPad',
}

/** An inexact position still counts as inside, up to a limit. */
export function isInVenue(
  { distanceM, accuracyM = 0 }: DeviceLocateReply,
  fence: VenueChannels['staffGeofence'],
): boolean {
  const { radiusM, toleranceMaxM } = fence ?? usualFence
  return distanceM !== undefined && distanceM <= radiusM + Math.min(accuracyM, toleranceMaxM)
}

/** "57 m", "150 m", "1,2 km": nobody walks by the metre. */
export function distanceText(metres: number): string {
  if (metres < 100) return `${Math.round(metres)} m`
  if (metres < 1000) return `${Math.round(metres / 10) * 10} m`
  const km = metres / 1000
  return `${formatNumber(km, { max: km < 10 ? 1 : 0 })} km`
}

export function deviceName({ native, model, platform }: DeviceLocateReply, labels: Labels): string {
  if (native) return model || labels.LOCATE_DEVICE
  return joined(labels.LOCATE_WEB, platformNames[platform ?? ''])
}

/** How far away a device is, or why nobody knows. */
export function locateReplyText(reply: DeviceLocateReply, labels: Labels): string {
  if (reply.error === 'unsupported') return labels.LOCATE_WEB_NO_POS
  if (reply.error === 'denied') return labels.LOCATE_DENIED
  if (reply.lat === undefined) return labels.LOCATE_OFF
  const { distanceM, accuracyM } = reply
  const withDistance = (label: string, metres?: number) =>
    metres === undefined ? '' : label.replace('%s', () => distanceText(metres))
  return joined(
    withDistance(labels.LOCATE_FROM_VENUE, distanceM),
    withDistance(labels.LOCATE_ACCURACY, accuracyM),
  )
}
