import { onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'

/** How many colleagues can be written to now. Counted only while there is room for the button. */
export function useRecipientsCount(hasRoom: () => boolean = () => true) {
  const auth = useAuthStore()
  const route = useRoute()
  const recipients = ref(0)

  async function count() {
    if (!auth.isLoggedIn || !hasRoom()) return
    const current = sameSession()
    const list = await apiCall<unknown[]>('/staff-messages/recipients', {
      silentBackground: true,
    }).catch(() => null)
    if (list && current()) recipients.value = list.length
  }

  watch(() => [auth.isLoggedIn, auth.userId, auth.activeVenueId, route.path, hasRoom()], count, {
    immediate: true,
  })
  onLive(['roster.changed', 'presence.changed', 'reconnected'], count, { debounce: 300 })
  onScopeDispose(onSessionReset(() => (recipients.value = 0)))
  onWindowEvent('visibilitychange', () => document.hidden || count())

  return recipients
}
