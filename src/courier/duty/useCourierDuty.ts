import { ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import type { CourierDuty } from '../records'

/** Who delivers today. `changed` runs after every change that is made here. */
export function useCourierDuty(changed: () => void) {
  const labels = useLabels()
  const duty = shallowRef<CourierDuty>()
  const error = ref('')
  /** The user id of the courier whose change is on its way; "own" for the person's own. */
  const busy = ref<string>()
  const { write } = createRepeatableWrite()
  const beginAnswer = dropLateAnswers()

  async function load() {
    const isNewest = beginAnswer()
    const isSameSession = sameSession()
    // The card keeps what it knows, and the next load comes soon.
    const reply = await apiCall<CourierDuty>('/delivery/ready', { silentBackground: true }).catch(
      () => undefined,
    )
    if (reply && isSameSession() && isNewest()) duty.value = reply
  }

  /** For a courier of the list, or for oneself. */
  async function change(ready: boolean, userId?: string) {
    if (busy.value) return
    const isSameSession = sameSession()
    busy.value = userId ?? 'own'
    error.value = ''
    try {
      const reply = await write<CourierDuty>('/delivery/ready', { body: { ready, userId } })
      if (!isSameSession()) return
      // What was asked before this change is out of date.
      beginAnswer()()
      duty.value = reply
      changed()
    } catch (failure) {
      if (!isSameSession()) return
      if (outcomeUnknown(failure)) await load()
      if (isReady(userId) === ready) changed()
      else error.value = errorText(labels, failure)
    } finally {
      busy.value = undefined
    }
  }

  function isReady(userId?: string): boolean | undefined {
    if (!userId) return duty.value?.ready
    return duty.value?.team?.find((member) => member.userId === userId)?.ready
  }

  onEachSession(() => {
    duty.value = undefined
    error.value = ''
    void load()
  })

  watch(
    () => duty.value?.ready,
    (ready) => {
      if (typeof ready !== 'boolean') return
      dispatchEvent(new CustomEvent('morenta:courier-duty', { detail: { ready } }))
    },
  )

  return { duty, error, busy, load, change }
}
