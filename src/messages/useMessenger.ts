import { computed, nextTick, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onSessionReset } from '@/core/session/sessionReset'
import type { StaffMessageRecipient } from './records'
import { useAutomaticSending } from './useAutomaticSending'

export interface Addressee {
  userId: string
  name: string
}

/** One message to one colleague, from the choice of the reader to the moment it was read. */
export function useMessenger(
  open: Ref<boolean>,
  replyTo: () => Addressee | null,
  isCovered: () => boolean,
) {
  const auth = useAuthStore()
  const labels = useLabels()

  const recipients = shallowRef<StaffMessageRecipient[]>([])
  const isLoading = ref(false)
  const addressee = shallowRef<Addressee | null>(null)
  const text = ref('')
  const isSending = ref(false)
  const error = ref('')
  const sentTo = ref('')
  const isRead = ref(false)
  const { write } = createRepeatableWrite()

  const isReady = computed(() => !!addressee.value && !!text.value.trim() && !isSending.value)
  const { isWaiting, stopWaiting } = useAutomaticSending(text, () => isReady.value, send, isCovered)

  /** Answers that come after the messenger was closed are not for the next message. */
  let openings = 0

  /** What somebody was writing each time that they answered another message first. */
  let unfinished: { reader: Addressee; text: string; opening: number }[] = []
  onScopeDispose(onSessionReset(() => (unfinished = [])))

  /** Writes to this person, or goes on with what is unfinished; without either, the sender chooses. */
  function begin(reader: Addressee | null = null) {
    openings++
    const draft = unfinished.findLast((one) => !reader || one.reader.userId === reader.userId)
    unfinished = unfinished.filter((one) => one !== draft)
    addressee.value = reader ?? draft?.reader ?? null
    text.value = draft?.text ?? ''
    // It goes out by itself only once somebody has gone on writing.
    if (draft) void nextTick(stopWaiting)
    error.value = ''
    sentTo.value = ''
    isRead.value = false
    isSending.value = false
    recipients.value = []
    void loadRecipients()
  }

  async function loadRecipients() {
    const opening = openings
    isLoading.value = true
    error.value = ''
    try {
      const list = await apiCall<StaffMessageRecipient[]>('/staff-messages/recipients')
      if (opening === openings) recipients.value = list
    } catch (failure) {
      // Whoever answers a message needs no list.
      if (opening === openings && !addressee.value) error.value = errorText(labels, failure)
    } finally {
      if (opening === openings) isLoading.value = false
    }
  }

  async function send() {
    stopWaiting()
    const reader = addressee.value
    if (!reader || !isReady.value) return
    const opening = openings
    isSending.value = true
    error.value = ''
    try {
      await write('/staff-messages', {
        body: {
          toUserId: reader.userId,
          text: text.value.trim(),
          lang: auth.language.toLowerCase() || 'pl',
        },
      })
      // It may have been on its way when another message was answered.
      unfinished = unfinished.filter((one) => one.opening !== opening)
      if (opening !== openings) return
      if (unfinished.length) {
        begin()
        showNotice({ text: `${labels.MSG_SENT} ${reader.name}`, color: 'success' })
        return
      }
      sentTo.value = reader.name
      addressee.value = null
      text.value = ''
    } catch (failure) {
      const reason = errorText(labels, failure)
      if (opening === openings && open.value) error.value = reason
      else showNotice({ text: reason, color: 'error' })
    } finally {
      if (opening === openings) isSending.value = false
    }
  }

  /** Back to the choice of the reader, who may have gone home; what was written stays. */
  function changeAddressee() {
    stopWaiting()
    addressee.value = null
    void loadRecipients()
  }

  /** A message came over what is being written, and is answered first. */
  function interrupt(reader: Addressee) {
    const writingTo = addressee.value
    const isWriting = !!writingTo && !!text.value.trim()
    // The answer may well be what is being written.
    if (isWriting && writingTo.userId === reader.userId) return
    if (isWriting) unfinished.push({ reader: writingTo, text: text.value, opening: openings })
    begin(reader)
  }

  watch(
    [open, replyTo],
    ([isOpen, reader], [wasOpen]) => {
      stopWaiting()
      if (isOpen && wasOpen && reader) interrupt(reader)
      else if (isOpen) begin(reader)
    },
    { immediate: true },
  )

  onLive<{ fromUserId: string; byName: string }>('staff.message.ack', ({ fromUserId, byName }) => {
    if (fromUserId === auth.userId && byName === sentTo.value) isRead.value = true
  })

  return {
    recipients,
    isLoading,
    addressee,
    text,
    isReady,
    isSending,
    isWaiting,
    stopWaiting,
    error,
    sentTo,
    isRead,
    begin,
    loadRecipients,
    send,
    changeAddressee,
  }
}
