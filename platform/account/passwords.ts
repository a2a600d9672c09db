/*
 * Changes and resets passwords and signs people out of their other devices. A change needs the
 * current password and keeps the calling session; a reset needs a token from a mail and ends all
 * sessions of the person.
 */
import { account, open, Refusal, type AccountCall, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId, stateOf, type User, type World } from '../server/world.ts'
import { personAt } from './people.ts'
import { endAllSessions, renewToken } from './sessions.ts'

export const passwordMinLength = 8

export function newPassword(value: unknown): string {
  const password = textOf(value, 'PASSWORD_TOO_SHORT')
  // Seven characters are refused, eight pass.
  if (password.length < passwordMinLength) throw new Refusal(400, 'PASSWORD_TOO_SHORT')
  return password
}

export function checkPassword(user: User, value: unknown) {
  if (textOf(value, 'PASS_WRONG_CURRENT') !== user.password) {
    throw new Refusal(400, 'PASS_WRONG_CURRENT')
  }
}

/** The links in the reset mails, which nobody sends here: `POST /sim/mail` shows them. */
export const resetTokensOf = stateOf((world: World) => {
  const forgetful = world.users.filter(({ email }) => email === 'two@demo.pl')
  return new Map(forgetful.map((user): [string, User] => [newId(), user]))
})

/** Signs the person out everywhere but here. */
function keepOnlyThisSession({ world, user, session }: AccountCall) {
  endAllSessions(world, user, session)
  // The kept session needs a new id too, or tokens handed out for it earlier would go on working.
  // The cookie is unaffected, since the browser's entry holds the session object and not its id.
  return { token: renewToken(world, session) }
}

export const passwordEndpoints: Endpoint[] = [
  account('POST', '/auth/logout-all', keepOnlyThisSession),

  account<{ currentPassword: string; newPassword: string }>(
    'POST',
    '/auth/change-password',
    (call) => {
      checkPassword(call.user, call.body.currentPassword)
      // A refused new password throws before the assignment, so the old one stays.
      call.user.password = newPassword(call.body.newPassword)
      return keepOnlyThisSession(call)
    },
  ),

  open<{ email: string; lang: string }>('POST', '/auth/forgot-password', ({ world, body }) => {
    const user = personAt(world, textOf(body.email, 'LOGIN_NO_ACCOUNT'))
    resetTokensOf(world).set(newId(), user)
  }),

  open<{ token: string; password: string }>('POST', '/auth/reset-password', ({ world, body }) => {
    const tokens = resetTokensOf(world)
    const token = textOf(body.token, 'RESET_TOKEN_INVALID')
    const user = tokens.get(token)
    if (!user) throw new Refusal(400, 'RESET_TOKEN_INVALID')
    // Comes before the token is deleted: after a password that is too short the same link can be
    // tried again.
    user.password = newPassword(body.password)
    tokens.delete(token)
    // No session is spared here, unlike after a change of password.
    endAllSessions(world, user)
  }),
]
