/*
 * Lays different server figures over one line and compares only the fields that each case names.
 */
import { expect, test } from 'vitest'
import type { StocktakePreviewLine } from '../records'
import { previewLines } from './previewView'

const line: StocktakePreviewLine = {
  id: '1',
  name: 'Masło',
  unit: 'kg',
  countedQty: 8,
  theoreticalAtCount: 10,
  appliedDelta: -2,
}

// Ten were expected at the count, so 12 now means that 2 came in, and 12 - 2 leaves 10.
test.each([
  ['what came meanwhile stays', { currentQty: 12 }, { moved: 2, after: 10 }],
  ['the server knows better', { currentQty: 12, newQty: 11 }, { moved: 2, after: 11 }],
  ['nothing is less than nothing', { currentQty: 1, newQty: -1 }, { moved: -9, after: 0 }],
  ['nobody knows what there is now', {}, { moved: 0, after: undefined }],
])('%s', (_, told, shown) => {
  const lines = [{ ...line, ...told }]
  for (const reply of [lines, { lines }, { items: lines }]) {
    expect(previewLines(reply)).toMatchObject([shown])
  }
})
