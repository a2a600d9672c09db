/*
 * Runs the outbox against a simulated server and the browser's own database. `simulate('/fault')`
 * decides which answers are lost, delayed or refused, `sendOrQueue` or `enqueueWrite` brings
 * writes in, and `drainOutbox` sends the waiting ones again. What the server counted for a tile
 * shows how often a write was really performed, apart from how often it was sent. Writes carry
 * their person, venue and server, so the tests sign in first and switch these to see what is held
 * back.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { useAuthStore } from '../session/auth'
import { logout } from '../session/logout'
import { setTrainingSession } from '../session/trainingSession'
import { openAppDb } from './database'
import { noAnswerCodes } from './errors'
import {
  drainOutbox,
  enqueueWrite,
  listPendingWrites,
  removePendingWrite,
  sendOrQueue,
} from './outbox'
import { useSyncQueue } from './syncQueue'

beforeEach(() => signInAs('kitchen'))
afterEach(async () => {
  await simulate('/clear')
  // This lists only what the present person could send now in this venue and to this server, so a
  // test that ends elsewhere has to remove its writes itself.
  for (const { key } of await listPendingWrites()) await removePendingWrite(key)
})

/** Counts one use of a home tile: a write of which the server says how often it was performed. */
function countUse(tile: string) {
  return { method: 'POST', body: { hit: tile }, label: tile }
}

/**
 * Asks the server anew before it reads the count; a tile that was never counted gives 0.
 */
async function timesUsed(tile: string): Promise<number> {
  const auth = useAuthStore()
  await auth.hydrateActiveVenue()
  return auth.uiPrefs.recent?.[tile]?.[0] ?? 0
}

async function waitingLabels() {
  return (await listPendingWrites()).map(({ label }) => label)
}

test('every write happens once, though every third answer is lost', async () => {
  await simulate('/fault', { lose: true, every: 3, path: '/auth/ui-prefs' })
  const writes = Array.from({ length: 30 }, () => sendOrQueue('/auth/ui-prefs', countUse('flaky')))
  await Promise.all(writes)
  // One drain ends at the first write that gets no answer, so it takes several until the list is
  // empty.
  while ((await listPendingWrites()).length) await drainOutbox()

  // Thirty first attempts lose ten answers, and each of those needs at least one more request: 40
  // or more. The count below still has to be 30, because a repeat carries the key of its first
  // attempt.
  expect((await requestsTo('POST /auth/ui-prefs')).length).toBeGreaterThan(39)
  expect(await timesUsed('flaky')).toBe(30)
})

test('a write without an answer waits, and goes out later under the same key', async () => {
  await simulate('/fault', { lose: true, path: '/auth/ui-prefs' })
  expect(await sendOrQueue('/auth/ui-prefs', countUse('waiting'))).toBe(false)
  expect(await waitingLabels()).toEqual(['waiting'])

  await simulate('/clear')
  expect(await drainOutbox()).toEqual({ sent: 1, rejected: [], offline: false })
  expect(await waitingLabels()).toEqual([])
  expect(await timesUsed('waiting')).toBe(1)
})

test('a write is kept before its answer is there, in case the page is loaded anew', async () => {
  // Reads the database directly, since `listPendingWrites` leaves out a write that is still under
  // way.
  const kept = async () => (await openAppDb()).getAll('pending_ops')
  await simulate('/fault', { delay: 60_000, path: '/auth/ui-prefs' })
  const sending = sendOrQueue('/auth/ui-prefs', countUse('early'))
  await expect.poll(kept).toMatchObject([{ label: 'early' }])
  // This page still sees to it by itself.
  expect(await waitingLabels()).toEqual([])
  await simulate('/clear')
  expect(await sending).toBe(true)
  // Polled, because `sendOrQueue` returns true without waiting for the stored copy to be deleted.
  await expect.poll(kept).toEqual([])
})

test('a write that the device has no room for fails for the reason that people can mend', async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  await simulate('/fault', { lose: true, path: '/auth/ui-prefs' })
  const sending = sendOrQueue('/auth/ui-prefs', countUse('full'))
  // Both the request and the storing fail here. `keepUntilAnswered` throws the error of the
  // request, so the full database doesn't show through.
  await expect(sending).rejects.toThrow(noAnswerCodes.silent)
  put.mockRestore()
})

test('a refused write is an error at once and never waits', async () => {
  await simulate('/fault', { status: 409, error: 'LINE_CLOSED', path: '/auth/ui-prefs' })
  const sending = sendOrQueue('/auth/ui-prefs', countUse('refused'))
  await expect(sending).rejects.toThrow('LINE_CLOSED')
  // The stored copy may still be on its way out, but its key counts as under way until it is
  // deleted, so it isn't listed.
  expect(await waitingLabels()).toEqual([])
})

