/*
 * Lets several people stay signed in on one browser and changes which of them is at work. The
 * browser's entry, found by its cookie, holds the sessions and the active one; switching, adding
 * and removing all work on that entry. A caller known by token alone has no entry and counts as
 * the one person here.
 */
import type { DeviceAccount } from '../../src/core/session/records.ts'
import { account, open, Refusal, type AccountCall, type Endpoint } from '../server/endpoint.ts'
import {
  browserSession,
  endSession,
  forgetBrowser,
  rememberInBrowser,
  startSession,
  workplaceOf,
  type Session,
} from './sessions.ts'
import { personWith, signInReply, type Credentials } from './signIn.ts'

/** Everybody signed in on this browser, so that staff who share a tablet switch with a tap. */
function sessionsHere({ world, headers, session }: AccountCall): Session[] {
  return browserSession(world, headers)?.sessions ?? [session]
}

function deviceAccount(session: Session): DeviceAccount {
  const workplace = workplaceOf(session)
  return {
    userId: session.user.id,
    firstName: session.user.firstName,
    venueRole: workplace?.role ?? null,
    venueName: workplace?.venue.name ?? null,
  }
}

function accountHere(call: AccountCall<{ userId: string }>): Session {
  // Searches this browser's sessions alone, so somebody signed in elsewhere is not found.
  const found = sessionsHere(call).find(({ user }) => user.id === call.body.userId)
  if (!found) throw new Refusal(404, 'ACCOUNT_NOT_ON_DEVICE')
  return found
}

export const browserAccountEndpoints: Endpoint[] = [
  account('GET', '/auth/accounts', (call) => ({
    accounts: sessionsHere(call).map(deviceAccount),
    activeUserId: call.user.id,
  })),

  account<{ userId: string }>('POST', '/auth/switch', (call) => {
    const chosen = accountHere(call)
    const browser = browserSession(call.world, call.headers)
    // Without a browser entry the chosen session is the caller's own, and there is nothing to
    // switch.
    if (browser) browser.active = chosen
    return signInReply(call.world, chosen)
  }),

  open<Credentials>('POST', '/auth/add-account', (call) => {
    const session = startSession(call.world, personWith(call))
    // False keeps the others on the list. An earlier session of the same person gives way to this
    // one, which becomes active.
    rememberInBrowser(call, session, false)
    return signInReply(call.world, session)
  }),

  account<{ userId: string }>('POST', '/auth/remove-account', (call) => {
    // Has to come before the check below: ending the active session makes the first remaining one
    // active, or null when none is left.
    endSession(call.world, accountHere(call))
    const loggedOut = !browserSession(call.world, call.headers)?.active
    if (loggedOut) forgetBrowser(call)
    return { loggedOut }
  }),
]
