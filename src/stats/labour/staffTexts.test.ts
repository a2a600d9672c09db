/*
 * Checks how overtime and absences are put into words, the latter with the Polish labels and
 * plurals.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { LaborReportPerson } from '../records'
import { absenceText, overtimeText } from './staffTexts'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

// Parts that are 0 are dropped, so 119.6 rounds to 120 and reads "2 h" without minutes.
test.each([
  [0, '—'],
  [45, '45 min'],
  [95, '1 h 35 min'],
  [119.6, '2 h'],
])('%d minutes of overtime read "%s"', (minutes, text) => {
  expect(overtimeText(minutes)).toBe(text)
})

test('absences are told by their kind, and those that there were none of are left out', () => {
  const person = { absences: { sick: 2, leave: 1, absent: 0 } } as LaborReportPerson
  // The number and its noun are joined by a no-break space.
  expect(absenceText(useLabels(), person)).toBe('L4 2\u00a0dni · Urlop 1\u00a0dzień')
})
