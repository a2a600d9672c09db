import type { VenueRole } from '@/core/session/roles'
import { findNavEntry, needsMet } from './screenCatalogue'
import { settingsCatalogue, type SettingsEntry } from './settingsCatalogue'

function settingsEntryRoles({ roles, to }: SettingsEntry): readonly VenueRole[] {
  return roles ?? findNavEntry(to)?.roles ?? []
}

/** The settings that this role can reach in this venue as it is now. */
export function settingsEntriesForRole(role: VenueRole | null | undefined): SettingsEntry[] {
  if (!role) return []
  return settingsCatalogue.filter(
    (entry) => settingsEntryRoles(entry).includes(role) && needsMet(findNavEntry(entry.to)),
  )
}
