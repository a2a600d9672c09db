/*
 * Checks both time limits of useSilenceStop with fake timers, just before and just after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { useSilenceStop } from './useSilenceStop'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['nothing was said', '', 7900, 8100],
  ['somebody has spoken', 'dwie margherity', 1900, 2100],
])('when %s, listening ends in time', async (_, words, tooEarly, over) => {
  const [listening, interim, final, stop] = [ref(true), ref(''), ref(''), vi.fn()]
  const scope = effectScope()
  scope.run(() => useSilenceStop({ listening, interim, final, stop }).arm())
  interim.value = words
  // The watcher runs only on the next tick; without this wait the spoken words wouldn't yet have
  // shortened the limit.
  await nextTick()
  vi.advanceTimersByTime(tooEarly)
  expect(stop).not.toHaveBeenCalled()
  vi.advanceTimersByTime(over - tooEarly + 250)
  expect(stop).toHaveBeenCalledOnce()
  scope.stop()
})
