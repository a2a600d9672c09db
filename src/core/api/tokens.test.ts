/*
 * Runs the token store as on a phone, with the shell's preferences replaced by a map and the
 * server by a fake one. The tests sign people in, let replies bring fresh tokens, and then compare
 * the current token in memory with the stored list of the device. Both outlive a single test, so
 * they are cleared after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { switchAccount } from '../session/accountSwitch'
import { logout } from '../session/logout'
import { listDeviceAccounts } from '../session/deviceAccounts'
import { apiCall } from './client'
import {
  addAccountToken,
  clearAccountTokens,
  clearNativeToken,
  deviceTokens,
  keepReplyToken,
  nativeToken,
  resetAccountTokens,
  rotateNativeToken,
  saveNativeToken,
} from './tokens'

/**
 * Vitest moves the mocks above the imports, so the map they use has to be hoisted as well.
 */
const { preferences } = vi.hoisted(() => ({ preferences: new Map<string, string>() }))

vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => true, getPlatform: () => 'android' },
}))
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    async get({ key }: { key: string }) {
      await crossing()
      return { value: preferences.get(key) ?? null }
    },
    async set({ key, value }: { key: string; value: string }) {
      await crossing()
      preferences.set(key, value)
    },
    async remove({ key }: { key: string }) {
      await crossing()
      preferences.delete(key)
    },
  },
}))

/** Each call crosses into the phone's own code, so two changes can get into each other's way. */
function crossing() {
  return new Promise((resolve) => setTimeout(resolve, 1))
}

beforeEach(fakePage)
afterEach(async () => {
  await clearNativeToken()
  await clearAccountTokens()
  vi.unstubAllGlobals()
})

/** A token as the server makes them; the edition sets two of the same person apart. */
function tokenOf(sub: string, edition = 1): string {
  // Only the middle part is ever read. The padding goes because tokens carry base64url without it.
  return `head.${btoa(JSON.stringify({ sub, edition })).replaceAll('=', '')}.signature`
}

const [ola, jan] = [tokenOf('ola'), tokenOf('jan')]
const [freshOla, freshJan] = [tokenOf('ola', 2), tokenOf('jan', 2)]

/**
 * The list is cut down to this one token first; then the token becomes the current one.
 */
async function signIn(token: string) {
  await resetAccountTokens({ token })
  await keepReplyToken({ token })
}

test('a fresh token takes the place of the one that was sent, wherever that was', async () => {
  await signIn(ola)
  await addAccountToken({ token: jan, user: { id: 'jan' } })
  fakeServer(() => ({ headers: { 'x-session-token': freshJan } }))

  // Jan's token is sent explicitly while Ola is current, so only the list may change and Ola stays
  // signed in.
  await apiCall('/auth/me', { headers: { Authorization: `Bearer ${jan}` } })
  expect(await deviceTokens()).toEqual([ola, freshJan])
  expect(nativeToken()).toBe(ola)

  // Neither call may change anything: the first fresh token belongs to somebody else, and the
  // second sent one has no readable owner.
  await rotateNativeToken(ola, freshJan)
  await rotateNativeToken('unreadable', freshOla)
  expect(nativeToken()).toBe(ola)
  await rotateNativeToken(ola, freshOla)
  expect(nativeToken()).toBe(freshOla)
  expect(await deviceTokens()).toEqual([freshOla, freshJan])
})

test('a write that crosses with a fresh token goes once more with it, but never as somebody else', async () => {
  await signIn(ola)
  let next = freshOla
  // The first call is refused while the fresh token is being stored, and its resend with that
  // token succeeds: two requests. Afterwards each refusal makes Jan current, whose token isn't a
  // newer one of Ola's, so the third request isn't repeated.
  const requests = fakeServer(async ({ headers }) => {
    if (headers.get('Authorization') === `Bearer ${freshOla}` && next === freshOla) return {}
    await saveNativeToken(next)
    return { status: 401, error: 'UNAUTHORIZED' }
  })
  await apiCall('/orders', { method: 'POST' })
  expect(requests).toHaveLength(2)
  next = jan
  await expect(apiCall('/orders', { method: 'POST' })).rejects.toThrow('UNAUTHORIZED')
  expect(requests).toHaveLength(3)
})

