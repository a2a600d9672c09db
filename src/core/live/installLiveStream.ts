import { watch } from 'vue'
import { nativeTokenReady } from '../api/tokens'
import { useAuthStore } from '../session/auth'
import { liveChannel } from './channel'

/**
 * Keeps a stream open for whoever is signed in. The start does so before any page is there: what a
 * page reads first is then followed from the beginning.
 */
export async function installLiveStream() {
  const auth = useAuthStore()
  await nativeTokenReady()
  // It belongs to one person in one venue.
  watch(
    () => auth.isLoggedIn && [auth.userId, auth.activeVenueId].join(),
    (session) => {
      liveChannel.disconnect()
      if (session) liveChannel.connect()
    },
    { immediate: true },
  )
}
