/*
 * Runs the auth store against a fake page and a fake server, and checks what it keeps, drops or
 * puts back when replies come late, are refused or never come. Each test gets a new Pinia, but the
 * store's read counters, its language choice and the training session live in modules and outlast
 * it. Tests about timing start a call without awaiting it, change the session, and only then let
 * the answer in. The last group goes through the API client as well, which renews a training token
 * that was refused.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { apiCall } from '../api/client'
import { useAuthStore } from './auth'
import { setTrainingSession, trainingSession } from './trainingSession'

const [ola, jan] = ['00000000-0000-4000-8000-00000000000a', '00000000-0000-4000-8000-00000000000b']
const venue = '00000000-0000-4000-8000-0000000000f1'

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
})
afterEach(() => {
  // Resets the state kept outside of Pinia, such as a language not yet saved or a training
  // session. It also writes to the storage, so it comes before the stubbed globals are taken away.
  useAuthStore().clearSession()
  vi.unstubAllGlobals()
})

/**
 * `more` overrides fields beside the user, such as the venue role; `user` adds to the person. The
 * first name equals the id, so a reply applied to the wrong person shows.
 */
function me(id: string, more: object = {}, user: object = {}) {
  const data = { user: { id, firstName: id, ...user }, activeVenueId: venue, venueRole: 'waiter' }
  return { data: { ...data, ...more } }
}

/**
 * `never` as the request lets the handler match whatever it takes, and `Awaited` leaves the plain
 * answer whether or not the handler returns a promise.
 */
type Reply = Parameters<typeof fakeServer>[0] extends (request: never) => infer Answer
  ? Awaited<Answer>
  : never

/** Holds back the answers to /auth/me, so that a test gives them in any order. */
function heldReplies() {
  // An entry appears only once its request has reached the server, so tests wait for the length
  // before they answer by index.
  const replies: ((reply: Reply) => void)[] = []
  fakeServer(({ call }) =>
    call === 'GET /auth/me' ? new Promise<Reply>((resolve) => replies.push(resolve)) : {},
  )
  return replies
}

describe('a reply that comes late', () => {
  // Signing in, reading, signing out and signing in again count 1, 2, 3, 4. Reply 2 is older than
  // the applied 4 and is dropped; the 401 is ignored because 2 is no longer the last read.
  test.each([
    { what: 'the old session', reply: me(ola) },
    { what: 'its end', reply: { status: 401, error: 'UNAUTHORIZED' } },
  ])('about $what changes nothing for the next person', async ({ reply }) => {
    const auth = useAuthStore()
    const replies = heldReplies()
    auth.setLoggedIn(ola)
    const asked = auth.hydrateActiveVenue()
    await vi.waitFor(() => expect(replies).toHaveLength(1))
    auth.clearSession()
    auth.setLoggedIn(jan)

    replies[0]?.(reply)
    await asked
    expect(auth).toMatchObject({ isLoggedIn: true, userId: jan, userFirstName: null })
    expect(localStorage.getItem('userID')).toBe(jan)
  })

  test('never undoes a newer one', async () => {
    const auth = useAuthStore()
    const replies = heldReplies()
    auth.setLoggedIn(ola)
    // Both calls take their number before their first await, so the second is the newer one
    // whatever order the answers come in.
    const asked = [auth.hydrateActiveVenue(), auth.hydrateActiveVenue()]
    await vi.waitFor(() => expect(replies).toHaveLength(2))
    replies[1]?.(me(ola, { venueRole: 'manager' }))
    await asked[1]
    replies[0]?.(me(ola, { venueRole: 'waiter' }))
    await asked[0]
    expect(auth.venueRole).toBe('manager')
  })
})

