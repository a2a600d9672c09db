import { computed, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import { loadVenueSignals, playSignal, unlockAudio, useVenueSignals } from './player'
import {
  reservationSignalFor,
  routedSignalEvents,
  signalForEvent,
  type RoutedSignalEvent,
  type SignalDetail,
} from './routing'

/** Nothing until it was read. */
const buffetDesk = ref<boolean>()
/** The signed-in person's desk has the buffet tab. */
export const buffetDeskFlag = computed(() => buffetDesk.value ?? false)

/** Lets live events sound for as long as the calling component is there. */
export function useSignalListeners() {
  const auth = useAuthStore()
  // The first tap of a page has its own work to show before the sound player starts.
  addEventListener('pointerup', () => setTimeout(unlockAudio, 200), { once: true })
  const recordings = useVenueSignals()
  onEachSession(() => {
    void readDesk()
    void readRecordings()
  })
  // One lost answer at the start of a shift must not cost its sounds until the end.
  onLive('reconnected', () => {
    if (buffetDesk.value === undefined) void readDesk()
    if (!recordings.value) void readRecordings()
  })

  onLive<SignalDetail | undefined>(routedSignalEvents, async (detail = {}, type) => {
    const event = type as RoutedSignalEvent
    const role = auth.venueRole ?? ''
    const listener = { role, userId: auth.userId ?? '', buffetDesk: buffetDeskFlag.value }
    const kind = event.startsWith('reservation.')
      ? await reservationSignalFor(event, detail, role)
      : signalForEvent(event, detail, listener)
    if (kind) playSignal(kind)
  })
}

async function readDesk() {
  buffetDesk.value = undefined
  const isCurrent = sameSession()
  const desk = await apiCall<{ tabs?: string[] }>('/venue/my-desk', {
    silentBackground: true,
  }).catch(() => null)
  if (desk && isCurrent()) buffetDesk.value = desk.tabs?.includes('bufet') ?? false
}

/** Until they are there, the built-in tones sound. */
function readRecordings() {
  return loadVenueSignals().catch(() => undefined)
}
