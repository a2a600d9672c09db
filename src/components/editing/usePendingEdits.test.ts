/*
 * Follows edits to two records from typing through a save: the shown value, what settling with the
 * sent map removes, and the count once the last field is dropped.
 */
import { expect, test } from 'vitest'
import { usePendingEdits } from './usePendingEdits'

test('a save takes away what it sent, and not what was typed over it since', () => {
  const edits = usePendingEdits<{ min: string | null; pack: string }>()
  const flour = { id: 'flour', min: '5', pack: '1' }
  edits.change('flour', { min: '7', pack: '10' })
  edits.change('salt', { min: null })
  // Each change puts a new map in place, so this one still says min '7' after '8' is typed.
  const sent = edits.changes.value
  edits.change('flour', { min: '8' })
  expect(edits.withEdits(flour)).toEqual({ id: 'flour', min: '8', pack: '10' })
  expect(edits.withEdits({ id: 'salt', min: '3' })).toEqual({ id: 'salt', min: null })

  edits.settle(sent)
  expect([...edits.changes.value]).toEqual([['flour', { min: '8' }]])
  edits.drop('flour')
  expect(edits.count.value).toBe(0)
})