test('what one person arranged never reaches the next', async () => {
  const auth = useAuthStore()
  auth.setLoggedIn(ola)
  fakeServer(() => ({ data: { tileOrder: { day: ['menu'] }, uiPrefs: { collapsed: ['menu'] } } }))
  // Both saves note the user id before they wait. When the answers come, Jan's id no longer
  // matches it, and the server's copy of the arrangement is left aside.
  const saving = [auth.saveTileOrder('day', ['menu']), auth.saveCollapsed(['menu'])]
  auth.clearSession()
  auth.setLoggedIn(jan)
  await Promise.all(saving)
  expect([auth.tileOrder, auth.uiPrefs]).toEqual([{}, {}])
})

test('only a refusal ends the session; without an answer everything stays', async () => {
  const auth = useAuthStore()
  auth.setLoggedIn(ola)
  auth.setActiveVenue(venue, 'waiter')
  // A 502 says nothing about the session, so the venue known so far is returned; the 403 below
  // clears it, and the null is the venue after clearing.
  fakeServer(() => ({ status: 502 }))
  expect(await auth.hydrateActiveVenue()).toBe(venue)
  expect(auth.isLoggedIn).toBe(true)

  fakeServer(() => ({ status: 403, error: 'FORBIDDEN' }))
  expect(await auth.hydrateActiveVenue()).toBeNull()
  expect(auth.isLoggedIn).toBe(false)
  expect(localStorage.getItem('activeVenueId')).toBeNull()
})

test('a reloaded page takes up what is sound of the stored session', () => {
  const auth = useAuthStore()
  // `admin` is no venue role: it is dropped from both fields, while the rest of the session is
  // still taken up.
  const stored = { userID: ola, logged: 'true', venueRole: 'admin', venueExtraRoles: 'bar,admin' }
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value)
  auth.initFromStorage()
  expect(auth).toMatchObject({
    userId: ola,
    isLoggedIn: true,
    venueRole: null,
    extraRoles: ['bar'],
  })
  expect(auth.language).toBe('pl')

  // An unusable id voids the whole session. The stored values are assigned over the state, so the
  // signed-out ones must be given explicitly, or the earlier `isLoggedIn` would stay true.
  localStorage.setItem('userID', 'someone')
  auth.initFromStorage()
  expect(auth.isLoggedIn).toBe(false)
  expect(localStorage.getItem('logged')).toBeNull()
})

test('a full storage keeps nobody from working', async () => {
  const auth = useAuthStore()
  fakeServer(() => me(ola))
  // Every write throws from here on. Starting, signing in and reading the session all store
  // something, so none of them may let that error through.
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('The quota has been exceeded', 'QuotaExceededError')
  })
  auth.initFromStorage()
  auth.setLoggedIn(ola)
  expect(await auth.hydrateActiveVenue()).toBe(venue)
})

test('extra roles belong to one venue', () => {
  const auth = useAuthStore()
  auth.setActiveVenue(venue, 'waiter')
  auth.setExtraRoles(['manager', 'admin'])
  // The same venue with another role keeps the extra roles; only a different venue id empties
  // them. That is why roles are set after the venue, never before. Jan's id below merely serves as
  // another venue.
  auth.setActiveVenue(venue, 'bar')
  expect([auth.hasRole('bar'), auth.hasRole('manager')]).toEqual([true, true])
  auth.setActiveVenue(jan, 'bar')
  expect(auth.hasRole('manager')).toBe(false)
})

/** An account on a server that remembers its language. */
function account(language: string | null) {
  const saved: unknown[] = []
  // Read anew at each request, so a test can change the language or start refusing halfway. A
  // refused save is not recorded, and `/auth/me` goes on answering.
  const server = { language, saved, refuses: false }
  fakeServer(({ call, body }) => {
    if (call === 'GET /auth/me') return me(ola, {}, { language: server.language })
    if (call !== 'POST /auth/language') return {}
    if (server.refuses) return { status: 500, error: 'INTERNAL_ERROR' }
    const { lang } = body as { lang: string }
    saved.push(lang)
    server.language = lang
    return {}
  })
  return server
}

