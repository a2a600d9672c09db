/*
 * Checks that recurring reads are answered by the page itself where there is no `Worker`, or where
 * its program fails to load.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../../tests/rules/fakePage'
import { fakeServer } from '../../../../tests/rules/fakeServer'

beforeEach(fakePage)
afterEach(() => {
  // `readBeside` keeps its worker in module state, so each case needs the modules loaded anew.
  vi.unstubAllGlobals()
  vi.resetModules()
})

/** One whose program never arrived. */
class LostWorker extends EventTarget {
  postMessage() {
    // The error settles the waiting request with nothing, upon which `readBeside` turns to
    // `exchange`.
    this.dispatchEvent(new Event('error'))
  }
}

test.each([undefined, LostWorker])(
  'the page asks itself where its worker is %o',
  async (Worker) => {
    vi.stubGlobal('Worker', Worker)
    const { apiCall } = await import('../client')
    const requests = fakeServer(({ call }) => ({ data: [call] }))
    for (const path of ['/station/queue', '/sessions/ready']) {
      expect(await apiCall(path, { recurring: true })).toEqual([`GET ${path}`])
    }
    // One request for each path: none got lost with the worker, and none was asked twice.
    expect(requests).toHaveLength(2)
  },
)
