/*
 * Drives the client's request functions against a fake server and a fake clock, so that repeats,
 * deadlines and refusals can be checked without waiting. A test chooses the reply, starts a call,
 * moves the clock on where time matters, and then looks at the requests that went out, the
 * failure, or the events. The guard, the reachability hook and the training session outlive a
 * single call, so they are set back after each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { setTrainingSession } from '../session/trainingSession'
import {
  apiCall,
  apiCallNoData,
  apiCallProd,
  apiPostRaw,
  setReachabilityHook,
  setRequestGuard,
} from './client'
import { isNoAnswer } from './errors'
import { lastErrorSummary } from './lastError'

beforeEach(() => {
  fakePage()
  vi.useFakeTimers()
})
afterEach(() => {
  // The client has no call that removes a guard or hook, so functions that do nothing take their
  // place; otherwise one test's refusals would reach the next.
  setRequestGuard(() => undefined)
  setReachabilityHook(() => undefined)
  setTrainingSession(null)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** The failure of a call, once all its attempts are over. */
async function failureOf(call: Promise<unknown>) {
  // Both handlers are attached before the clock runs, so a call that fails while the timers run is
  // not reported as an unhandled rejection.
  const failure = call.then(
    () => undefined,
    (error: unknown) => error,
  )
  await vi.runAllTimersAsync()
  return failure
}

describe('a request without an answer', () => {
  // A lost connection and a write still in progress are tried three times; any other refusal here,
  // a gateway's page or a long silence ends the call after one. The lower-case delete shows that
  // the method is put in upper case before it is judged to be a write.
  test.each([
    { method: 'POST', reply: 'lost', attempts: 3 },
    { method: 'delete', reply: 'lost', attempts: 3 },
    { method: 'GET', reply: 'lost', attempts: 3 },
    { method: 'POST', reply: { status: 409, error: 'IDEMPOTENT_IN_PROGRESS' }, attempts: 3 },
    { method: 'POST', reply: { status: 409, error: 'TABLE_TAKEN' }, attempts: 1 },
    { method: 'POST', reply: { status: 503, page: '<html>' }, attempts: 1 },
    { method: 'POST', reply: 'silent', attempts: 1 },
    { method: 'GET', reply: 'silent', attempts: 1 },
  ] as const)('$method answered $reply goes out $attempts times', async (wanted) => {
    const requests = fakeServer(() => wanted.reply)
    await failureOf(apiCall('/tables/4/open', { method: wanted.method }))

    expect(requests).toHaveLength(wanted.attempts)
    // All attempts of one call share a key, so the set has one entry: three lost POSTs leave a
    // single key, three lost GETs leave null, as reads carry none.
    const keys = new Set(requests.map(({ headers }) => headers.get('Idempotency-Key')))
    expect(keys.size).toBe(1)
    expect(keys.has(null)).toBe(wanted.method === 'GET')
  })

  test('is repeated after 0.4 and 1.5 seconds under the key its caller gave', async () => {
    // The request being answered is already counted here: at lengths 1 and 2 it is lost, at 3 it
    // gets its data.
    const requests = fakeServer(() => (requests.length < 3 ? 'lost' : { data: { done: true } }))
    // Headers ignores the case of names, so this lower-case one replaces the generated key instead
    // of standing beside it.
    const headers = { 'idempotency-key': 'mine' }
    const call = apiCall('/tables/4/open', { method: 'POST', headers })

    // One millisecond short of the first wait, nothing more has gone out. The second wait of 1500
    // ms counts from the second failure.
    await vi.advanceTimersByTimeAsync(399)
    expect(requests).toHaveLength(1)
    await vi.advanceTimersByTimeAsync(1)
    expect(requests).toHaveLength(2)
    await vi.advanceTimersByTimeAsync(1500)
    await expect(call).resolves.toEqual({ done: true })
    expect(requests.map((sent) => sent.headers.get('Idempotency-Key'))).toEqual(
      Array(3).fill('mine'),
    )
  })
})

