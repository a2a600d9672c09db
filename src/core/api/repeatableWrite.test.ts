/*
 * Checks when a repeated write goes out under an earlier key and when under a new one, by
 * comparing the headers and bodies that a fake server records. Fake timers skip the pauses between
 * automatic resends, so each write is started first, then the timers run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { createRepeatableWrite } from './repeatableWrite'

beforeEach(() => {
  fakePage()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * After lost, proxy and café the outcome is unknown and the attempt is kept; taken and refused
 * settle it, so the next write gets a new key.
 */
const answers = {
  lost: 'lost',
  proxy: { status: 500, page: '<html>' },
  café: { page: '<html>' },
  taken: {},
  refused: { status: 409, error: 'ORDER_ITEM_GONE' },
} as const

/**
 * Orders dishes, as in "lost soup", one after the other. Gives for each the first order that had
 * its key.
 */
async function keysOf(...orders: string[]) {
  const { write, forget } = createRepeatableWrite()
  const keys: (string | null | undefined)[] = []
  for (const order of orders) {
    const [answer, dish, anew] = order.split(' ')
    if (anew) forget()
    const requests = fakeServer(() => answers[answer as keyof typeof answers])
    const settled = write('/sessions/4/order', { body: { dish } }).catch(() => undefined)
    await vi.runAllTimersAsync()
    await settled
    // Resends within one order share its key, so the first request is enough.
    keys.push(requests[0]?.headers.get('Idempotency-Key'))
  }
  // Keys k, k, m become 0, 0, 2: a position points at the first order with that key and isn't a
  // running number.
  return keys.map((key) => keys.indexOf(key))
}

// An address keeps only one attempt: in the beer case the beer drops the lost soup, so the last
// soup gets a third key.
test.each([
  ['sent again after a lost answer', ['lost soup', 'lost soup', 'taken soup'], [0, 0, 0]],
  ["sent again after somebody else's answer", ['proxy soup', 'café soup', 'taken soup'], [0, 0, 0]],
  ['sent again after a refusal', ['refused soup', 'taken soup'], [0, 1]],
  ['wanted once more', ['lost soup', 'taken soup', 'taken soup'], [0, 0, 2]],
  ['changed after a lost answer', ['lost soup', 'taken beer', 'taken soup'], [0, 1, 2]],
  ['meant anew', ['lost soup', 'taken soup anew'], [0, 1]],
])('an order that is %s', async (_, orders, keys) => {
  expect(await keysOf(...orders)).toEqual(keys)
})

test('what is only said along stays as it was when the write is sent again', async () => {
  const { write } = createRepeatableWrite()
  const requests = fakeServer(() => (requests.length === 1 ? { page: '<html>' } : {}))
  for (const lat of [52.1, 52.2]) {
    const settled = write('/receipt', { body: { billNo: 1 }, aside: { lat } }).catch(
      () => undefined,
    )
    await vi.runAllTimersAsync()
    await settled
  }
  // The kept attempt brings its whole body along, so 52.2 isn't sent.
  expect(requests.map(({ body }) => body)).toEqual([
    { billNo: 1, lat: 52.1 },
    { billNo: 1, lat: 52.1 },
  ])
})

test('what is there although no answer came has not failed, and can be wanted anew', async () => {
  const { writeOrLook } = createRepeatableWrite()
  const requests = fakeServer(() => 'lost')
  const outcomes: unknown[] = []
  // Each round sends three times. The second reuses the first one's key; once its write is seen to
  // be there the attempt is dropped, and the third gets a new key.
  for (const isThere of [false, true, true]) {
    const settled = writeOrLook(
      '/no-show',
      {},
      () => Promise.resolve(),
      () => isThere,
    )
    void settled.then(
      () => outcomes.push('done'),
      () => outcomes.push('failed'),
    )
    await vi.runAllTimersAsync()
  }
  expect(outcomes).toEqual(['failed', 'done', 'done'])
  const keys = requests.map(({ headers }) => headers.get('Idempotency-Key'))
  expect(keys.map((key) => [...new Set(keys)].indexOf(key))).toEqual([0, 0, 0, 0, 0, 0, 1, 1, 1])
})

test('one more of what is in sight by now is another write', async () => {
  const { write } = createRepeatableWrite()
  const requests = fakeServer(() => 'lost')
  // Only the step from 0 to 2 changes the content, hence two keys.
  for (const before of [0, 0, 2]) {
    const settled = write('/bills', { body: {}, before }).catch(() => undefined)
    await vi.runAllTimersAsync()
    await settled
  }
  const keys = new Set(requests.map(({ headers }) => headers.get('Idempotency-Key')))
  expect(keys.size).toBe(2)
})
