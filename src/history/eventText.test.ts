/*
 * Checks the words in which a session's history is told, and the names and order of its places,
 * against the Polish labels. The labels are loaded once before all tests, and the tests then call
 * the text functions directly, without rendering anything.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { eventDetail, eventLabel } from './eventText'
import type { SessionHistoryEvent, SessionSummary } from './records'
import { sessionPlace } from './sessionPlace'
import { sortedSessions } from './sortedSessions'

/**
 * Taken before the labels are loaded: the tests count on this same object showing the Polish texts
 * afterwards.
 */
const labels = useLabels()

// The order matters: the store needs an active Pinia, and the language is set before its labels
// are loaded.
beforeAll(async () => {
  setActivePinia(createPinia())
  useAuthStore().language = 'pl'
  await loadPolishLabels()
})

/**
 * No-break spaces become plain ones, so that the expected texts can be typed as usual.
 * `eventDetail` itself puts one between "×" and the dish.
 */
const detailOf = (event: Partial<SessionHistoryEvent>) =>
  eventDetail(labels, { sessionId: '1', type: 'closed', time: '', ...event }, 'zł').replaceAll(
    '\u00a0',
    ' ',
  )

// In the row with "cash", the method has no label and keeps its own word, cash without card makes
// no split, and an amount of 0 is still written. The text that opens with a brace but can't be
// parsed is shown as it came.
test.each<[detail: string | object, amount: number | undefined, text: string]>([
  [{ bills: 2 }, undefined, '2 rachunki'],
  [{ method: 'blik', amount: 40 }, undefined, 'BLIK 40,00 zł'],
  [
    { bill: 3, cash: 10, card: 30, tip: 5 },
    40,
    'Rachunek 3 · Napiwek 5,00 zł · Gotówka 10,00 zł + Karta 30,00 zł · 40,00 zł',
  ],
  [{ method: 'cash', cash: 10 }, 0, 'cash · 0,00 zł'],
  ['{niedokończone', undefined, '{niedokończone'],
  [' · 2× Żurek', undefined, '2× Żurek'],
  ['moved', undefined, 'Przeniesiono stolik'],
  ['Rachunek 2 — OUTSIDE_HOURS', undefined, 'Rachunek 2 — Lokal jest teraz zamknięty.'],
  ['Stolik 4 — VIP', undefined, 'Stolik 4 — VIP'],
  ['', 12.5, '12,50 zł'],
])('the detail %j with %s zł reads "%s"', (detail, amount, text) => {
  const written = typeof detail === 'string' ? detail : JSON.stringify(detail)
  expect(detailOf({ detail: written, amount })).toBe(text)
})

test('a cancelled reservation says who called off what, without its fee', () => {
  const type = 'reservation_cancelled'
  const detail = { by: 'guest', table: '4', room: 'Taras', when: '19.12.2026 18:00', n: 4 }
  // The amount of 50 is passed in but has no place in the expected text.
  expect(detailOf({ type, detail: JSON.stringify(detail), amount: 50 })).toBe(
    'przez gościa · 4 · Taras · 19.12.2026 18:00 · 4 osoby',
  )
  // With `n` at 0 the number of people is left out.
  expect(detailOf({ type, detail: '{"by":"expired","n":0}' })).toBe('wygasła')
  expect(detailOf({ type, detail: 'telefonicznie' })).toBe('telefonicznie')
})

test('whoever paid in the app is handed their order, others pay when it is closed', () => {
  expect(eventLabel(labels, 'closed', true)).toBe('Wydano / zamknięto')
  expect(eventLabel(labels, 'closed', false)).toBe('Zapłacono / zamknięto')
  expect(eventLabel(labels, 'robot_waved', false)).toBe('robot_waved')
})

test('places are named as people call them, and sorted as people count', () => {
  const session = (place: Partial<SessionSummary>): SessionSummary => ({
    sessionId: '1',
    objectType: 'table',
    openedAt: '2027-01-01T12:00:00Z',
    ...place,
  })
  const sessions = [
    session({ objectType: 'takeout', channel: 'pickup', pickupCode: '12' }),
    session({ objectType: 'counter', channel: 'counter', pickupCode: '12' }),
    session({ objectType: 'bar', stoolNo: 3 }),
    session({ label: 'Stolik 10' }),
    session({ label: 'Stolik 2', openedAt: '2027-01-01T13:00:00Z' }),
    session({ label: 'Stolik 2' }),
    session({}),
  ]
  // "Stolik 2" stands before "Stolik 10", which a comparison letter by letter would turn round.
  expect(sortedSessions(labels, sessions, 'table').map((one) => sessionPlace(labels, one))).toEqual(
    ['—', '#12', 'Barek · Hoker 3', 'Nr 12', 'Stolik 2', 'Stolik 2', 'Stolik 10'],
  )
  // Index 5 is the second "Stolik 2". It was given first but opened at 13:00, so it follows the
  // one opened at 12:00.
  expect(sortedSessions(labels, sessions, 'table')[5]?.openedAt).toContain('T13')
})