// What counts is whether the body is the server's envelope, not the status: a 503 with an error
// code was reached, a 200 with a page or with JSON that breaks off was not. The 403 is valid JSON,
// but lacks the numeric statusCode and the error that readEnvelope asks for.
test.each([
  { reply: { data: {} }, reached: true },
  { reply: { status: 400, error: 'BAD' }, reached: true },
  { reply: { status: 503, error: 'BUSY' }, reached: true },
  { reply: { status: 524, page: '<html>' }, reached: false },
  { reply: { status: 404, page: '' }, reached: false },
  { reply: { status: 403, page: '{"message":"Forbidden"}' }, reached: false },
  { reply: { status: 200, page: '<html>' }, reached: false },
  { reply: { status: 200, page: '{"error":null,"data":{"id":"7' }, reached: false },
  { reply: 'lost', reached: false },
] as const)('$reply means that the server was reached: $reached', async ({ reply, reached }) => {
  const heard: boolean[] = []
  setReachabilityHook((answered) => heard.push(answered))
  fakeServer(() => reply)
  const failure = await failureOf(apiCallNoData('/rooms', { method: 'DELETE' }))
  // One entry even for the lost DELETE, which goes out three times: the hook hears of the whole
  // call, not of its attempts.
  expect(heard).toEqual([reached])
  // After a success the failure is undefined, which isNoAnswer also turns down.
  expect(isNoAnswer(failure)).toBe(!reached)
})

// The limit depends on the size of the body and on the path: 20 seconds for a small sale, 120 for
// a megabyte of picture, and 120 for the assistant although its question is tiny.
test.each([
  ['/counter/sell', { lines: [] }, 20],
  ['/avatars/me/user', { dataUrl: 'x'.repeat(1e6) }, 120],
  ['/assistant/ask', { text: 'Ile?' }, 120],
])('%s counts as unanswered after a while', async (path, body, seconds) => {
  fakeServer(() => 'silent')
  let isOver = false
  const call = apiCall(path, { method: 'POST', body }).catch(() => (isOver = true))
  // Looks on both sides of the limit: for 20 seconds, at 19 the call still waits and at 21 it has
  // failed.
  await vi.advanceTimersByTimeAsync((seconds - 1) * 1000)
  expect(isOver).toBe(false)
  await vi.advanceTimersByTimeAsync(2000)
  await call
  expect(isOver).toBe(true)
})

test('an assistant may think for as long as it likes', async () => {
  let answer: (reply: { data: unknown }) => void = () => undefined
  // Hands the resolver out, so that the test decides when the server answers. It exists only once
  // the request has arrived, which is why answer is called after the clock has moved.
  fakeServer(() => new Promise((resolve) => (answer = resolve)))
  const call = apiCall('/menu/packaging/ai/generate', { method: 'POST' })
  await vi.advanceTimersByTimeAsync(15 * 60_000)
  answer({ data: { products: [] } })
  await expect(call).resolves.toEqual({ products: [] })
})

test('a write that the device refuses never leaves it', async () => {
  const requests = fakeServer(() => ({}))
  // The guard gets the path with its leading slash and the method in upper case, though the caller
  // wrote neither; without that, NO_POST could not come out.
  setRequestGuard((path, method) => (path === '/bills?now=1' ? `NO_${method}` : undefined))
  const failure = await failureOf(apiCall('bills?now=1', { method: 'post' }))
  expect(failure).toMatchObject({ statusCode: 423, message: 'NO_POST' })
  // The guard would refuse this path for any method, but only writes are put to it, so the read
  // goes out as the single request.
  await apiCall('/bills?now=1')
  expect(requests.map(({ call }) => call)).toEqual(['GET /bills?now=1'])
})

