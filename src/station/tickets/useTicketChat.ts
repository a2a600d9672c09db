/*
 * Holds one conversation at a time. Opening it, live events and sending all end in the same
 * loader, which replaces the messages, passes the new count to the ticket list and has a new guest
 * message read aloud. Answers are checked against the dish shown now, since it may change while a
 * request is under way.
 */
import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import type { ChatCount, ItemChatMessage } from '@/waiter/records'
import type { ChatDish } from '../records'

/** The talk with a guest about one dish. */
export function useTicketChat(
  /** Keeps how many messages the dish has now, and that they are read. */
  change: (id: string, changes: { chat: ChatCount }) => void,
) {
  const labels = useLabels()
  const auth = useAuthStore()
  const { speakerOn } = useStaffSpeaker()
  // The first ticket is there before anybody speaks.
  const speech = afterFirstScreen(() => import('@/device/voice/speaking/useTextToSpeech')).catch(
    () => undefined,
  )

  const chatOpen = ref(false)
  /** The dish last talked about. */
  const chatTicket = shallowRef<ChatDish>()
  const messages = shallowRef<ItemChatMessage[]>([])
  const { running: sending, error: chatError, run: attempt } = useTask()
  const askInOrder = dropLateAnswers()
  const { writeOrLook, forget } = createRepeatableWrite()
  // The id of the guest message last handed to the speaker; live events load the whole chat again,
  // and this keeps them from repeating it.
  let lastHeard: string | undefined
  /** What was written before is there. Until then, an empty chat means nothing. */
  let isRead = false

  async function openTicketChat(ticket: ChatDish) {
    chatTicket.value = ticket
    messages.value = []
    isRead = false
    chatError.value = ''
    forget()
    // Has to be set before loading: the loader returns at once while the chat is closed.
    chatOpen.value = true
    await loadTicketChat()
  }

  async function loadTicketChat() {
    const id = chatTicket.value?.id
    if (!id || !chatOpen.value) return
    const mayShow = askInOrder()
    // Settling turns a failure into a value, so the check of the dish below covers both outcomes.
    const [answer] = await Promise.allSettled([
      apiCall<ItemChatMessage[]>(`/station/items/${id}/chat`),
    ])
    // Nobody reads one guest's words under another's.
    if (id !== chatTicket.value?.id) return
    if (answer.status === 'rejected') {
      // The next event asks again.
      if (!isRead) chatError.value = errorText(labels, answer.reason)
      return
    }
    if (!mayShow()) return
    if (!isRead) chatError.value = ''
    isRead = true
    const loaded = answer.value
    messages.value = loaded
    change(id, { chat: { count: loaded.length, unread: 0 } })
    // Relies on the messages coming oldest first.
    const newest = loaded.findLast(({ sender }) => sender === 'guest')
    if (!newest || newest.id === lastHeard) return
    // Noted even when the speaker is off, so switching it on later does not bring up an old
    // message.
    lastHeard = newest.id
    void readAloud(newest)
  }
  onLive(['chat.changed', 'reconnected'], loadTicketChat)

  async function readAloud({ text, lang }: ItemChatMessage) {
    if (!speakerOn.value) return
    const voice = await speech
    if (!voice) return
    const { speak } = voice.useTextToSpeech()
    // The language of the message comes first, then that of the signed-in user, then Polish.
    const spoken = await speak(text, speechLangTag(lang || auth.language || 'pl'))
    if (!spoken) chatError.value = labels.VOICE_NO_TTS_LANG
  }

  /** True when the guest has the message. */
  async function sendTicketChat(typed: string): Promise<boolean> {
    const ticket = chatTicket.value
    const text = typed.trim()
    if (!text || !ticket) return false
    const path = `/station/items/${ticket.id}/chat`
    const timesSaid = () =>
      messages.value.filter((one) => one.sender === 'staff' && one.text === text).length
    // If the same text was already sent twice, only a third one proves that this one arrived. With
    // an unread chat nothing can prove it, as no count exceeds Infinity.
    const before = isRead ? timesSaid() : Infinity
    const isThere = () => chatTicket.value?.id === ticket.id && timesSaid() > before
    const tell = () => writeOrLook(path, { body: { text } }, loadTicketChat, isThere)
    if (!(await attempt(tell))) return false
    // The sent message appears through this reload. If it fails, the result is still true, because
    // the loader handles a refused request itself.
    await loadTicketChat()
    return true
  }

  return { chatOpen, chatTicket, messages, sending, chatError, openTicketChat, sendTicketChat }
}
