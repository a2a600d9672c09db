/*
 * Checks that lastKnown keeps the newest state when answers arrive out of order or after the
 * session has changed. Each request waits in a list until the test resolves it by its index, which
 * is the order of asking, so every test chooses its own race.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'
import { useAuthStore } from './auth'
import { lastKnown } from './lastKnown'
import { watchSessionResets } from './sessionReset'

/** Holds back the answers, so that a test gives them in any order. */
function heldDay() {
  const answers: ((day: string) => void)[] = []
  const ask = () => new Promise<string>((resolve) => answers.push(resolve))
  return { ...lastKnown(ask), ask, answers }
}

beforeEach(() => {
  fakePage()
  setActivePinia(createPinia())
  watchSessionResets()
})

test('a load that began before a change doesn’t undo it', async () => {
  const { state, load, change, ask, answers } = heldDay()
  const loads = [load(), change(ask)]
  // Index 1 is the change, answered first; the older load at index 0 then says 'closed' and must
  // be dropped.
  answers[1]?.('open')
  await loads[1]
  answers[0]?.('closed')
  await Promise.all(loads)
  expect(state.value).toBe('open')
})

test('a load that began before an event doesn’t undo what it told, nor hide other news', async () => {
  const { state, load, hear, answers } = heldDay()
  const first = load()
  // Loads are shared until the next microtask. Without this pause the load that hear starts would
  // join the first one, and there would be no second request to answer.
  await Promise.resolve()
  hear('open')
  answers[0]?.('closed')
  await first
  expect(state.value).toBe('open')
  answers[1]?.('open, and full')
  await expect.poll(() => state.value).toBe('open, and full')
})

test('parts of a page that ask in the same moment share one request', async () => {
  const { state, load, answers } = heldDay()
  const together = [load(), load()]
  expect(answers).toHaveLength(1)
  await Promise.resolve()
  const later = load()
  answers.forEach((answer, number) => answer(['closed', 'open'][number] ?? ''))
  await Promise.all([...together, later])
  expect(answers).toHaveLength(2)
  expect(state.value).toBe('open')
})

test('the next person learns nothing of the venue of the one before', async () => {
  const { state, load, change, ask, answers } = heldDay()
  const first = load()
  answers[0]?.('open')
  await first
  const late = [load(), change(ask)]
  // The reset runs synchronously with this assignment, so the state is already null on the next
  // line.
  useAuthStore().userId = 'jan'
  expect(state.value).toBeNull()
  answers.forEach((answer) => answer('open'))
  await Promise.all(late)
  expect(state.value).toBeNull()
})
