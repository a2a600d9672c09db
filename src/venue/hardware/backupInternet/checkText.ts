/*
 * Turns the router's verdict on a new network into a message with a severity, and tells whether
 * the network was kept. The two agree: errors are given for just those results that isKept denies.
 */
import { fillPlaceholders } from '@/core/i18n/fillPlaceholders'
import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import type { BackupWifiCheck } from './records'

export interface Message {
  type: 'success' | 'warning' | 'error'
  text: string
}

/** What the router found when it tried the network, and what to do about it. */
export function checkMessage(labels: Labels, check?: BackupWifiCheck): Message {
  if (!check) return { type: 'success', text: labels.BACKUP_NET_SAVED }
  const { result, ssid, channel, similar } = check
  const fill = (label: string) =>
    fillPlaceholders(label, { s: ssid, d: channel === undefined ? '' : String(channel) })
  switch (result) {
    case 'ok':
      return { type: 'success', text: fill(labels.BACKUP_NET_CHECK_OK) }
    case 'key':
      return { type: 'error', text: fill(labels.BACKUP_NET_CHECK_KEY) }
    case 'dfs':
      return { type: 'error', text: fill(labels.BACKUP_NET_CHECK_DFS) }
    case 'not-found': {
      const nearly = similar && fillText(labels.BACKUP_NET_CHECK_SIMILAR, { '%s': similar })
      // Without a similar name the second part is undefined, and filter(Boolean) drops it together
      // with its space.
      const text = [fill(labels.BACKUP_NET_CHECK_NOT_FOUND), nearly].filter(Boolean).join(' ')
      return { type: 'warning', text }
    }
    // Takes in "failed" and whatever result is not listed here.
    default:
      return { type: 'error', text: fill(labels.BACKUP_NET_CHECK_FAILED) }
  }
}

/** The router remembers the network; otherwise name and key wait to be corrected. */
export function isKept(check?: BackupWifiCheck): boolean {
  // No check means saved, as after a lost answer that the list has settled.
  return !check || check.result === 'ok' || check.result === 'not-found'
}