test('a call in the background covers no screen and leaves no trace', async () => {
  const events: string[] = []
  for (const name of ['morenta:hours-blocked', 'morenta:device-blocked']) {
    addEventListener(name, () => events.push(name))
  }
  let error = 'OUTSIDE_HOURS'
  // The error is read anew for each request, so the assignment further down changes what the
  // server refuses.
  fakeServer(() => ({ status: 403, error }))

  await failureOf(apiCall('/orders', { silentBackground: true }))
  expect(events).toEqual([])
  // A failure from an earlier test may still be remembered, so only this call's code is ruled out.
  expect(lastErrorSummary() ?? '').not.toContain('OUTSIDE_HOURS')

  await failureOf(apiCall('/orders?day=1'))
  expect(events).toEqual(['morenta:hours-blocked'])
  // The query is left out of the summary: /orders?day=1 reads /orders.
  expect(lastErrorSummary()).toBe('OUTSIDE_HOURS · GET /orders')

  error = 'DEVICE_NOT_ALLOWED'
  // A blocked device is announced even from the background, unlike closed hours.
  await failureOf(apiCall('/orders', { silentBackground: true }))
  expect(events.at(-1)).toBe('morenta:device-blocked')
  // The summary lasts five minutes; this goes one millisecond beyond.
  vi.advanceTimersByTime(5 * 60_000 + 1)
  expect(lastErrorSummary()).toBeNull()
})

test('whoever sends a photo after the session has ended hears of it too', async () => {
  fakeServer(() => ({ status: 401, error: 'UNAUTHORIZED' }))
  const heard = vi.fn()
  addEventListener('morenta:session-refused', heard)
  // Forms don't pass through fetchOnce and its announceRefusal, so postForm has to announce the
  // 401 by itself.
  await failureOf(apiPostRaw('/menu/photos', new FormData()))
  expect(heard).toHaveBeenCalledOnce()
})

test('the last failure never carries the secret of a link', async () => {
  fakeServer(() => ({ status: 404, error: 'GONE' }))
  await failureOf(apiCall('/invite/s3cret/accept', { method: 'POST' }))
  // The part of the path after invite is masked, while the rest still tells which call failed.
  expect(lastErrorSummary()).toBe('GONE · POST /invite/…/accept')
})

describe('while training', () => {
  const session = { venueId: 'v', venueName: 'Demo', voluntary: true }

  test('calls go to the training server with its token, except those for the real one', async () => {
    // The slash at the end of the base must not appear twice in the address.
    setTrainingSession({ ...session, base: 'https://train.example/', token: 'old' })
    // Each reply carries a new token: the first call still goes out with the old one, the second
    // with the fresh one.
    const requests = fakeServer(() => ({ headers: { 'x-session-token': 'fresh' } }))
    await apiCall('/orders')
    await apiCall('/orders')
    // Although the training session is still on, this call goes without its token and with the
    // cookies of the normal session.
    await apiCallProd('/train/ticket', { method: 'POST' })

    const sent = requests.map(({ url, headers, credentials }) => [
      url,
      headers.get('Authorization'),
      credentials,
    ])
    expect(sent).toEqual([
      ['https://train.example/api/v1/orders', 'Bearer old', 'omit'],
      ['https://train.example/api/v1/orders', 'Bearer fresh', 'omit'],
      ['/api/v1/train/ticket', null, 'include'],
    ])
  })

  test("a late reply doesn't sign the next trainee in as the one before", async () => {
    setTrainingSession({ ...session, base: '', token: 'ola' })
    fakeServer(() => ({ headers: { 'x-session-token': 'ola again' } }))
    // A read takes its session before anything is awaited, so this call belongs to ola even though
    // jan takes over before the reply is handled.
    const late = apiCall('/orders')
    setTrainingSession({ ...session, base: '', token: 'jan' })
    // The reply brings a successor to ola's token. It is handed on together with the token that
    // was sent, which is no longer the current one, so jan's has to stay.
    await late
    const requests = fakeServer(() => ({}))
    await apiCall('/orders')
    expect(requests[0]?.headers.get('Authorization')).toBe('Bearer jan')
  })
})
