/*
 * Drives the server monitor with failed requests and page events on a faked clock, against a fake
 * server whose answer stands in `health`. The monitor is installed once and keeps its state from
 * test to test, so the setup before each test first brings it back to "ok". GET /orders fails with
 * 503 whatever `health` says, which lets a test raise suspicion while the health check itself
 * still goes well.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { apiCall } from '../api/client'
import { setTrainingSession } from '../session/trainingSession'
import { installServerMonitor, serverBackAt, serverStatus } from './serverMonitor'

type Health = Parameters<typeof fakeServer>[0] extends (request: never) => infer Answer
  ? Awaited<Answer>
  : never

let health: Health
let serverBack: number

// The monitor lives as long as its page.
beforeAll(() => {
  fakePage()
  fakeServer(({ call }) => (call === 'GET /orders' ? { status: 503 } : health))
  installServerMonitor()
  addEventListener('morenta:server-back', () => serverBack++)
})
afterAll(() => vi.unstubAllGlobals())

beforeEach(async () => {
  vi.useFakeTimers()
  setTrainingSession(null)
  health = {}
  // An answered request makes the monitor forget its failing time and the timer left by the test
  // before. It comes before the two resets below, because leaving "down" announces the return and
  // stamps `serverBackAt`.
  await apiCall('/rooms')
  serverBack = 0
  serverBackAt.value = 0
})
afterEach(() => {
  vi.useRealTimers()
})

/** The state after each of these waits, in seconds. */
async function statesAfter(...waits: number[]) {
  const states: string[] = []
  for (const seconds of waits) {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    states.push(serverStatus.value)
  }
  return states
}

function failARequest() {
  return apiCall('/orders').catch(() => undefined)
}

function setOnline(onLine: boolean) {
  // The event starts the check, and a failed check then reads `navigator.onLine`, so the flag has
  // to be set first.
  Object.assign(navigator, { onLine })
  dispatchEvent(new Event(onLine ? 'online' : 'offline'))
}

describe('a failed request', () => {
  test('is forgotten when the server says that it is well', async () => {
    await failARequest()
    expect(await statesAfter(0, 60)).toEqual(['ok', 'ok'])
    expect(serverBack).toBe(0)
  })

  test.each([
    { what: 'refuses', reply: { status: 503 } },
    { what: "is hidden behind a café's page", reply: { page: '<html>' } },
    { what: 'has lost its database', reply: { data: { db: false } } },
    { what: 'is silent', reply: 'lost' },
  ] as const)('means trouble after 15 seconds while the server $what', async ({ reply }) => {
    health = reply
    await failARequest()
    // Checks run at 0, 5, 10 and 15 seconds; the one at 15 is the first to reach the limit for
    // "down".
    expect(await statesAfter(14, 1)).toEqual(['ok', 'down'])

    // A 404 is still an answer from the server. Checks are 10 seconds apart once it is down, so
    // the next one finds it.
    health = { status: 404 }
    expect(await statesAfter(9, 1)).toEqual(['down', 'ok'])
    expect(serverBack).toBe(1)
    expect(serverBackAt.value).toBe(Date.now())
  })
})

test('a pulled cable shows after 5 seconds, and the clock starts anew when it is back', async () => {
  health = 'lost'
  setOnline(false)
  expect(await statesAfter(4, 1)).toEqual(['ok', 'offline'])
  setOnline(true)
  // The failing time restarts at the return of the network. Checks follow at 0, 10 and 20 seconds:
  // 10 is short of the 15 for "down", 20 is past it.
  expect(await statesAfter(14, 6)).toEqual(['offline', 'down'])
  health = {}
  expect(await statesAfter(10)).toEqual(['ok'])
})

test('coming back from offline is no news of the server', async () => {
  health = 'lost'
  setOnline(false)
  await statesAfter(5)
  health = {}
  setOnline(true)
  expect(await statesAfter(0)).toEqual(['ok'])
  // The event is sent on leaving either bad state, the time is stamped only on leaving "down".
  expect([serverBack, serverBackAt.value]).toEqual([1, 0])
})

test('a page that nobody sees asks nothing until it is looked at', async () => {
  health = 'lost'
  Object.assign(document, { hidden: true })
  await failARequest()
  expect(await statesAfter(60)).toEqual(['ok'])
  expect(vi.getTimerCount()).toBe(0)
  Object.assign(document, { hidden: false })
  document.dispatchEvent(new Event('visibilitychange'))
  // The failure was noted while the page was hidden, 60 seconds ago, so a single failed check is
  // enough.
  expect(await statesAfter(0)).toEqual(['down'])
})

test("the training server's troubles are nobody's worry", async () => {
  const session = { venueId: 'v', venueName: 'Demo', voluntary: true }
  setTrainingSession({ ...session, base: '/_train', token: 't' })
  health = 'lost'
  await failARequest()
  setOnline(false)
  expect(await statesAfter(60)).toEqual(['ok'])
})
