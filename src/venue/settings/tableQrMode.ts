import type { VenueSettings } from '../records'

type TableQrMode = 'dynamic' | 'static' | 'none' | 'no_tables'

export function tableQrModeOf(venue: Partial<VenueSettings>): TableQrMode {
  if (venue.tableQrMode) return venue.tableQrMode
  if (venue.tableServiceEnabled === false) return 'no_tables'
  if (venue.tablesNoQr) return 'none'
  return venue.usesEpaper ? 'dynamic' : 'static'
}

/** Printed codes the owner switches; those on e-paper come with the devices. */
export function isQrOwnerSwitchable(mode: TableQrMode): boolean {
  return mode === 'static' || mode === 'none'
}
