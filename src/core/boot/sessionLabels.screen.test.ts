/*
 * Follows which texts are requested as the clock, the language and the network change. Requests
 * add up over the whole test, so each expectation repeats all the earlier ones, and an unwanted
 * fetch shows up in the next.
 */
import { afterAll, expect, test, vi } from 'vitest'
import '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { requestsSince } from '../api/requestTracking'
import { useTranslationsStore } from '../i18n/translations'
import { useAuthStore } from '../session/auth'
import { pageLanguage } from './pageLanguage'
import { startLabels } from './sessionLabels'

afterAll(() => vi.useRealTimers())

function comeBackAt(minutes: number) {
  vi.setSystemTime(minutes * 60_000)
  document.dispatchEvent(new Event('visibilitychange'))
}

async function fetched(expected: string) {
  await vi.waitFor(async () => {
    // Only the last part of each path counts: one load reads as its language, then "languages".
    const calls = await requestsTo('GET /translations/')
    expect(calls.map(({ path }) => path.split('/').at(-1)).join(' ')).toBe(expected)
    expect(requestsSince(0)).toBe(false)
  }, 10_000)
}

test.each([
  ['EN', 'en-GB'],
  ['uk', 'uk'],
  ['', 'pl'],
])('the language %j makes the page %j', (language, lang) => {
  expect(pageLanguage(language)).toBe(lang)
})

test('texts are fetched anew when somebody comes back after ten minutes', async () => {
  // Only Date is faked, as the age of the texts is measured with it; real timers keep waitFor
  // going.
  vi.useFakeTimers({ toFake: ['Date'], now: 0 })

  useAuthStore().language = 'pl'
  await startLabels()
  await fetched('pl languages')
  // Nine minutes are under the limit and fetch nothing; ten reach it and start the count anew, so
  // at fifteen only five have passed.
  comeBackAt(9)
  comeBackAt(10)
  await fetched('pl languages pl languages')
  comeBackAt(15)
  useAuthStore().language = 'de'
  await fetched('pl languages pl languages de languages')

  // The failed load leaves no English map, and only without one does "online" load again.
  await simulate('/fault', { status: 503, path: '/translations/en' })
  useAuthStore().language = 'en'
  await fetched('pl languages pl languages de languages en languages')
  await simulate('/clear')
  dispatchEvent(new Event('online'))
  await fetched('pl languages pl languages de languages en languages en languages')
  expect(useTranslationsStore().maps['en']).toBeDefined()
})
