/*
 * Runs `showTogether` on fake timers, with answers that come after a set number of milliseconds.
 * Each answer resolves to a function that writes its name into `shown`, so the list tells what was
 * drawn so far and in which order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { showTogether } from './latestAnswer'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const shown: string[] = []
beforeEach(() => void (shown.length = 0))

function answer(name: string, after: number, failure?: Error): Promise<() => unknown> {
  return new Promise((resolve, reject) =>
    setTimeout(() => (failure ? reject(failure) : resolve(() => shown.push(name))), after),
  )
}

test('answers that belong together are shown at once', async () => {
  const all = showTogether([answer('plan', 10), answer('day', 90)])
  // The plan has been there since 10 ms, but the day is missing and the 400 ms of patience aren't
  // over.
  await vi.advanceTimersByTimeAsync(80)
  expect(shown).toEqual([])
  await vi.advanceTimersByTimeAsync(10)
  expect(shown).toEqual(['plan', 'day'])
  await all
})

test('an answer that takes long keeps nobody from the others, and is shown when it comes', async () => {
  const all = showTogether([answer('plan', 10), answer('day', 9000)])
  // At 400 ms the plan is shown alone; the day comes at 9000 and then shows itself without
  // waiting.
  await vi.advanceTimersByTimeAsync(500)
  expect(shown).toEqual(['plan'])
  await vi.advanceTimersByTimeAsync(9000)
  expect(shown).toEqual(['plan', 'day'])
  await all
})

test('what arrives is shown although something else fails, which is told', async () => {
  const all = showTogether([answer('plan', 50), answer('day', 10, new Error('refused'))])
  // Attached before the clock moves: `all` rejects while the timers advance, and a rejection that
  // nobody handles by then would fail the run.
  const told = expect(all).rejects.toThrow('refused')
  await vi.advanceTimersByTimeAsync(50)
  expect(shown).toEqual(['plan'])
  await told
})
