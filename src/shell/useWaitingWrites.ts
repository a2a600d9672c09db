import { onScopeDispose, watch } from 'vue'
import { syncQueueRejected, useSyncQueue } from '@/core/api/syncQueue'
import { useLabels } from '@/core/i18n/labels'
import { onEachSession } from '@/core/session/onEachSession'
import { onLive } from '@/core/live/onLive'
import { showNotice } from '@/components/notices/notices'

/** Sends the writes that wait on this device, and says which of them the server turned down. */
export function useWaitingWrites() {
  const labels = useLabels()
  const { start, stop, drain } = useSyncQueue()
  start()
  onScopeDispose(stop)
  onLive('reconnected', drain)
  // Each person's own writes wait for them.
  onEachSession(drain)

  watch(syncQueueRejected, (refused) => {
    if (!refused.length) return
    showNotice({
      kind: 'refused-writes',
      text: [labels.SYNC_FAILED, ...refused.map(({ label }) => label)],
      color: 'error',
      timeout: 0,
      onClose: () => (syncQueueRejected.value = []),
    })
  })
}
