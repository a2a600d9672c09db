/*
 * Checks startList and phasesOf on four steps that differ in what is done, required, whose part it
 * is and which phase it is in, comparing the lists by their keys alone.
 */
import { expect, test } from 'vitest'
import type { OnboardingStep } from './records'
import { phasesOf, startList } from './startList'

function step(key: string, change: Partial<OnboardingStep> = {}): OnboardingStep {
  const plain = { done: false, required: false, blockedBy: [], bestAfter: [] }
  return { ...plain, key, roles: ['owner'], ...change }
}

const steps = [
  step('basics', { done: true, required: true, phase: 1 }),
  step('menu', { required: true, phase: 4 }),
  step('channels', { done: true }),
  step('stock', { roles: ['kitchen', 'bar'], phase: 4 }),
]
const keys = (list: readonly OnboardingStep[]) => list.map(({ key }) => key).join(' ')

// Before the opening, the done count is the required steps less requiredLeft: 2 - 1 = 1 of 2, so
// 50 percent. A role outranks the state: the cook gets stock at once, though it isn't required.
// The waiter's 0/0 gives 0 percent and isn't all done, since progress asks for a total above 0.
test.each([
  [
    'before the opening, what it waits for',
    { isActive: false, requiredLeft: 1 },
    undefined,
    ['basics menu', 'channels stock', '1/2', 50],
  ],
  ['afterwards, everything', { isActive: true }, undefined, [keys(steps), '', '2/4', 50]],
  ['for a cook, the kitchen’s part', { isActive: false }, 'kitchen', ['stock', '', '0/1', 0]],
  ['for a waiter, nothing', { isActive: false }, 'waiter', ['', '', '0/0', 0]],
] as const)('%s', (_who, state, role, shown) => {
  const list = startList(steps, state, role)
  const { done, total, percent, allDone } = list
  expect([keys(list.shown), keys(list.later), `${done}/${total}`, percent]).toEqual(shown)
  expect(allDone).toBe(false)
})

test('phases stand where their first step does, each with how far it is', () => {
  const phases = phasesOf(steps).map(({ phase, rows, done }) => [phase, keys(rows), done])
  expect(phases).toEqual([
    [1, 'basics', 1],
    [4, 'menu stock', 0],
    [0, 'channels', 1],
  ])
})
