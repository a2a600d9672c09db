/*
 * Checks the order in which the label view looks for a text. Both tests share one Pinia and the
 * Polish dictionary loaded up front, and the first adds a layer at a time, so its steps build on
 * each other.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { useAuthStore } from '../session/auth'
import { labelText, loadPolishLabels, loadUnnamedLabels, useLabels } from './labels'
import { useTranslationsStore } from './translations'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

test('a text comes from the server, else from the owner set, else from the dictionary', () => {
  const labels = useLabels()
  const translations = useTranslationsStore()
  const auth = useAuthStore()
  const texts = () => [labels.CLOSE, labels.HOURS_TITLE, labelText(labels, 'NO_SUCH_CODE')]
  auth.language = 'de'
  expect(texts()).toEqual(['Zamknij', 'HOURS_TITLE', 'NO_SUCH_CODE'])

  translations.registerOwnerFallback({ HOURS_TITLE: 'Godziny otwarcia' })
  expect(texts()).toEqual(['Zamknij', 'Godziny otwarcia', 'NO_SUCH_CODE'])

  // German has no texts yet, so the English ones answer; the empty HOURS_TITLE is falsy and falls
  // through to the owner set.
  translations.mergeAdmin('en', { CLOSE: 'Close', HOURS_TITLE: '' })
  expect(texts()).toEqual(['Close', 'Godziny otwarcia', 'NO_SUCH_CODE'])

  // Once German has a text, English fills no gaps: CLOSE is Polish again.
  translations.mergeAdmin('de', { HOURS_TITLE: 'Öffnungszeiten' })
  expect(texts()).toEqual(['Zamknij', 'Öffnungszeiten', 'NO_SUCH_CODE'])
})

test('a code that nothing here names has its text, too', async () => {
  const text = () => labelText(useLabels(), 'FX_RATE_MISSING')
  expect(text()).toBe('FX_RATE_MISSING')
  await loadUnnamedLabels()
  expect(text()).toBe('Nie mamy teraz kursu tej waluty. Spróbuj później.')
})
