import { nextTick, watch } from 'vue'
import { useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { clearDeviceFp } from '@/core/api/device'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { fillText } from '@/core/i18n/fillText'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { leaveForbiddenPage } from '@/core/session/guard'
import { holdWrites, isHandingOver } from '@/core/session/handover'
import { onRoleChange } from '@/core/session/onRoleChange'
import { roleLabels } from '@/core/session/roles'
import { loadDeviceFingerprint } from '@/device/deviceFingerprint'

/**
 * Begins and ends what belongs to a session: the account read anew, this device made known to the
 * venue. A session restored from the device begins like a sign-in.
 */
export function useLiveSession() {
  const auth = useAuthStore()
  const router = useRouter()
  const labels = useLabels()
  /** Whose session is being read. */
  let asked: string | null = null
  let answer: Promise<unknown> = Promise.resolve()

  watch(
    () => auth.isLoggedIn,
    (signedIn) => {
      if (!signedIn) return leaveForbiddenPage(router)
      void readSession()
      void afterFirstScreen(() => reportDevice(router.currentRoute.value.path))
    },
    { immediate: true },
  )

  /**
   * A session can be ended from any other device. A shared one then goes on with the next person
   * on it, and without anybody else it must ask who is there.
   */
  onWindowEvent('morenta:session-refused', checkSession)
  onLive('reconnected', checkSession)
  // The next person's session answers for whatever is sent before this page knows of them.
  onWindowEvent('morenta:stream-lost', () => {
    if (auth.accounts.length < 2 || isHandingOver.value) return
    void checkSession()
    holdWrites(answer)
  })

  // On a shared device the next person is at work though nobody has chosen them: whoever was in the
  // middle of something finds another page in its place.
  watch(
    () => auth.userId,
    async (next, before) => {
      if (!next || !before || isHandingOver.value) return
      await loadPolishLabels().catch(() => undefined)
      if (auth.userId !== next) return
      await announce(fillText(labels.SESSION_TAKEN_OVER, { '%s': auth.userFirstName ?? '—' }))
    },
    { flush: 'sync' },
  )

  // Pages close and buttons go with the old role.
  onRoleChange((role) => announce(fillText(labels.ROLE_NOW, { '%s': labels[roleLabels[role]] })))

  async function announce(text: string) {
    // Notices to whoever worked here go with the session.
    await nextTick()
    showNotice({ text, color: 'warning', kind: 'session', timeout: 0 })
  }

  /** Whoever was in the middle of something finds the sign-in page in its place, and reads why. */
  async function checkSession() {
    // Whoever signs out knows why.
    const isAtWork = auth.isLoggedIn && !isHandingOver.value
    await readSession()
    if (isAtWork && !auth.isLoggedIn) await announce(labels.SESSION_ENDED)
  }

  /** One question for all the requests that are refused in the same moment. */
  async function readSession() {
    const { userId } = auth
    if (!userId || userId === asked) return
    asked = userId
    answer = auth.hydrateActiveVenue()
    await answer
    asked = null
    leaveForbiddenPage(router)
  }
}

/** People may see their own schedule on any phone, so that page tells the venue of no device. */
async function reportDevice(path: string) {
  if (isOwnSchedule(path)) return
  try {
    const { lock } = await touchDevice()
    if (!lock) clearDeviceFp()
    else if (await loadDeviceFingerprint()) await touchDevice()
  } catch {
    // A device that may not work here hears of it with its first request.
  }
}

function touchDevice() {
  return apiCall<{ lock?: boolean }>('/venue/devices/touch', {
    method: 'POST',
    silentBackground: true,
  })
}

export function isOwnSchedule(path: string): boolean {
  return path === '/me' || path.startsWith('/me/')
}
