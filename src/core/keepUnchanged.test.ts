/*
 * Checks which records survive a reload as the same objects, found by id or, where ids repeat, by
 * place.
 */
import { expect, test } from 'vitest'
import { keepUnchanged } from './keepUnchanged'

function table(id: string, status: string) {
  return { id, status, seatingTypes: ['chairs'] }
}

test('only what changed since the last load is a new record', () => {
  const before = [table('1', 'free'), table('2', 'free'), table('3', 'free')]
  const reloaded = [table('3', 'free'), table('1', 'call'), table('2', 'free')]
  const after = keepUnchanged(before, reloaded)
  expect(after).toEqual(reloaded)
  // toEqual can't tell a copy from the original; includes compares objects by identity.
  expect(after.map((entry) => before.includes(entry))).toEqual([true, false, true])
  expect(keepUnchanged(before, structuredClone(before))).toBe(before)
})

test('what happened to one party is told apart by its place', () => {
  // Three rows share one sessionId, so it identifies none of them and each is compared with its
  // own place.
  const before = ['seated', 'ordered', 'paid'].map((type) => ({ sessionId: 'kasia', type }))
  const after = keepUnchanged(before, [
    ...structuredClone(before),
    { sessionId: 'kasia', type: 'left' },
  ])
  expect(after.map((event) => before.includes(event))).toEqual([true, true, true, false])
})
