import { Preferences } from '@capacitor/preferences'
import { isNative } from './device'

/**
 * The phone shell signs in with bearer tokens instead of a cookie: one for each account on the
 * device, of which one is current. In a browser all of this does nothing.
 */
const currentKey = 'morenta_token'
const accountsKey = 'morenta_accounts'

/** The part of a sign-in reply that concerns tokens. */
export interface TokenReply {
  token?: string | null
  user?: { id: string }
}

let current: string | null = null
let firstLoad: Promise<string | null> | undefined

export function nativeToken(): string | null {
  return current
}

export async function loadNativeToken(): Promise<string | null> {
  if (!isNative()) return null
  try {
    const { value } = await Preferences.get({ key: currentKey })
    if (value) current = value
  } catch {
    // The token in memory stays in force.
  }
  return current
}

/** Settles once the stored token has been read for the first time on this page. */
export function nativeTokenReady(): Promise<string | null> {
  firstLoad ??= loadNativeToken()
  return firstLoad
}

export async function saveNativeToken(token: string) {
  if (!isNative()) return
  current = token
  await ignoringFailure(Preferences.set({ key: currentKey, value: token }))
}

export async function clearNativeToken() {
  current = null
  if (isNative()) await ignoringFailure(Preferences.remove({ key: currentKey }))
}

export async function readAccountTokens(): Promise<string[]> {
  if (!isNative()) return []
  try {
    const { value } = await Preferences.get({ key: accountsKey })
    const list: unknown = JSON.parse(value ?? '[]')
    return Array.isArray(list) ? list.filter((token) => typeof token === 'string') : []
  } catch {
    return []
  }
}

export async function writeAccountTokens(tokens: string[]) {
  if (!isNative()) return
  await ignoringFailure(Preferences.set({ key: accountsKey, value: JSON.stringify(tokens) }))
}

export async function clearAccountTokens() {
  if (isNative()) await ignoringFailure(Preferences.remove({ key: accountsKey }))
}

/** The stored tokens, with the current account's among them. */
export async function deviceTokens(): Promise<string[]> {
  const tokens = await readAccountTokens()
  if (!current) return tokens
  const userId = tokenUserId(current)
  if (userId !== null && tokens.some((token) => tokenUserId(token) === userId)) return tokens
  const all = [current, ...tokens]
  await writeAccountTokens(all)
  return all
}

/** Whose token it is. Read, never trusted: only the server checks the signature. */
export function tokenUserId(token: string): string | null {
  try {
    const payload = (token.split('.')[1] ?? '').replaceAll('-', '+').replaceAll('_', '/')
    const { sub } = JSON.parse(atob(payload.padEnd(Math.ceil(payload.length / 4) * 4, '='))) as {
      sub?: unknown
    }
    return typeof sub === 'string' ? sub : null
  } catch {
    return null
  }
}

/** Puts the fresh token that the server handed back in the place of the one that was sent. */
export async function rotateNativeToken(sent: string, fresh: string) {
  if (!sent || sent === fresh) return
  const userId = tokenUserId(sent)
  if (userId === null || tokenUserId(fresh) !== userId) return
  if (current === sent) await saveNativeToken(fresh)
  const tokens = await readAccountTokens()
  if (tokens.includes(sent)) {
    await writeAccountTokens(tokens.map((token) => (token === sent ? fresh : token)))
  }
}

/**
 * Makes the token of a sign-in reply the current one. The same user's listed token is replaced
 * too: after a password change the old one is dead.
 */
export async function keepReplyToken<Reply extends TokenReply>(reply: Reply): Promise<Reply> {
  if (!reply.token) return reply
  const fresh = reply.token
  await saveNativeToken(fresh)
  const userId = tokenUserId(fresh)
  const tokens = await readAccountTokens()
  if (userId !== null && tokens.some((token) => tokenUserId(token) === userId)) {
    await writeAccountTokens(
      tokens.map((token) => (tokenUserId(token) === userId ? fresh : token)),
    )
  }
  return reply
}

/** After a sign-in the device knows this one account. */
export async function resetAccountTokens<Reply extends TokenReply>(reply: Reply): Promise<Reply> {
  if (reply.token) await writeAccountTokens([reply.token])
  return reply
}

/** Adds one more account to the device, in place of an older sign-in of the same person. */
export async function addAccountToken<Reply extends TokenReply>(reply: Reply): Promise<Reply> {
  if (!isNative() || !reply.token) return reply
  const others = (await deviceTokens()).filter((token) => tokenUserId(token) !== reply.user?.id)
  await writeAccountTokens([...others, reply.token])
  return reply
}

async function ignoringFailure(write: Promise<void>) {
  try {
    await write
  } catch {
    // The shell's preferences are a convenience: without them the person signs in again.
  }
}