describe('the language', () => {
  test('picked while signed out goes to the account that signs in', async () => {
    const auth = useAuthStore()
    const server = account('pl')
    auth.setLanguage('DE')
    expect(server.saved).toEqual([])
    auth.setLoggedIn(ola)
    await auth.hydrateActiveVenue()
    // Reading the session doesn't wait for the language to be saved, hence the polling. The second
    // read finds `de` on the account and must not send it again.
    await vi.waitFor(() => expect(server.saved).toEqual(['de']))
    await auth.hydrateActiveVenue()
    expect(auth.language).toBe('de')
    expect(server.saved).toEqual(['de'])
  })

  test('of the account comes to the device, if the application speaks it', async () => {
    const auth = useAuthStore()
    auth.setLoggedIn(ola)
    const server = account('uk-UA')
    await auth.hydrateActiveVenue()
    expect(auth.language).toBe('uk')
    // A language the application doesn't know leaves the device with the one it has, rather than
    // falling back to a default.
    server.language = 'sw'
    await auth.hydrateActiveVenue()
    expect(auth.language).toBe('uk')
  })

  test('stays chosen until the server has taken it', async () => {
    const auth = useAuthStore()
    auth.setLoggedIn(ola)
    const server = account('pl')
    // The failed save leaves the choice pending: it outranks the account's `pl` at the next read,
    // and a later read sends it again.
    server.refuses = true
    auth.setLanguage('fr')
    await auth.hydrateActiveVenue()
    expect(auth.language).toBe('fr')
    server.refuses = false
    await auth.hydrateActiveVenue()
    await vi.waitFor(() => expect(server.saved).toEqual(['fr']))
  })

  test("isn't undone by a reply from before the choice was saved", async () => {
    const auth = useAuthStore()
    const replies = heldReplies()
    auth.setLoggedIn(ola)
    const asked = auth.hydrateActiveVenue()
    await vi.waitFor(() => expect(replies).toHaveLength(1))
    // The choice must be later than the question by the clock, which counts whole milliseconds;
    // without the pause both could fall into the same one.
    await new Promise((resolve) => setTimeout(resolve, 5))
    auth.setLanguage('cs')
    // Lets the save finish, as the fake server answers it at once. The choice is then no longer
    // pending, and only its time tells that the reply with `pl` is older.
    await new Promise((resolve) => setTimeout(resolve, 5))
    replies[0]?.(me(ola, {}, { language: 'pl' }))
    await asked
    expect(auth.language).toBe('cs')
  })
})

