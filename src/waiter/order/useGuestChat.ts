import { shallowRef, watch } from 'vue'
import { showNotice } from '@/components/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/useTextToSpeech'
import { useTicketChat } from '@/station/useTicketChat'
import type { ChatCount, ItemChatMessage } from '../records'
import type { OrderSession } from './useOrderSession'

type Counts = Readonly<Record<string, ChatCount>>

/** What the party's guests and the staff write to each other about single dishes. */
export function useGuestChat({ host, open }: OrderSession) {
  const labels = useLabels()
  const auth = useAuthStore()
  const { speakerOn } = useStaffSpeaker()
  const { speak } = useTextToSpeech()

  /** By order line. */
  const counts = shallowRef<Counts>({})

  async function loadCounts() {
    const { sessionId } = host
    if (!open.value || !sessionId) return
    const options = { silentHours: true }
    // Without them the chats are only harder to notice; the next message asks again.
    const loaded = await apiCall<Counts>(
      `/station/sessions/${sessionId}/chat-counts`,
      options,
    ).catch(() => null)
    if (loaded && sessionId === host.sessionId) counts.value = loaded
  }
  watch(open, loadCounts, { immediate: true })
  onLive(['chat.changed', 'reconnected'], loadCounts)

  async function readAloud({ text, lang }: ItemChatMessage) {
    if (!speakerOn.value) return
    const spoken = await speak(text, speechLangTag(lang?.toLowerCase() || auth.language || 'pl'))
    if (!spoken) showNotice({ text: labels.VOICE_NO_TTS_LANG, color: 'warning' })
  }

  const { openTicketChat, ...chat } = useTicketChat(
    (id, { chat: count }) => (counts.value = { ...counts.value, [id]: count }),
    readAloud,
    (failure) => showNotice({ text: errorText(labels, failure), color: 'error' }),
  )

  return { counts, openChat: openTicketChat, ...chat }
}
