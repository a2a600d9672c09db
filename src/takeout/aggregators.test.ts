/*
 * Feeds normalizeAggregators a stored list with a repeated, a null and an unknown entry, and then
 * a bare object.
 */
import { expect, test } from 'vitest'
import { normalizeAggregators } from './aggregators'

test('a stored list keeps the platforms that exist, each as it was first named', () => {
  const stored = [
    { key: 'wolt', courier: 'ours' },
    { key: 'glovo' },
    { key: 'wolt', courier: 'theirs' },
    null,
    { key: 'foo', courier: 'ours' },
    { key: 'restimo', courier: 'express' },
  ]
  // 'express' is no courier side, so restimo falls back to 'theirs', although the catalogue gives
  // it 'ours'.
  expect(normalizeAggregators(stored)).toEqual([
    { key: 'glovo', courier: 'theirs' },
    { key: 'wolt', courier: 'ours' },
    { key: 'restimo', courier: 'theirs' },
  ])
  expect(normalizeAggregators({ key: 'wolt' })).toEqual([])
})
