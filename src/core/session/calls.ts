import { apiCall, apiCallNoData } from '../api/client'
import {
  clearAccountTokens,
  clearNativeToken,
  keepReplyToken,
  resetAccountTokens,
} from '../api/tokens'
import { withTimeout } from '../withTimeout'
import { postToDemoParent } from './demoParent'
import type { MeReply, Registration, SignInReply, TileOrder, UiPrefs } from './records'
import { enterTraining } from './training'
import { setTrainingSession } from './trainingSession'

function post<Data>(path: string, body: unknown) {
  return apiCall<Data>(path, { method: 'POST', body })
}

export async function login(email: string, password: string): Promise<SignInReply> {
  return signIn('/auth/login', { email: email.trim(), password: password.trim() })
}

export async function register(fields: Registration): Promise<SignInReply> {
  const { email, password, firstName } = fields
  return signIn('/auth/register', {
    ...fields,
    email: email.trim(),
    password: password.trim(),
    firstName: firstName.trim(),
  })
}

async function signIn(path: string, body: unknown): Promise<SignInReply> {
  // A training server left over from somebody else would turn everybody away.
  setTrainingSession(null)
  const reply = await post<SignInReply>(path, body)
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
  return keepReplyToken(await post<{ token?: string }>('/auth/change-password', body))
}

export async function deleteAccount(password: string) {
  await post('/auth/delete-account', { password })
  await forgetTokens()
}

export function forgotPassword(email: string, lang: string) {
  return post('/auth/forgot-password', { email: email.trim(), lang })
}

export function resetPassword(token: string, password: string) {
  return post('/auth/reset-password', { token, password: password.trim() })
}

type LogoutHook = () => unknown
const logoutHooks = new Set<LogoutHook>()
const hookPatience = 3000

/** Runs before each sign-out, while the session still holds. */
export function onLogout(hook: LogoutHook): () => void {
  logoutHooks.add(hook)
  return () => logoutHooks.delete(hook)
}

/** Ends the session on the server and the device. The caller clears the store or reloads. */
export async function logout() {
  for (const hook of logoutHooks) await withTimeout(tidyUp(hook), hookPatience)
  postToDemoParent({ type: 'logout' })
  setTrainingSession(null)
  await forgetTokens()
  await endServerSession()
  // A reply that was still on its way may have brought a fresh token.
  await forgetTokens()
}

async function tidyUp(hook: LogoutHook) {
  try {
    await hook()
  } catch {
    // Nobody stays signed in for that.
  }
}

async function endServerSession() {
  try {
    await apiCallNoData('/auth/logout', { method: 'POST' })
  } catch {
    // Without an answer the device still forgets who was signed in.
  }
}

async function forgetTokens() {
  await clearAccountTokens()
  await clearNativeToken()
}
