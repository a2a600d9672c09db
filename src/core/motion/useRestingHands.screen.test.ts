/*
 * Drives `useRestingHands` with a fake clock inside a Vue scope, checking that a tap puts the move
 * off and that stopping the scope drops a waiting one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useRestingHands } from './useRestingHands'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('the page moves once nobody has been about to tap for a while', () => {
  const move = vi.fn()
  const scope = effectScope()
  const whenHandsRest = scope.run(() => useRestingHands(1000, move))
  whenHandsRest?.()
  vi.advanceTimersByTime(900)
  dispatchEvent(new PointerEvent('pointerdown'))
  // The first timer fires at 1000, finds the tap of 900 and waits 900 ms more: the move is due at
  // 1900, not yet at 1800.
  vi.advanceTimersByTime(900)
  expect(move).not.toHaveBeenCalled()
  vi.advanceTimersByTime(100)
  expect(move).toHaveBeenCalledOnce()

  whenHandsRest?.()
  expect(move).toHaveBeenCalledTimes(2)
  dispatchEvent(new PointerEvent('pointerdown'))
  whenHandsRest?.()
  scope.stop()
  vi.advanceTimersByTime(2000)
  expect(move).toHaveBeenCalledTimes(2)
})
