import { apiCall } from '../api/client'
import { isAuthError } from '../api/errors'
import { createRepeatableWrite } from '../api/repeatableWrite'
import { keepReplyToken, resetAccountTokens } from '../api/tokens'
import { endServerSession, forgetTokens, sendOwedSignOut } from './logout'
import type { MeReply, Registration, SignInReply, TileOrder, UiPrefs } from './records'
import { storeSignOutOwed } from './storedSession'
import { enterTraining } from './training'
import { setTrainingSession } from './trainingSession'

function post<Data>(path: string, body: unknown) {
  return apiCall<Data>(path, { method: 'POST', body })
}

/**
 * Writes of which the second would be refused for what the first has done: a new account's address is
 * taken, a link is used up, a password is no longer current. Asked for again after a lost answer, each
 * is the same write.
 */
const { write } = createRepeatableWrite()

export async function login(email: string, password: string): Promise<SignInReply> {
  return signIn(() => post('/auth/login', { email: email.trim(), password: password.trim() }))
}

export async function register(fields: Registration): Promise<SignInReply> {
  const { email, password, firstName } = fields
  const body = {
    ...fields,
    email: email.trim(),
    password: password.trim(),
    firstName: firstName.trim(),
  }
  return signIn(() => write('/auth/register', { body }))
}

async function signIn(ask: () => Promise<SignInReply>): Promise<SignInReply> {
  // A training server left over from somebody else would turn everybody away.
  setTrainingSession(null)
  // Later, it would end the session that begins now.
  await sendOwedSignOut()
  const reply = await ask()
  storeSignOutOwed(false)
  await resetAccountTokens(reply)
  await keepReplyToken(reply)
  return enterFirstTrainingVenue(reply)
}

/** A trainee works in the practice copy from the first minute, or not at all. */
async function enterFirstTrainingVenue(reply: SignInReply): Promise<SignInReply> {
  const venue = reply.trainingVenues?.[0]
  if (!venue) return reply
  try {
    return { ...(await enterTraining(venue)), trainingVenues: reply.trainingVenues }
  } catch (error) {
    await endServerSession()
    await forgetTokens()
    throw error
  }
}

export function fetchMe(): Promise<MeReply> {
  return apiCall<MeReply>('/auth/me')
}

export function postLanguage(lang: string) {
  return post('/auth/language', { lang })
}

export function postTileOrder(block: string, order: string[]) {
  return post<{ tileOrder?: TileOrder }>('/auth/tile-order', { block, order })
}

type UiPrefsPart = { collapsed: string[] } | { hit: string } | { statsBasis: string }

export function saveUiPrefs(part: UiPrefsPart) {
  return post<{ uiPrefs?: UiPrefs }>('/auth/ui-prefs', part)
}

/** Ends every other session of this person. */
export async function logoutAll() {
  return keepReplyToken(await post<{ token?: string }>('/auth/logout-all', {}))
}

export async function changePassword(currentPassword: string, newPassword: string) {
  const body = { currentPassword, newPassword }
  return keepReplyToken(await write<{ token?: string }>('/auth/change-password', { body }))
}

export async function deleteAccount(password: string) {
  const person = await signedInPerson().catch(() => undefined)
  try {
    // Sent again, it could meet the next person on a shared device.
    const request = { method: 'POST', body: { password }, onlyOnce: true }
    await apiCall('/auth/delete-account', request)
  } catch (error) {
    // The answer may have been lost, and not the wish: whoever is known no more has been deleted.
    const left = person && (await signedInPerson().catch(() => person))
    if (left === person) throw error
  }
  await forgetTokens()
}

/** Nobody, when the server knows of no session. */
async function signedInPerson(): Promise<string | null> {
  try {
    return (await fetchMe()).user.id ?? null
  } catch (error) {
    if (isAuthError(error)) return null
    throw error
  }
}

export function forgotPassword(email: string, lang: string) {
  return post('/auth/forgot-password', { email: email.trim(), lang })
}

export function resetPassword(token: string, password: string) {
  return write('/auth/reset-password', { body: { token, password: password.trim() } })
}
