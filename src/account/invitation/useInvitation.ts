import { ref, shallowRef } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { logout } from '@/core/session/logout'
import { roleHomeRoute } from '@/core/session/roles'
import { moveToVenue } from '@/core/session/venueSwitch'
import { sameInviteEmail } from './inviteEmail'
import type { InvitationReply, InviteAcceptReply } from './records'

type Step =
  | 'loading'
  /** Nobody turned it down, so that the link may be as good as ever. */
  | 'unread'
  /** The link is good for nothing any more. */
  | 'dead'
  | 'invited'
  /** Joined, but somebody who is at work elsewhere stays there until the end of the shift. */
  | 'joined'

/** Leads from the link in the mail to the first page of the new job. */
export function useInvitation() {
  const labels = useLabels()
  const auth = useAuthStore()
  const router = useRouter()
  const { query } = useRoute()
  const path = query.token && `/invite/${encodeURIComponent(String(query.token))}`
  const { write } = createRepeatableWrite()

  const step = ref<Step>('loading')
  const invitation = shallowRef<InvitationReply>()
  /** Somebody else was signed in and had to make room. */
  const signedOther = ref(false)
  const { running: accepting, error, run } = useTask()

  async function open() {
    step.value = 'loading'
    error.value = ''
    const found = await findInvitation()
    // Whoever comes from their mail has none of the texts yet.
    await loadPolishLabels().catch(() => undefined)
    step.value = found
  }

  async function findInvitation(): Promise<'invited' | 'unread' | 'dead'> {
    if (!path) return 'dead'
    if (!auth.userEmail) await auth.hydrateActiveVenue()
    try {
      invitation.value = await apiCall<InvitationReply>(path)
    } catch (failure) {
      error.value = errorText(labels, failure)
      return failure instanceof ApiError && isRefusal(failure) ? 'dead' : 'unread'
    }
    if (auth.isLoggedIn && !sameInviteEmail(auth.userEmail, invitation.value.email)) {
      signedOther.value = true
      await logout().catch(() => undefined)
      auth.clearSession()
    }
    return 'invited'
  }

  async function accept() {
    if (!path) return
    await run(async () => {
      // Right after the sign-in nothing but the person's id is known.
      if (!auth.userEmail) await auth.hydrateActiveVenue()
      const { venueId, role } = await write<InviteAcceptReply>(`${path}/accept`)
      const isThere = !venueId || (await isMoved(venueId))
      // Read again, the used link would look like a dead one.
      if (!isThere) history.replaceState(history.state, '', '/')
      await auth.hydrateActiveVenue()
      if (isThere) await goHome(role)
      else step.value = 'joined'
    })
  }

  async function goHome(role?: string) {
    await router.replace(roleHomeRoute(auth.venueRole) ?? roleHomeRoute(role) ?? '/')
  }

  void open()

  return { step, open, invitation, signedOther, accepting, error, accept, goHome }
}

/** Whoever is asked to wait may hold a good link. */
function isRefusal({ statusCode }: ApiError): boolean {
  return statusCode >= 400 && statusCode < 500 && statusCode !== 429
}

async function isMoved(venueId: string): Promise<boolean> {
  try {
    await moveToVenue(venueId)
    return true
  } catch {
    return false
  }
}
