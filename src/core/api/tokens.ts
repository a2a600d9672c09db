import { Preferences } from '@capacitor/preferences'
import { decodeBase64Url } from './base64Url'
import { isNative } from './device'

/**
 * The phone shell signs in with bearer tokens instead of a cookie: one for each account on the
 * device, of which one is current. In a browser all of this does nothing.
 */
const currentKey = 'morenta_token'
const accountsKey = 'morenta_accounts'

/** The part of a sign-in reply that concerns tokens. */
interface TokenReply {
  token?: string | null
  user?: { id: string }
}

let current: string | null = null
let firstLoad: Promise<string | null> | undefined
let lastChange: Promise<unknown> = Promise.resolve()

export function nativeToken(): string | null {
  return current
}

async function loadNativeToken(): Promise<string | null> {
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

async function readAccountTokens(): Promise<string[]> {
  if (!isNative()) return []
  try {
    const { value } = await Preferences.get({ key: accountsKey })
    const list: unknown = JSON.parse(value ?? '[]')
    return Array.isArray(list) ? list.filter((token) => typeof token === 'string') : []
  } catch {
    return []
  }
}

async function storeAccountTokens(tokens: string[]) {
  if (!isNative()) return
  const value = JSON.stringify(tokens)
  await ignoringFailure(
    tokens.length
      ? Preferences.set({ key: accountsKey, value })
      : Preferences.remove({ key: accountsKey }),
  )
}

export async function writeAccountTokens(tokens: string[]) {
  await changeAccountTokens(() => tokens)
}

export function clearAccountTokens() {
  return writeAccountTokens([])
}

/**
 * Changes the list from what it holds at that moment. Changes wait for each other, else one would
 * bring back a token that another has just replaced or thrown away.
 */
export function changeAccountTokens(change: (tokens: string[]) => string[]): Promise<string[]> {
  const changing = lastChange.then(async () => {
    const before = await readAccountTokens()
    const after = change(before)
    if (after.join() !== before.join()) await storeAccountTokens(after)
    return after
  })
  lastChange = changing
  return changing
}

/** The stored tokens, with the current account's among them. */
export function deviceTokens(): Promise<string[]> {
  return changeAccountTokens(withCurrent)
}

function withCurrent(tokens: string[]): string[] {
  if (!current) return tokens
  const userId = tokenUserId(current)
  const listed = userId !== null && tokens.some((token) => tokenUserId(token) === userId)
  return listed ? tokens : [current, ...tokens]
}

/** Whose token it is. Read, never trusted: only the server checks the signature. */
export function tokenUserId(token: string): string | null {
  try {
    const { sub } = JSON.parse(decodeBase64Url(token.split('.')[1] ?? '')) as { sub?: unknown }
    return typeof sub === 'string' ? sub : null
  } catch {
    return null
  }
}

/** Whether this is a newer token of the same person, with which a refused request may go again. */
export function isNewerToken(token: string | null | undefined, expired: string): boolean {
  return !!token && token !== expired && tokenUserId(token) === tokenUserId(expired)
}

/** Puts the fresh token that the server handed back in the place of the one that was sent. */
export async function rotateNativeToken(sent: string, fresh: string) {
  if (!sent || sent === fresh) return
  const userId = tokenUserId(sent)
  if (userId === null || tokenUserId(fresh) !== userId) return
  if (current === sent) await saveNativeToken(fresh)
  await changeAccountTokens((tokens) => tokens.map((token) => (token === sent ? fresh : token)))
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
  await changeAccountTokens((tokens) =>
    tokens.map((token) => (userId && tokenUserId(token) === userId ? fresh : token)),
  )
  return reply
}

/** After a sign-in the device knows this one account. */
export async function resetAccountTokens<Reply extends TokenReply>(reply: Reply): Promise<Reply> {
  if (reply.token) await writeAccountTokens([reply.token])
  return reply
}

/** Adds one more account to the device, in place of an older sign-in of the same person. */
export async function addAccountToken<Reply extends TokenReply>(reply: Reply): Promise<Reply> {
  const { token, user } = reply
  if (!token) return reply
  await changeAccountTokens((tokens) => {
    const others = withCurrent(tokens).filter((other) => tokenUserId(other) !== user?.id)
    return [...others, token]
  })
  return reply
}

async function ignoringFailure(write: Promise<void>) {
  try {
    await write
  } catch {
    // The shell's preferences are a convenience: without them the person signs in again.
  }
}
