/*
 * Steps a list through several looks under fake timers and checks which ids count as fresh after
 * each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useFreshIds } from './useFreshIds'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('only what has joined the list since the last look is fresh, for two seconds', () => {
  const scope = effectScope()
  const list = scope.run(() => useFreshIds<number>())
  const fresh = () => [1, 2, 3, 4].filter((id) => list?.isFresh(id))

  list?.note([1, 2])
  expect(fresh()).toEqual([])
  list?.note([1, 2, 3])
  expect(fresh()).toEqual([3])
  // Silent: 4 is taken as seen without being marked, while 3 keeps its running time.
  list?.note([1, 2, 3, 4], true)
  expect(fresh()).toEqual([3])
  vi.advanceTimersByTime(2000)
  expect(fresh()).toEqual([])

  // Dropping 1 makes it new again when it returns.
  list?.note([2])
  list?.note([1, 2])
  expect(fresh()).toEqual([1])
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
