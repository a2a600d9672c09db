import { shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { useTicketChat } from '@/station/tickets/useTicketChat'
import type { ChatCount } from '../records'
import type { OrderSession } from './useOrderSession'

type Counts = Readonly<Record<string, ChatCount>>

/** What the party's guests and the staff write to each other about single dishes. */
export function useGuestChat({ host, open }: OrderSession) {
  /** By order line. */
  const counts = shallowRef<Counts>({})

  async function loadCounts() {
    const { sessionId } = host
    if (!open.value || !sessionId) return
    const options = { silentBackground: true }
    // Without them the chats are only harder to notice; the next message asks again.
    const loaded = await apiCall<Counts>(
      `/station/sessions/${sessionId}/chat-counts`,
      options,
    ).catch(() => null)
    if (loaded && sessionId === host.sessionId) counts.value = loaded
  }
  watch(open, loadCounts, { immediate: true })
  onLive(['chat.changed', 'reconnected'], loadCounts)

  const { openTicketChat, ...chat } = useTicketChat(
    (id, { chat: count }) => (counts.value = { ...counts.value, [id]: count }),
  )

  return { counts, openChat: openTicketChat, ...chat }
}
