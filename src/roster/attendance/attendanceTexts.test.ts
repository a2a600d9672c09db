/*
 * Checks the Polish wording of a person's day, from one row at a time. The same row goes through
 * the flags and the summary, which shows where they differ: leaving an hour early is flagged but
 * not counted, and an absence is counted but not flagged.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { attendanceCaption, attendanceFlags, attendanceSummary } from './attendanceTexts'
import type { WorkdayRow } from './records'

setActivePinia(createPinia())
// Must finish before the first case, since the expected texts are the loaded Polish ones.
await loadPolishLabels()
const labels = useLabels()

/**
 * Has a record and a plan and no differences, so unchanged it counts as going to plan.
 */
const row = (more: Partial<WorkdayRow> = {}): WorkdayRow => ({
  userId: 'kasia',
  userName: 'Kasia',
  shiftId: 's1',
  plannedIn: '17:00',
  plannedOut: '23:00',
  inSource: 'clock',
  ...more,
})

test.each<[Partial<WorkdayRow>, string[], string[]]>([
  [{}, [], ['Zgodnie z planem: 1']],
  [{ lateMin: 5, outDiffMin: -15 }, [], ['Zgodnie z planem: 1']],
  [{ lateMin: 6 }, ['spóźnienie 6 min'], ['Spóźnienia: 1']],
  [{ outDiffMin: 75 }, ['wyjście 1 godz. 15 min po planie'], ['Dłużej niż plan: 1']],
  [{ outDiffMin: -60 }, ['wyjście 1 godz. przed planem'], []],
  [{ shiftId: null, noShow: true }, ['brak w pracy'], ['Brak w pracy: 1']],
  [{ assumed: true }, [], []],
  [{ shiftId: null, absence: 'sick' }, [], ['Nieobecności: 1']],
])('%o is told as %j and counted as %j', (more, flags, summary) => {
  // Spaces of other kinds, such as non-breaking ones, become plain ones, so that the texts can be
  // compared.
  const plain = (texts: { text: string }[]) => texts.map(({ text }) => text.replace(/\s/g, ' '))
  expect(plain(attendanceFlags(row(more), labels))).toEqual(flags)
  expect(plain(attendanceSummary([row(more)], labels))).toEqual(summary)
})

test.each<[Partial<WorkdayRow>, boolean, string]>([
  [{}, true, 'Plan 17:00–23:00'],
  [{ plannedOut: '', inBy: 'Marek', outBy: 'Marek' }, true, 'Plan 17:00– · zaznaczone: Marek'],
  [{ shiftId: null, inSource: 'venue' }, false, 'z godzin lokalu · 17:00–23:00'],
  [
    { plannedIn: '', inBy: 'Olga', outBy: 'Marek' },
    true,
    'zaznaczone w aplikacji · zaznaczone: Olga, Marek',
  ],
])('the caption of %o, with a schedule: %s', (more, fromSchedule, caption) => {
  expect(attendanceCaption(row(more), { fromSchedule }, labels)).toBe(caption)
})
