import { watchSyncEffect } from 'vue'
import { tableQrActive, venueChannels } from '@/core/session/channels'
import { setNavNeeds } from './screenCatalogue'

/** Keeps the screens that can be found to those that the venue has a use for. */
export function watchNavNeeds() {
  watchSyncEffect(() => {
    const channels = venueChannels.value
    setNavNeeds({
      stock: channels.stockTrackingEnabled,
      network: channels.inNetwork,
      buffet: channels.buffetEnabled,
      events: channels.eventsEnabled,
      tableQr: tableQrActive(channels),
      selfService: channels.selfServiceEnabled,
      printer: channels.drawerAvailable,
    })
  })
}
