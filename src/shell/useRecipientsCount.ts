/*
 * Keeps a count of the people the server lists as recipients. One function does the asking, and a
 * change of session, page or width, live events and a return to the tab all call it.
 */
import { onScopeDispose, ref, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useDisplay } from 'vuetify'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { onSessionReset, sameSession } from '@/core/session/sessionReset'

/** How many colleagues can be written to now. Counted only where the button for it is shown. */
export function useRecipientsCount() {
  const auth = useAuthStore()
  const route = useRoute()
  const { xs } = useDisplay()
  const recipients = ref(0)

  async function count() {
    const { bare, inlineMenu } = route.meta
    if (!auth.isLoggedIn || xs.value || bare || inlineMenu) return
    // Taken before the request, so that an answer arriving after a change of session is dropped.
    const current = sameSession()
    const list = await apiCall<unknown[]>('/staff-messages/recipients', {
      silentHours: true,
    }).catch(() => null)
    // A failed request leaves the last count standing.
    if (list && current()) recipients.value = list.length
  }

  watch(() => [auth.isLoggedIn, auth.userId, auth.activeVenueId, route.path, xs.value], count, {
    immediate: true,
  })
  onLive(['roster.changed', 'presence.changed', 'reconnected'], count, { debounce: 300 })
  onScopeDispose(onSessionReset(() => (recipients.value = 0)))
  // Asks only when the page becomes visible, not when it is hidden.
  onWindowEvent('visibilitychange', () => document.hidden || count())

  return recipients
}
