import { onScopeDispose } from 'vue'
import type { Router } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { supportDeviceId } from './supportDeviceId'
import {
  loadSupportSessions,
  supportEnded,
  supportFollows,
  supportSessions,
} from './supportSessions'

const reportEvery = 30_000
const tapReportEvery = 15_000
/** A timer may come a little early. */
const timerSlack = 2_000

/**
 * Knows which consultants are with the venue and, while there are any, tells them what this screen
 * shows, so that they can follow a person through the application.
 */
export function startSupportLineWatcher(router: Router) {
  const auth = useAuthStore()
  const device = supportDeviceId()
  let reported = { path: '', at: 0 }
  let tapReportedAt = 0

  async function refresh() {
    if (!auth.activeVenueId) return
    await loadSupportSessions()
    report()
  }

  function isWatched() {
    const sessions = supportSessions.value
    return sessions.length > 0 && sessions.every(({ userId }) => userId !== auth.userId)
  }

  /** `active`: somebody did something, and it isn't just the time for it. */
  function report(active = true) {
    if (!isWatched()) return
    const path = currentAddress(router)
    const isFresh = Date.now() - reported.at < reportEvery - timerSlack
    if (!active && path === reported.path && isFresh) return
    reported = { path, at: Date.now() }
    apiCall('/venue/support/screen', {
      method: 'POST',
      body: { path, device, active },
      silentBackground: true,
    }).catch(() => {
      // The next report says more than this one.
    })
  }

  function reportTap() {
    if (Date.now() - tapReportedAt < tapReportEvery) return
    tapReportedAt = Date.now()
    report()
  }

  onEachSession(refresh)
  onLive(['support.started', 'reconnected'], refresh)
  onLive<{ id: string; following?: string | null }>('support.follow', ({ id, following }) =>
    supportFollows(id, following ?? null),
  )
  onLive<{ id: string }>('support.ended', ({ id }) => supportEnded(id))
  onScopeDispose(router.afterEach((_to, _from, failure) => failure || report()))
  onWindowEvent('visibilitychange', () => document.hidden || report())
  onWindowEvent('pointerdown', reportTap, { capture: true, passive: true })
  repeatEvery(reportEvery, () => document.hidden || report(false))
}

/** Without what gives whoever reads it a new password or an invitation. */
function currentAddress(router: Router): string {
  const { path, query, fullPath } = router.currentRoute.value
  return 'token' in query ? path : fullPath
}
