/*
 * Checks the coverage text and the test for lacking recipes on the same counts; the expected texts
 * are Polish, so those labels are loaded first.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { coverageText, lacksRecipes } from './coverageText'

setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

// In the second case nothing is incomplete, yet 9 of 12 still lacks recipes.
test.each([
  [{ total: 10, ready: 8, incomplete: 2 }, 'receptury: 8 z 10 · 2\u00a0niepełne', true],
  [{ total: 12, ready: 9, incomplete: 0 }, 'receptury: 9 z 12', true],
  [{ total: 10, ready: 10, incomplete: 0 }, 'receptury: 10 z 10', false],
])('%j reads "%s"', (counts, text, lacks) => {
  expect(coverageText(labels, counts)).toBe(text)
  expect(lacksRecipes(counts)).toBe(lacks)
})
