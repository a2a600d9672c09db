/*
 * Plays one change of hands against a fake server and checks which writes get through, in what
 * order, and how the held one ends. The switch request is kept open so that a write can be tried
 * in the middle, when the gate in handover.ts has to hold it back.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { fakeServer } from '../../../tests/rules/fakeServer'
import { apiCall } from '../api/client'
import { useAuthStore } from './auth'
import { beforeHandover, handOver } from './handover'
import { watchSessionResets } from './sessionReset'

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  // The late write is refused by comparing session counters, and this watcher is what raises the
  // counter when the store's person changes.
  watchSessionResets()
  useAuthStore().setLoggedIn('cook')
})
afterEach(() => vi.unstubAllGlobals())

const write = (path: string) => apiCall(path, { method: 'POST' })

/** Changes hands, while somebody taps and something else is saved by itself. */
async function changeHands(isDone: boolean) {
  let answer = () => {}
  const requests = fakeServer(async ({ call }) => {
    if (call === 'POST /auth/switch') await new Promise<void>((resolve) => (answer = resolve))
    return isDone || call !== 'POST /auth/switch' ? {} : { status: 409, error: 'NO' }
  })
  const forget = beforeHandover(() => write('/typed'))
  void write('/sent')
  const change = handOver(async () => {
    await write('/auth/switch')
    useAuthStore().setLoggedIn('waiter')
  })
  // The third request is the switch itself. It leaves only after the gate has closed, so the write
  // below is sure to be held.
  await vi.waitFor(() => expect(requests).toHaveLength(3))
  const late = write('/late')
  answer()
  const outcomes = await Promise.allSettled([change, late])
  // The hooks outlive a test. One left behind would send /typed twice in the next.
  forget()
  return { calls: requests.map(({ call }) => call), outcomes: outcomes.map(({ status }) => status) }
}

const before = ['POST /sent', 'POST /typed', 'POST /auth/switch']

test('what was done before arrives first, and nothing done meanwhile counts for the next person', async () => {
  expect(await changeHands(true)).toEqual({ calls: before, outcomes: ['fulfilled', 'rejected'] })
})

test('whoever stays after all loses nothing', async () => {
  const calls = [...before, 'POST /late']
  expect(await changeHands(false)).toEqual({ calls, outcomes: ['rejected', 'fulfilled'] })
})
