/*
 * Starts a locate request for one user, then polls for the replies until the server closes it or
 * the time runs out. The refs are shared by all questions, so a running question checks after each
 * wait that it is still the current one before it writes to them.
 */
import { onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { DeviceLocateReply, StaffLocateProgress, StaffLocateRequest } from './records'

const askEvery = 2000
/** The last answers may still be on their way when the devices' time is over. */
const grace = 3000

/** Asks somebody's devices where they are, and hears their answers one by one. */
export function useDeviceLocate() {
  const labels = useLabels()
  const asking = ref(false)
  const error = ref('')
  const request = shallowRef<StaffLocateRequest>()
  const replies = shallowRef<DeviceLocateReply[]>([])
  // Goes up with every stop. Each ask keeps its own copy, and a difference tells it that it has
  // been replaced or cancelled.
  let question = 0

  /** Whatever is still on its way is no longer wanted. */
  function stop() {
    question++
    asking.value = false
  }
  onScopeDispose(stop)

  function clear() {
    stop()
    error.value = ''
    request.value = undefined
    replies.value = []
  }

  async function ask(userId: string) {
    // Has to come before the number is taken, because clearing raises the counter.
    clear()
    const number = question
    const isWanted = () => number === question
    asking.value = true
    try {
      const path = `/venue/staff/${userId}/locate`
      const begun = await apiCall<StaffLocateRequest>(path, {
        method: 'POST',
        silentBackground: true,
      })
      if (!isWanted()) return
      request.value = begun
      await hearReplies(begun, isWanted)
    } catch (failure) {
      if (isWanted()) error.value = errorText(labels, failure)
    }
    // A replaced question must not switch this off, since a newer one may have just switched it
    // on.
    if (isWanted()) asking.value = false
  }

  async function hearReplies({ requestId, waitSec }: StaffLocateRequest, isWanted: () => boolean) {
    // With waitSec 10 this is 13 seconds from now. It is checked only after a poll, so the last
    // poll may finish somewhat later.
    const deadline = Date.now() + waitSec * 1000 + grace
    for (let isOpen = true; isOpen;) {
      await new Promise((resolve) => setTimeout(resolve, askEvery))
      if (!isWanted()) return
      const progress = await apiCall<StaffLocateProgress>(`/venue/staff/locate/${requestId}`, {
        silentBackground: true,
      })
      if (!isWanted()) return
      // Each poll brings the whole list, which replaces the one before.
      replies.value = progress.replies
      isOpen = progress.open && Date.now() < deadline
    }
  }

  return reactive({ asking, error, request, replies, ask, clear, stop })
}
