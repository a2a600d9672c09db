/*
 * Follows live events to the listeners of `onLive`: first from a simulated server through the
 * channel, then dispatched by hand on a fake clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import { liveChannel, liveConnected } from './channel'
import { onLive } from './onLive'

afterEach(() => liveChannel.disconnect())

test("the venue's changes arrive, also after the server has restarted", async () => {
  const heard = vi.fn()
  onLive(['order.changed', 'reconnected'], (detail, type) => heard(type, detail))
  await signInAs('waiter')
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))

  await simulate('/event', { type: 'order.changed', data: { sessionId: 's1' } })
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith('order.changed', { sessionId: 's1' }))

  // The broken stream raises the attempt count, so the next one to open broadcasts `reconnected`;
  // its missing detail arrives as null.
  await simulate('/streams/end')
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith('reconnected', null))
  await simulate('/event', { type: 'order.changed' })
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(3))
})

test('a burst of changes is handled once, and not put off by those that follow', async () => {
  vi.useFakeTimers()
  const load = vi.fn()
  const stop = onLive('order.changed', load, { debounce: 300 })
  for (let event = 0; event < 10; event++) {
    dispatchEvent(new CustomEvent('morenta:sse:order.changed', { detail: event }))
    vi.advanceTimersByTime(100)
  }
  // Event 0 starts the 300 ms, events 1 and 2 only replace the detail, and event 3 starts the next
  // round.
  expect(load.mock.calls.map(([detail]) => detail)).toEqual([2, 5, 8])
  stop()
  // Event 9 is still waiting here, and stopping drops it.
  vi.advanceTimersByTime(300)
  vi.useRealTimers()
  expect(load).toHaveBeenCalledTimes(3)
})
