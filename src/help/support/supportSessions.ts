import { computed } from 'vue'
import type { SupportSession } from '@/help/support/records'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { lastKnown } from '@/core/session/lastKnown'

const { state, load, hear, change } = lastKnown(async () => {
  const { sessions } = await apiCall<{ sessions: SupportSession[] }>('/venue/support', {
    silentBackground: true,
  })
  return sessions
})

/** The consultants who are with the venue at the moment. */
export const supportSessions = computed(() => state.value ?? [])
export const loadSupportSessions = load

/** Sends all consultants away. */
export function endSupport() {
  const ended = change(async () => {
    await apiCall('/venue/support/end', { method: 'POST' })
    return []
  })
  return changeOrLook(ended, load, () => !supportSessions.value.length)
}

export function supportFollows(id: string, following: string | null) {
  // A consultant who follows somebody at once may overtake the news of the session itself.
  if (!supportSessions.value.some((session) => session.id === id)) return void load()
  hear(
    supportSessions.value.map((session) =>
      session.id === id ? { ...session, following } : session,
    ),
  )
}

export function supportEnded(id: string) {
  hear(supportSessions.value.filter((session) => session.id !== id))
}
