import { computed, ref, shallowRef, watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { sameSession } from '@/core/session/sessionReset'
import { withTimeout } from '@/core/withTimeout'
import { playScreenTone } from '@/device/signals/player'
import { readAloud } from './announceMessage'
import type { StaffMessage } from './records'

const askEvery = 30_000
/** A message lies over all of the work, which goes on without a network: it waits no longer (ms). */
const patience = 3000

export type PendingMessages = ReturnType<typeof usePendingMessages>

/** What was written to the person who is signed in and waits to be confirmed, the next one first. */
export function usePendingMessages() {
  const auth = useAuthStore()
  const labels = useLabels()
  const messages = shallowRef<StaffMessage[]>([])
  const acknowledging = ref(false)
  const failure = ref('')
  const beginLoad = dropLateAnswers()
  let announced = ''
  let dropped = 0
  /** What has been read here. The server may not know yet: it is told again with the next look. */
  const read = new Set<string>()

  async function load(withBeep = false): Promise<void> {
    if (!auth.isLoggedIn || !auth.activeVenueId) return
    const isNewest = beginLoad()
    const isSameSession = sameSession()
    const droppedBefore = dropped
    // What can't be read now is asked for again soon.
    const pending = await apiCall<StaffMessage[]>('/staff-messages/pending', {
      silentBackground: true,
    }).catch(() => null)
    if (!pending || !isSameSession() || !isNewest()) return
    // The list still holds what has been answered since it was asked for.
    if (dropped !== droppedBefore) return load(withBeep)
    const list = pending.filter(({ id }) => !read.has(id))
    for (const one of pending) if (read.has(one.id)) confirmRead(one).catch(() => undefined)
    const grew = list.length > messages.value.length
    messages.value = list
    const next = list[0]
    if (!next || next.id === announced) return
    announced = next.id
    failure.value = ''
    if (withBeep || grew) playScreenTone('messageBeep')
    void readAloud(labels, next, auth.language)
  }

  function drop(message: StaffMessage) {
    dropped++
    messages.value = messages.value.filter(({ id }) => id !== message.id)
  }

  /** Fails only when the server refuses it. */
  async function confirm(message: StaffMessage) {
    await withTimeout(confirmRead(message), patience).catch((error: unknown) => {
      if (!outcomeUnknown(error)) throw error
    })
    read.add(message.id)
  }

  async function acknowledge(message: StaffMessage) {
    if (acknowledging.value) return
    acknowledging.value = true
    failure.value = ''
    try {
      await confirm(message)
      drop(message)
    } catch (error) {
      // The message stays, and so does the button.
      failure.value = errorText(labels, error)
    } finally {
      acknowledging.value = false
    }
  }

  watch(
    () => [auth.userId, auth.activeVenueId],
    () => {
      messages.value = []
      announced = ''
      void load()
    },
    { immediate: true },
  )
  repeatEvery(askEvery, () => load())

  const isMine = (userId: string) => userId === auth.userId
  onLive<{ toUserId: string }>('staff.message', ({ toUserId }) => isMine(toUserId) && load(true))
  onLive<{ toUserId: string }>(
    'staff.message.retract',
    ({ toUserId }) => isMine(toUserId) && load(),
  )
  onLive('reconnected', () => load())
  onLive<{ fromUserId: string; byName: string }>('staff.message.ack', ({ fromUserId, byName }) => {
    if (!isMine(fromUserId)) return
    showNotice({ text: `${byName} — ${labels.MSG_READ}`, color: 'success', timeout: 4000 })
  })

  return {
    message: computed(() => messages.value[0]),
    /** How many wait behind it. */
    more: computed(() => Math.max(0, messages.value.length - 1)),
    acknowledging,
    acknowledge,
    confirm,
    /** Why it couldn't be confirmed. */
    failure,
    drop,
  }
}

function confirmRead({ id }: StaffMessage) {
  return apiCall(`/staff-messages/${id}/ack`, { method: 'POST' })
}