test('preferences show at once and go back when the server refuses them', async () => {
  const auth = useAuthStore()
  // The answers carry no preferences, so what was set locally stays and becomes the state to go
  // back to.
  fakeServer(() => ({ data: {} }))
  await auth.saveTileOrder('day', ['menu', 'stock'])
  await auth.saveStatsBasis('gross')

  const requests = fakeServer(() => ({ status: 400, error: 'BAD' }))
  const saving = [auth.saveTileOrder('day', []), auth.saveStatsBasis('auto')]
  // Checked before anything is awaited: an empty order removes its block and `auto` removes the
  // basis, so both objects are empty already.
  expect([auth.tileOrder, auth.uiPrefs]).toEqual([{}, {}])
  const results = await Promise.allSettled(saving)
  expect(results.map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  expect([auth.tileOrder, auth.uiPrefs]).toEqual([
    { day: ['menu', 'stock'] },
    { statsBasis: 'gross' },
  ])
  // `auto` is only missing from the local state; the server still has to be told the word.
  expect(requests.map(({ body }) => body)).toContainEqual({ statsBasis: 'auto' })
})

test('preferences that arrived without an answer stay', async () => {
  const auth = useAuthStore()
  auth.setLoggedIn(ola)
  const kept = { tileOrder: { day: ['menu'] }, uiPrefs: { collapsed: ['day'] } }
  // With the save's answer lost, the store asks `/auth/me` what was kept. Where that equals the
  // wish, the save counts as done.
  fakeServer(({ call }) => (call === 'GET /auth/me' ? me(ola, {}, kept) : 'lost'))
  await Promise.all([auth.saveTileOrder('day', ['menu']), auth.saveCollapsed(['day'])])
  expect([auth.tileOrder, auth.uiPrefs]).toEqual([kept.tileOrder, kept.uiPrefs])
  // The server still has `menu`, not `stock`, so the error comes through and the state follows the
  // server.
  await expect(auth.saveTileOrder('day', ['stock'])).rejects.toThrow()
  expect(auth.tileOrder).toEqual(kept.tileOrder)
})

/** A training server that turns the old token away, and this answer to a new ticket. */
function trainingServer(ticketUse: Reply) {
  // The ticket and the entry are answered before the token is looked at; everything else needs
  // `Bearer new`.
  return fakeServer(({ call, headers }) => {
    if (call === 'POST /train/ticket') return { data: { ticket: 't', apiBase: '/_train' } }
    if (call === 'POST /train/enter') return ticketUse
    if (headers.get('Authorization') === 'Bearer new') return me(ola)
    return { status: 401, error: 'UNAUTHORIZED' }
  })
}

describe('a training token that has expired', () => {
  const training = { venueId: venue, venueName: 'Demo', voluntary: false }

  test('is renewed for the same venue', async () => {
    const auth = useAuthStore()
    auth.setLoggedIn(ola)
    setTrainingSession({ ...training, base: '/_train', token: 'old' })
    const requests = trainingServer({ data: { user: { id: ola }, token: 'new' } })
    expect(await auth.hydrateActiveVenue()).toBe(venue)
    expect(auth.isTrain).toBe(true)
    // Only the token changes; the venue, its name and `voluntary` are carried over from the old
    // session.
    expect(trainingSession()).toEqual({ ...training, base: '/_train', token: 'new' })
    const entry = requests.find(({ call }) => call === 'POST /train/enter')
    // Entry goes to the base named with the ticket, without cookies or the device key.
    expect(entry).toMatchObject({ url: '/_train/api/v1/train/enter', credentials: 'omit' })
    expect(entry?.headers.has('X-Device-Key')).toBe(false)
  })

  test('costs no tap: what it was refused goes once more, after one new ticket for all', async () => {
    useAuthStore().setLoggedIn(ola)
    setTrainingSession({ ...training, base: '/_train', token: 'old' })
    const requests = trainingServer({ data: { user: { id: ola }, token: 'new' } })
    await Promise.all([apiCall('/orders', { method: 'POST' }), apiCall('/assistant')])
    const calls = requests.map(({ call }) => call).sort()
    const [orders, assistant] = ['POST /orders', 'GET /assistant']
    const ticket = ['POST /train/enter', 'POST /train/ticket']
    // Two refused calls, each sent twice, share one ticket and one entry: six requests. They are
    // sorted because parallel calls have no fixed order.
    expect(calls).toEqual([assistant, assistant, orders, orders, ...ticket])
  })

  test('brings nobody back who has left the training meanwhile', async () => {
    setTrainingSession({ ...training, base: '/_train', token: 'old' })
    trainingServer({ data: { user: { id: ola }, token: 'new' } })
    const asking = apiCall('/assistant')
    // Leaves before the refusal arrives. The renewal must not store a new session then, and the
    // caller gets the original error.
    setTrainingSession(null)
    await expect(asking).rejects.toThrow('UNAUTHORIZED')
    expect(trainingSession()).toBeNull()
  })

  test('ends the session when no new one is given', async () => {
    const auth = useAuthStore()
    auth.setLoggedIn(ola)
    setTrainingSession({ ...training, base: '/_train', token: 'old' })
    // An entry without a token renews nothing, so the 401 stands and clears the person's session
    // together with the training.
    trainingServer({ data: { user: { id: ola } } })
    expect(await auth.hydrateActiveVenue()).toBeNull()
    expect([auth.isLoggedIn, trainingSession()]).toEqual([false, null])
  })
})
