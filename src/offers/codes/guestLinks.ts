import { apiCall } from '@/core/api/client'
import { isNative } from '@/core/api/device'
import { runtimeConfig } from '@/core/config'
import { readStored } from '@/core/deviceStorage'
import type { VenueQrConfig } from './records'

/** Where the guests' application answers inside a venue's own network. */
const guestPort = '3105'

/** The address that an owner typed for such a network. */
export const guestBaseStorage = 'qrGuestBase'

const withoutSlashes = (base: string) => base.replace(/\/+$/, '')

/** On public hosts the two applications are neighbours that differ in their first name. */
function neighbourOf(host: string): string | null {
  const { staffHostLabel, guestHostLabel } = runtimeConfig()
  if (!staffHostLabel || !host.startsWith(`${staffHostLabel}.`)) return null
  return `https://${guestHostLabel}${host.slice(staffHostLabel.length)}`
}

function hostOf(address: string): string {
  return URL.canParse(address) ? new URL(address).hostname : ''
}

/** The guests' application as this installation knows it; null inside a venue's own network. */
export function configuredGuestBase(): string | null {
  if (typeof location === 'undefined') return null
  const neighbour = neighbourOf(location.hostname)
  if (neighbour || !isNative()) return neighbour
  const { apiBase, defaultGuestBase } = runtimeConfig()
  return neighbourOf(hostOf(apiBase)) ?? defaultGuestBase
}

/** An address that guests' phones can reach, also when this page runs on the server's own machine. */
export async function resolveGuestBase(): Promise<string> {
  if (typeof location === 'undefined') return `http://localhost:${guestPort}`
  const configured = configuredGuestBase()
  if (configured) return configured
  const { protocol, hostname } = location
  const here = `${protocol}//${hostname}:${guestPort}`
  if (hostname && hostname !== 'localhost' && hostname !== '127.0.0.1') return here
  try {
    const { host } = await apiCall<{ host?: string }>('/health/lan-host')
    return host ? `http://${host}:${guestPort}` : here
  } catch {
    return here
  }
}

/** Where posters and kiosks lead. */
export async function guestLinkBase(): Promise<string> {
  return configuredGuestBase() ?? (readStored(guestBaseStorage) || (await resolveGuestBase()))
}

/** Cards stay on tables for years, so that no address typed on one device may get onto them. */
export function printedGuestBase(): string {
  return configuredGuestBase() ?? runtimeConfig().defaultGuestBase
}

/** The venue's page, by its slug or id. */
export function venueGuestLink(base: string, venue: string): string {
  return `${withoutSlashes(base)}/v/${venue}`
}

/** One table of the venue. Without a slug the venue's id stands in the link. */
export function tableQrLink(
  base: string,
  tableId: string,
  venueId: string,
  codes?: Pick<VenueQrConfig, 'slug' | 'token'>,
): string {
  const key = codes?.token ? `?k=${encodeURIComponent(codes.token)}` : ''
  return `${withoutSlashes(base)}/t/${codes?.slug || venueId}/${tableId}${key}`
}

/** Opened once on the tablet that becomes the kiosk. */
export function kioskPairingLink(base: string, kiosk: { id: string; pairKey: string }): string {
  return `${withoutSlashes(base)}/kiosk/${kiosk.id}?key=${encodeURIComponent(kiosk.pairKey)}`
}
