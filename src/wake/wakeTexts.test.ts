/*
 * Checks the wording of alerts against the Polish labels, from raw input through
 * `normalizeWakeAlert` to the text and the payload. Pinia is made active before the auth store is
 * used, and the labels are loaded before any text is built.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { normalizeWakeAlert, wakeAgoText, wakeAlertPayload, wakeAlertText } from './wakeTexts'

beforeAll(async () => {
  setActivePinia(createPinia())
  useAuthStore().language = 'pl'
  await loadPolishLabels()
})

// The odd rows show the fallbacks: a count of 'many' becomes 0, the unknown kind 'news' becomes an
// order, and a table goes before a number.
test.each([
  [{ kind: 'order', table: '4', number: '12', count: 3 }, 'Nowe zamówienie', '4 · 3\u00a0pozycje'],
  [
    { kind: 'order', number: '12', station: 'Bar', count: '1' },
    'Nowe zamówienie',
    '#12 · 1\u00a0pozycja',
  ],
  [{ kind: 'order', count: 'many' }, 'Nowe zamówienie', '0\u00a0pozycji'],
  [{ kind: 'ready', table: 'T1', dishes: 'Żurek' }, 'Danie do odbioru', 'T1 · Żurek'],
  [{ kind: 'message', from: '', text: 'Chodź' }, 'Wiadomość od załogi', 'Chodź'],
  [{ kind: 'message', from: 'Olga', text: 'Chodź' }, 'Wiadomość od załogi', 'Olga: Chodź'],
  [{ kind: 'news', station: 'Kuchnia' }, 'Nowe zamówienie', 'Kuchnia · 0\u00a0pozycji'],
])('%j reads "%s", "%s"', (raw, title, body) => {
  const alert = normalizeWakeAlert(raw)
  expect(wakeAlertText(alert)).toEqual({ title, body })
  expect(wakeAlertPayload(alert)).toMatchObject({ title, body, from: alert.from ?? '' })
})

test.each([
  [59, 'Dzwoniło przed chwilą'],
  [60, 'Dzwoniło 1\u00a0minutę temu'],
  [299, 'Dzwoniło 4\u00a0minuty temu'],
])('after %i seconds: %s', (seconds, text) => {
  // It rang at time zero, so the seconds are both the clock and the age; 299 seconds are 4.98
  // minutes, cut to 4.
  const at = new Date(0).toISOString()
  expect(wakeAgoText({ at }, seconds * 1000, useLabels())).toBe(text)
})
