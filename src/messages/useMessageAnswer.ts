import { ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { liveChannel } from '@/core/live/channel'
import type { MessageActionButton } from './actionButtons'
import type { PendingMessages } from './usePendingMessages'

/** Answers the message on screen with one of its buttons. */
export function useMessageAnswer({ message, confirm, drop }: PendingMessages) {
  const labels = useLabels()
  const router = useRouter()
  /** Key of the button at work. */
  const running = ref('')
  const error = ref('')
  /** What was taken or approved without an answer, can't be a second time. */
  const { write } = createRepeatableWrite()

  /**
   * A card can go because this very answer has arrived, and only the word of it got lost: asked for
   * again, it is the same one, and tells whether a colleague was quicker.
   */
  const send = (api: string, id: string) =>
    write(api).catch((failure: unknown) => {
      if (!outcomeUnknown(failure) || message.value?.id === id) throw failure
      return write(api)
    })

  async function runMessageAction({ key, api, go, ack, done }: MessageActionButton) {
    const answered = message.value
    if (!answered || running.value) return
    running.value = key
    error.value = ''
    try {
      if (api) await send(api, answered.id).finally(() => showInSchedule(api))
      // Unconfirmed, the message only comes back once.
      if (go || ack) await confirm(answered).catch(() => undefined)
    } catch (failure) {
      const text = errorText(labels, failure)
      if (message.value?.id === answered.id) error.value = text
      // Settled elsewhere in the meantime, and the card is gone.
      else showNotice({ text, color: 'warning' })
      return
    } finally {
      running.value = ''
    }
    drop(answered)
    if (done) showNotice({ text: labels[done], color: 'success', timeout: 4000 })
    if (go) void router.push(go)
  }

  watch(
    () => message.value?.id,
    () => (error.value = ''),
  )
  return { running, error, runMessageAction }
}

/** The card lies over whatever page is open. Also an answer that got lost may have changed it. */
function showInSchedule(path: string) {
  if (path.startsWith('/schedule/')) liveChannel.announceOwn('schedule.changed')
}
