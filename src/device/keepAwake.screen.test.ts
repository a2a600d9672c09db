/*
 * Checks when the screen lock is taken and given back, with a false `wakeLock` whose granted locks
 * are kept in a set. Timers and clock are faked, so minutes of idleness pass at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import { useKeepAwake } from './keepAwake'

/** Headless browsers never grant a wake lock, so this one does. */
const locks = new Set<EventTarget>()
const request = vi.fn(async () => {
  const lock = Object.assign(new EventTarget(), {
    async release() {
      locks.delete(lock)
    },
  })
  locks.add(lock)
  return lock
})

beforeEach(() => {
  // This has to come before a screen is rendered, because the hold reads the clock and starts its
  // interval on mounting.
  vi.useFakeTimers()
  Object.defineProperty(navigator, 'wakeLock', { value: { request }, configurable: true })
})
afterEach(() => {
  vi.useRealTimers()
})

function station(idle: boolean) {
  return defineComponent({
    setup() {
      useKeepAwake({ idle })
      return () => h('p', 'station')
    },
  })
}

test('an unattended station goes dark after five minutes, and the next touch wakes it', async () => {
  const screen = await renderScreen(station(true))
  await vi.advanceTimersByTimeAsync(4 * 60_000)
  expect(locks.size).toBe(1)
  // Makes 315 seconds in all: the limit is 300, and the rest leaves room for another 15-second
  // check.
  await vi.advanceTimersByTimeAsync(60_000 + 15_000)
  expect(locks.size).toBe(0)

  document.dispatchEvent(new Event('pointerdown'))
  // Moves no time, but lets the pending promises settle.
  await vi.advanceTimersByTimeAsync(0)
  expect(locks.size).toBe(1)
  await screen.unmount()
  await vi.advanceTimersByTimeAsync(0)
  expect(locks.size).toBe(0)
})

test('a lock granted after the screen has closed is given back', async () => {
  let grant = () => {}
  request.mockImplementationOnce(async () => {
    await new Promise<void>((resolve) => (grant = resolve))
    const lock = Object.assign(new EventTarget(), { release: async () => void locks.delete(lock) })
    locks.add(lock)
    return lock
  })
  const screen = await renderScreen(station(false))
  await screen.unmount()
  // The unmount found no lock to release. The request that is still open sees on its grant that
  // nobody holds the screen, and gives the lock back.
  grant()
  await vi.advanceTimersByTimeAsync(0)
  expect(locks.size).toBe(0)
})
