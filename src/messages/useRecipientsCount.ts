/*
 * Keeps a live count of the people who can be written to, asked for again on roster and presence
 * changes, on a new page, on a change of room and when the window comes back into view.
 */
import { computed, watch } from 'vue'
import { useRoute } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'

/** How many colleagues can be written to now. Counted only while there is room for the button. */
export function useRecipientsCount(hasRoom: () => boolean = () => true) {
  const auth = useAuthStore()
  const route = useRoute()
  const { answer, load } = useLiveAnswer(count, {
    follows: ['roster.changed', 'presence.changed'],
    debounce: 300,
  })

  async function count(): Promise<number> {
    // Answers zero without a request.
    if (!auth.isLoggedIn || !hasRoom()) return 0
    const silently = { silentBackground: true }
    return (await apiCall<unknown[]>('/staff-messages/recipients', silently)).length
  }

  watch([() => route.path, hasRoom], load)
  onWindowEvent('visibilitychange', () => document.hidden || load())

  // Zero also until the first answer has come.
  return computed(() => answer.value ?? 0)
}
