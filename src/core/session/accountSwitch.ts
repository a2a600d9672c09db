import { apiCall } from '../api/client'
import { isNative } from '../api/device'
import {
  addAccountToken,
  clearAccountTokens,
  clearNativeToken,
  deviceTokens,
  keepReplyToken,
  nativeToken,
  saveNativeToken,
  tokenUserId,
  writeAccountTokens,
} from '../api/tokens'
import { fetchMe } from './calls'
import type { SignInReply } from './records'

function post<Reply>(path: string, body: object) {
  return apiCall<Reply>(path, { method: 'POST', body })
}

/** Makes another person on this device the one who works now, without a password. */
export async function switchAccount(userId: string): Promise<unknown> {
  if (!isNative()) return post('/auth/switch', { userId })
  const before = nativeToken()
  const token = await listedToken(userId)
  if (!token) throw new Error('ACCOUNT_NOT_ON_DEVICE')
  await saveNativeToken(token)
  try {
    return await fetchMe()
  } catch (error) {
    // The screen still shows the person before: what they do must not count as somebody else's.
    const own = before && (await listedToken(tokenUserId(before)))
    if (own) await saveNativeToken(own)
    throw error
  }
}

async function listedToken(userId: string | null): Promise<string | undefined> {
  return (await deviceTokens()).find((token) => tokenUserId(token) === userId)
}

/** Signs one more person in beside those who are on the device already. */
export async function addAccount(credentials: {
  email: string
  password: string
}): Promise<SignInReply> {
  const reply = await post<SignInReply>('/auth/add-account', {
    email: credentials.email.trim(),
    password: credentials.password.trim(),
  })
  await addAccountToken(reply)
  return keepReplyToken(reply)
}

/** Signs a person out of this device; true when nobody is left on it. */
export async function removeAccount(userId: string): Promise<{ loggedOut: boolean }> {
  if (!isNative()) return post('/auth/remove-account', { userId })
  const current = nativeToken()
  const wasCurrent = current !== null && tokenUserId(current) === userId
  const others = (await deviceTokens()).filter((token) => tokenUserId(token) !== userId)
  await writeAccountTokens(others)
  const [next] = others
  if (!next) {
    await clearAccountTokens()
    await clearNativeToken()
    return { loggedOut: true }
  }
  if (wasCurrent) await saveNativeToken(next)
  return { loggedOut: false }
}