describe('a replay', () => {
  // The times 1, 2 and 3 fix the order of the replay. Only the second write has another path, so
  // that a fault can hit the middle one alone.
  beforeEach(async () => {
    await enqueueWrite({ path: '/auth/ui-prefs', ...countUse('first'), createdAt: 1 })
    await enqueueWrite({
      path: '/auth/tile-order',
      method: 'POST',
      body: { block: 'day', order: ['menu'] },
      label: 'second',
      createdAt: 2,
    })
    await enqueueWrite({ path: '/auth/ui-prefs', ...countUse('third'), createdAt: 3 })
  })

  // None of these is a verdict on the write itself, so it must not be dropped. In `drainOutbox`,
  // 429 counts as too soon, and 401 is told apart from the refusals by its status.
  test.each([
    { what: 'a server that restarts', fault: { status: 503 } },
    { what: "a café's page", fault: { status: 404 } },
    { what: 'a server that was asked too much', fault: { status: 429, error: 'TOO_MANY' } },
    { what: 'a session that has ended', fault: { status: 401, error: 'UNAUTHORIZED' } },
    { what: 'a write still running', fault: { status: 409, error: 'IDEMPOTENT_IN_PROGRESS' } },
  ])('stops at $what and keeps the rest in order', async ({ fault }) => {
    await simulate('/fault', { ...fault, path: '/auth/tile-order' })
    // The first write is sent and removed, the second stops the loop, and the third isn't tried,
    // so it can't overtake the second.
    expect(await drainOutbox()).toEqual({ sent: 1, rejected: [], offline: true })
    expect(await waitingLabels()).toEqual(['second', 'third'])
  })

  test('drops what the server refuses and goes on', async () => {
    await simulate('/fault', { status: 409, error: 'LINE_CLOSED', path: '/auth/tile-order' })
    const rejected = [{ label: 'second', error: 'LINE_CLOSED' }]
    // The first and the third make 2; the refused one is removed as well, or it would be refused
    // again at each replay.
    expect(await drainOutbox()).toEqual({ sent: 2, rejected, offline: false })
    expect(await waitingLabels()).toEqual([])
  })

  test('comes before its person leaves the device', async () => {
    const { start, stop } = useSyncQueue()
    await simulate('/fault', { status: 503, path: '/auth/ui-prefs', times: 1 })
    start()
    await logout()
    stop()
    const sent = await requestsTo('POST /auth/')
    // Only the end of the list counts, since the attempt that met the 503 may stand before it. The
    // three writes have to come in order, and the logout after them, while the session still
    // holds.
    expect(sent.map(({ path }) => path).slice(-4)).toEqual([
      '/auth/ui-prefs',
      '/auth/tile-order',
      '/auth/ui-prefs',
      '/auth/logout',
    ])
    expect(await waitingLabels()).toEqual([])
  })

  test('waits until the same person is signed in again', async () => {
    // No sync queue was started here, so logging out leaves the three writes on the device.
    await logout()
    useAuthStore().clearSession()
    expect(await drainOutbox()).toMatchObject({ sent: 0 })
    await signInAs('bar')
    expect(await drainOutbox()).toMatchObject({ sent: 0 })
    await signInAs('kitchen')
    expect(await drainOutbox()).toMatchObject({ sent: 3, offline: false })
  })

  test('waits until its person works in the same venue again', async () => {
    const auth = useAuthStore()
    const { activeVenueId, venueRole } = auth
    // A venue that no write was made in: `mayGoNow` turns all three down, and they stay stored.
    auth.setActiveVenue(crypto.randomUUID(), 'kitchen')
    expect(await drainOutbox()).toMatchObject({ sent: 0 })
    auth.setActiveVenue(activeVenueId, venueRole)
    expect(await drainOutbox()).toMatchObject({ sent: 3 })
  })

  test('never reaches the server of another session', async () => {
    const base = `${location.origin}/_s/${crypto.randomUUID()}`
    setTrainingSession({ base, token: 't', venueId: 'v', venueName: 'Demo', voluntary: true })
    const practice = await enqueueWrite({ path: '/auth/ui-prefs', ...countUse('practice') })
    // The three writes from the setup are meant for the real server, so they are hidden as long as
    // the training lasts.
    expect(await waitingLabels()).toEqual(['practice'])

    setTrainingSession(null)
    await drainOutbox()
    expect(await timesUsed('practice')).toBe(0)
    // Its server is no longer the one in use, so the cleanup after each test wouldn't list it.
    await removePendingWrite(practice.key)
  })
})

test('the last ten refusals are kept for the notice, which tells of them once', async () => {
  const { drain, rejected, waiting, refreshCount } = useSyncQueue()
  await simulate('/fault', { status: 409, error: 'LINE_CLOSED', path: '/auth/ui-prefs' })
  // One more than the notice keeps, so that the oldest refusal, number 1, has to drop out.
  for (let number = 1; number <= 11; number++) {
    const write = { path: '/auth/ui-prefs', ...countUse(`${number}`), createdAt: number }
    await enqueueWrite(write)
  }
  await refreshCount()
  expect(waiting.value).toBe(11)

  // The second call finds the first still running and comes back with nothing, so no write is sent
  // twice side by side.
  const [, second] = await Promise.all([drain(), drain()])
  expect(second).toBeUndefined()
  expect(waiting.value).toBe(0)
  const labels = rejected.value.map(({ label }) => label)
  expect(labels).toEqual(['2', '3', '4', '5', '6', '7', '8', '9', '10', '11'])

  // Nothing more was refused, so nobody is told again.
  const told = rejected.value
  await drain()
  // Compares the array itself and not its contents: a new array with the same entries would look
  // like news to whatever watches it.
  expect(rejected.value).toBe(told)
})
