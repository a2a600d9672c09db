/*
 * Checks `workText` against the Polish labels: at work, with a planned shift, with one that has no
 * end, and with none.
 */
import { expect, test } from 'vitest'
import { polishLabels, supplementLabels } from '@/core/i18n/polish'
import type { WorktimeMe } from '../records'
import { workText } from './worktimeTexts'

const labels = { ...supplementLabels, ...polishLabels } as Parameters<typeof workText>[1]

test.each<[Partial<WorktimeMe>, RegExp]>([
  [{ clockedIn: true, since: '2027-01-02T14:05:00' }, /^Pracujesz od 14:05$/],
  [{ planned: { start: '15:00:00', end: '23:30:00' } }, /grafiku 15:00–23:30 —/],
  [{ planned: { start: '15:00', end: '' } }, /grafiku 15:00 —/],
  [{ planned: null }, /^Nie jesteś teraz w pracy$/],
])('%j reads %s', (given, text) => {
  // `given` comes last, so each case names only what differs from somebody idle.
  const me = { clockedIn: false, todayHours: 0, weekHours: 0, ...given }
  expect(workText(me, labels)).toMatch(text)
})
