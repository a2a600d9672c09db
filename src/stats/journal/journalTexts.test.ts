/*
 * Checks the texts and marks of a visit against the loaded Polish labels. Cases on visits change a
 * few fields of one uneventful visit, so the result follows from those fields alone. Pinia and the
 * labels have to be ready before useLabels is called, which is why both are set up at the top of
 * the module.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { durationText, visitLabel, visitMark, visitWords } from './journalTexts'
import type { JournalVisit } from './records'

setActivePinia(createPinia())
await loadPolishLabels()
const labels = useLabels()

/**
 * Closed, paid and with nothing wrong, so by itself it yields no mark and no words.
 */
const served: JournalVisit = {
  sessionId: '1',
  channel: 'table',
  tableName: '7',
  stoolNo: null,
  pickupCode: null,
  provider: null,
  partySize: 2,
  staffName: 'Kasia',
  courierName: null,
  status: 'closed',
  walkout: false,
  slow: false,
  callUnanswered: false,
  problem: false,
  payFailed: 0,
  startAt: '18:00',
  firstOrderAt: '18:05',
  paidAt: '19:00',
  handedOverAt: null,
  stayMin: 60,
  billWaitMin: null,
  callReactMin: null,
  amount: 100,
  tip: null,
  splitCount: 0,
  items: [],
  receipts: [],
}

// 59 is the last without hours; from 60 on the minutes stay even when they are 0.
test.each([
  [null, '—'],
  [59, '59 min'],
  [60, '1 h 0 min'],
  [119.6, '2 h 0 min'],
  [125, '2 h 5 min'],
])('%s minutes read %s', (minutes, text) => {
  expect(durationText(labels, minutes)).toBe(text)
})

// A missing stool or pickup code takes its separator or "#" away with it.
test.each<[Partial<JournalVisit>, string]>([
  [{}, '7'],
  [{ channel: 'bar', stoolNo: 3 }, 'Bar · 3'],
  [{ channel: 'bar' }, 'Bar'],
  [{ channel: 'pickup', pickupCode: '41' }, 'Odbiór własny #41'],
  [{ channel: 'delivery' }, 'Dostawa'],
])('the place of %o is %s', (visit, label) => {
  expect(visitLabel(labels, { ...served, ...visit })).toBe(label)
})

// The problem flag alone changes nothing here. A visit is under way only without both paidAt and a
// stay above 0. Being cancelled hides the walkout among the words, and an error outranks a warning
// in the mark while the words keep both.
test.each<[Partial<JournalVisit>, string | undefined, string[]]>([
  [{}, undefined, []],
  [{ problem: true }, undefined, []],
  [{ paidAt: null, stayMin: 0 }, undefined, ['W toku']],
  [{ callUnanswered: true }, 'warning', ['Nikt nie podszedł']],
  [{ payFailed: 1 }, 'error', ['Nieudane płatności']],
  [{ status: 'cancelled', walkout: true }, 'error', ['Odwołana']],
  [
    { walkout: true, slow: true },
    'error',
    ['Paragon wystawiony, zapłata niepotwierdzona', 'Długo czekali na zamówienie'],
  ],
])('a visit with %o is marked %s', (change, mark, words) => {
  const visit = { ...served, ...change }
  expect(visitMark(visit)).toBe(mark)
  expect(visitWords(labels, visit).map(({ text }) => text)).toEqual(words)
})
