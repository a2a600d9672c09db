/*
 * Pins the wording and the canFind flag that a freed shift gets at each stage of looking for a
 * substitute, and the order in which reported absences are listed. The expected strings are
 * Polish, so the labels are loaded at the top of the module, before any test asks for them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { planned } from '../../../tests/rules/schedule'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { AbsenceReport, ShiftOffer } from '../records'
import { freedText, sortedAbsences } from './requestTexts'

setActivePinia(createPinia())
await loadPolishLabels()

/**
 * Both people are asked in every offer and only the refusals differ: one name leaves the offer
 * pending, while both names, here in another order than they were asked, close it.
 */
const offer = (declined: string[]): ShiftOffer => ({
  id: 'o1',
  shiftId: 's1',
  status: 'open',
  asked: ['kasia', 'basia'],
  declined,
})

test.each([
  ['nobody was asked', {}, undefined, 'Znajdź zastępstwo', true],
  ['one of two declined', {}, offer(['kasia']), 'Czekamy na odpowiedź', true],
  ['all declined', {}, offer(['basia', 'kasia']), 'Nikt nie może', true],
  ['it has begun', { started: true }, undefined, 'już się zaczęła', false],
  ['somebody has it', { userId: 'kasia' }, undefined, 'Zastępuje: Kasia', false],
])('a freed shift when %s', (_, more, asked, text, canFind) => {
  const freed = freedText(useLabels(), planned('s1', more), asked, () => 'Kasia')
  expect(freed).toMatchObject({ text, canFind })
})

test('absences that nobody has seen come first, the latest on top', () => {
  const absence = (id: string, reportedAt: string, ackAt?: string): AbsenceReport => ({
    id,
    reportedAt,
    ackAt,
    userId: 'piotr',
    reason: 'sick',
    fromDay: '2027-01-05',
    toDay: '2027-01-05',
    freed: [],
  })
  // The seen report is the latest of the three, so time alone would put it on top; it ends last
  // because acknowledgement is compared before time.
  const sorted = sortedAbsences([
    absence('seen', '2027-01-04T12:00:00Z', '2027-01-04T13:00:00Z'),
    absence('older', '2027-01-03T12:00:00Z'),
    absence('newer', '2027-01-03T13:00:00+00:00'),
  ])
  expect(sorted.map(({ id }) => id)).toEqual(['newer', 'older', 'seen'])
})
