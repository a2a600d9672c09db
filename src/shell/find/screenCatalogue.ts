import { tableQrActive, venueChannels, type VenueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { navCatalogue, type NavEntry, type NavNeed } from './navCatalogue'

const isMet: Record<NavNeed, (channels: VenueChannels) => boolean> = {
  stock: (channels) => channels.stockTrackingEnabled,
  network: (channels) => channels.inNetwork,
  buffet: (channels) => channels.buffetEnabled,
  events: (channels) => channels.eventsEnabled,
  tableQr: tableQrActive,
  selfService: (channels) => channels.selfServiceEnabled,
  printer: (channels) => channels.drawerAvailable,
}

/** Whether the venue has all that a screen is good for. */
export function needsMet(entry: NavEntry | null | undefined): boolean {
  return (entry?.needs ?? []).every((need) => isMet[need](venueChannels.value))
}

/** The screens that are of use to this role in this venue as it is now. */
export function navEntriesForRole(role: VenueRole | null | undefined): NavEntry[] {
  if (!role) return []
  const { onboardingDone } = venueChannels.value
  return navCatalogue.filter(
    (entry) =>
      entry.roles.includes(role) && !(entry.onboarding && onboardingDone) && needsMet(entry),
  )
}

/** The screen behind a route, which may carry a query that the catalogue doesn't know. */
export function findNavEntry(to: string): NavEntry | null {
  const path = pathOf(to)
  return (
    navCatalogue.find((entry) => entry.to === to) ??
    navCatalogue.find((entry) => entry.to === path) ??
    navCatalogue.find((entry) => pathOf(entry.to) === path) ??
    null
  )
}

function pathOf(to: string): string {
  return to.split('?')[0] ?? to
}
