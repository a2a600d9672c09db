import { readonly, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import { playSignal, unlockAudio } from './player'
import {
  reservationSignalFor,
  routedSignalEvents,
  signalForEvent,
  type RoutedSignalEvent,
  type SignalDetail,
} from './routing'

const buffetDesk = ref(false)
/** The signed-in person's desk has the buffet tab. */
export const buffetDeskFlag = readonly(buffetDesk)

/** Lets live events sound for as long as the calling component is there. */
export function useSignalListeners() {
  const auth = useAuthStore()
  // The first tap of a page has its own work to show before the sound player starts.
  addEventListener('pointerup', () => setTimeout(unlockAudio, 200), { once: true })
  onEachSession(readDesk)

  onLive<SignalDetail | undefined>(routedSignalEvents, async (detail = {}, type) => {
    const event = type as RoutedSignalEvent
    const role = auth.venueRole ?? ''
    const listener = { role, userId: auth.userId ?? '', buffetDesk: buffetDesk.value }
    const kind = event.startsWith('reservation.')
      ? await reservationSignalFor(event, detail, role)
      : signalForEvent(event, detail, listener)
    if (kind) playSignal(kind)
  })
}

async function readDesk() {
  const isCurrent = sameSession()
  const desk = await apiCall<{ tabs?: string[] }>('/venue/my-desk', {
    silentBackground: true,
  }).catch(() => null)
  if (isCurrent()) buffetDesk.value = desk?.tabs?.includes('bufet') ?? false
}
