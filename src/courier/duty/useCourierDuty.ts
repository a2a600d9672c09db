import { ref, watch } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import type { CourierDuty } from '../records'

/** Who delivers today. `changed` runs after every change that is made here. */
export function useCourierDuty(changed: () => void) {
  const labels = useLabels()
  const {
    answer: duty,
    unread,
    loading,
    load,
    take,
  } = useLiveAnswer(() => apiCall<CourierDuty>('/delivery/ready', { silentBackground: true }), {
    follows: ['takeout.changed', 'presence.changed'],
    // News of one order says nothing about who is at work.
    ignores: (event: { sessionId?: string } | null) => !!event?.sessionId,
    debounce: 100,
  })
  const error = ref('')
  /** The user id of the courier whose change is on its way; "own" for the person's own. */
  const busy = ref<string>()
  const { write } = createRepeatableWrite()

  /** For a courier of the list, or for oneself. */
  async function change(ready: boolean, userId?: string) {
    if (busy.value) return
    busy.value = userId ?? 'own'
    error.value = ''
    try {
      const answering = take(write<CourierDuty>('/delivery/ready', { body: { ready, userId } }))
      await changeOrLook(answering, load, () => isReady(userId) === ready)
      changed()
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      busy.value = undefined
    }
  }

  function isReady(userId?: string): boolean | undefined {
    if (!userId) return duty.value?.ready
    return duty.value?.team?.find((member) => member.userId === userId)?.ready
  }

  watch(
    () => duty.value?.ready,
    (ready) => {
      if (typeof ready !== 'boolean') return
      dispatchEvent(new CustomEvent('morenta:courier-duty', { detail: { ready } }))
    },
  )

  return { duty, unread, loading, error, busy, load, change }
}
