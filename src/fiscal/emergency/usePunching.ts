import { ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { secondTapOver } from '@/core/motion/secondTaps'
import type { EmergencyReceipt } from '../records'

/** The receipts that wait for somebody to punch them on the backup till, in that order. */
export function usePunching(isOn: () => boolean) {
  const labels = useLabels()
  /** Nothing until it was read: nobody is to believe that no receipt waits. */
  const queue = shallowRef<EmergencyReceipt[]>()
  const unread = ref('')
  const isMarking = ref(false)
  const error = ref('')
  const beginLoad = dropLateAnswers()

  async function load() {
    const isNewest = beginLoad()
    const path = '/fiscal/receipts/to-punch'
    try {
      const waiting = isOn()
        ? await apiCall<EmergencyReceipt[]>(path, { silentBackground: true })
        : undefined
      if (!isNewest()) return
      queue.value = waiting
      unread.value = ''
    } catch (failure) {
      if (isNewest()) unread.value = errorText(labels, failure)
    }
  }

  async function markPunched(id: string) {
    if (isMarking.value) return
    isMarking.value = true
    error.value = ''
    const failure = await apiCall(`/fiscal/receipts/${id}/punched`, {
      method: 'POST',
      silentBackground: true,
    }).then(
      () => undefined,
      (cause: unknown) => cause,
    )
    // Refused, it may have left the queue by another hand.
    await load()
    // Unanswered, it is marked if it has left: the next receipt stands there now, and a second tap
    // would mark that one unpunched.
    const hasLeft = !queue.value?.some((receipt) => receipt.id === id)
    const isMarked = !failure || (outcomeUnknown(failure) && hasLeft)
    if (!isMarked) error.value = errorText(labels, failure)
    // The next receipt has come under the finger, and nobody has punched that one.
    if (hasLeft) await secondTapOver()
    isMarking.value = false
  }

  watch(isOn, load, { immediate: true })
  onLive(['fiscal.pending_changed', 'fiscal.receipt_failed', 'reconnected'], load)

  return { queue, unread, load, isMarking, error, markPunched }
}