test('a device lists each person once, with the token that still works', async () => {
  // Nothing is in the list yet; the current token is put in front when the list is read.
  await saveNativeToken(ola)
  expect(await deviceTokens()).toEqual([ola])
  await addAccountToken({ token: jan, user: { id: 'jan' } })
  // The older token with the same user id is filtered out before the new one is appended.
  await addAccountToken({ token: freshJan, user: { id: 'jan' } })
  expect(await deviceTokens()).toEqual([ola, freshJan])

  // A password change ends the old token.
  await keepReplyToken({ token: freshOla })
  expect(await deviceTokens()).toEqual([freshOla, freshJan])

  // A full sign-in forgets the other accounts, unlike adding one.
  await signIn(jan)
  expect(await deviceTokens()).toEqual([jan])
})

test('whoever works goes on when nobody else could take over', async () => {
  await signIn(ola)
  await addAccountToken({ token: jan, user: { id: 'jan' } })
  const me = { user: { id: 'jan' } }
  // A server that can't answer must not cost the person at work the session: the current token
  // changes only after a good reply.
  fakeServer(() => ({ status: 503 }))
  await expect(switchAccount('jan')).rejects.toThrow()
  expect(nativeToken()).toBe(ola)
  fakeServer(() => ({ data: me }))
  await expect(switchAccount('jan')).resolves.toEqual(me)
  expect(nativeToken()).toBe(jan)
})

test('only accounts that the server refuses leave the device', async () => {
  const [eva, refused] = [tokenOf('eva'), tokenOf('refused')]
  await signIn(ola)
  // Without a user in the reply nobody is filtered out, so the list becomes Ola, refused, Jan,
  // Eva.
  for (const token of [refused, jan, eva]) await addAccountToken({ token })
  fakeServer(({ headers }) => {
    // Three outcomes side by side: a refusal removes the token, a lost answer keeps it but gives
    // no account to show, and a good one gives an account.
    const token = headers.get('Authorization')?.replace('Bearer ', '')
    if (token === refused) return { status: 401, error: 'UNAUTHORIZED' }
    if (token === jan) return 'lost'
    const data = { user: { id: 'x', firstName: 'X' }, venueRole: 'bar', venueName: 'Demo' }
    // The last account's token is replaced at the very moment the refused one goes.
    return { data, headers: token === eva ? { 'x-session-token': tokenOf('eva', 2) } : undefined }
  })

  const { accounts, activeUserId } = await listDeviceAccounts()
  expect(accounts).toHaveLength(2)
  // The replies name user x, so this id can only come from the current token.
  expect(activeUserId).toBe('ola')
  // Removing one token and replacing another both rewrite the whole list. If they overlapped, the
  // later write would bring back the refused token or Eva's old one.
  expect(await deviceTokens()).toEqual([ola, jan, tokenOf('eva', 2)])
})

test('signing out leaves no token behind, not even one from a late reply', async () => {
  await signIn(ola)
  const held: (() => void)[] = []
  const requests = fakeServer(({ call }) => {
    if (call !== 'GET /orders') return {}
    // The reply with the fresh token is held until signing out has begun, so it arrives in the
    // middle of it.
    return new Promise((resolve) => {
      held.push(() => resolve({ headers: { 'x-session-token': freshOla } }))
    })
  })
  const late = apiCall('/orders')
  const leaving = logout()
  held[0]?.()
  await Promise.all([late, leaving])
  expect(requests.at(-1)?.call).toBe('POST /auth/logout')
  expect(requests.at(-1)?.headers.has('Authorization')).toBe(false)
  expect(nativeToken()).toBeNull()
  // Each removal takes a moment to cross into the shell, so the map is polled until it is empty.
  await vi.waitFor(() => expect([...preferences]).toEqual([]))
})
