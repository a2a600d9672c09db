/*
 * Checks in a drawn page how translated texts arrive, outlive a visit and redraw what is shown. A
 * single button shows the label CLOSE, against a simulated server that can be told to fail and
 * that counts requests. Texts live in the store and in a database record, "lang:de"; clearing the
 * store plays the part of a new visit.
 */
import { beforeEach, expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { openAppDb } from '../api/database'
import { useAuthStore } from '../session/auth'
import { useLabels } from './labels'
import { useTranslationsStore } from './translations'

const labels = useLabels()
/**
 * The label is read while the component renders, which is what makes it redraw when the texts
 * change.
 */
const CloseButton = () => labels.CLOSE

/** A page that speaks German and has no texts but the built-in ones yet. */
async function openPage() {
  const screen = await renderScreen(CloseButton)
  const translations = useTranslationsStore()
  useAuthStore().language = 'de'
  translations.clearAll()
  await expect.element(screen.getByText('Zamknij')).toBeVisible()
  return { screen, translations }
}

/** How often the German texts and the list of languages have been asked for. */
async function asked() {
  const texts = await requestsTo('GET /translations/de')
  const lists = await requestsTo('GET /translations/languages')
  return [texts.length, lists.length]
}

// The record outlasts a test, so without deleting it German texts of an earlier test could turn up
// in the next.
beforeEach(async () => {
  await simulate('/clear')
  await (await openAppDb()).delete('translations', 'lang:de')
})

test('the next visit starts with the texts of the last one, without the server', async () => {
  const lastVisit = await openPage()
  await lastVisit.translations.load('de')
  await expect.element(lastVisit.screen.getByText('Schließen')).toBeVisible()
  await lastVisit.screen.unmount()

  // With the server failing, the German text can only come from the record; the load after it must
  // fail without taking that text away.
  await simulate('/fault', { path: '/translations', status: 503, error: 'DOWN' })
  const { screen, translations } = await openPage()
  await translations.loadFromCache('de')
  await expect.element(screen.getByText('Schließen')).toBeVisible()
  await translations.load('de')
  await expect.element(screen.getByText('Schließen')).toBeVisible()
})

test('an owner goes on reading German while the texts are read anew, and on the next visit', async () => {
  const { translations } = await openPage()
  // The Polish owner text is the fallback, so German lost on the way would show up as "Zarządzanie
  // lokalem".
  translations.registerOwnerFallback({ MANAGE_VENUE: 'Zarządzanie lokalem' })
  await translations.load('de')
  await translations.loadOwner('de')
  // This second load must keep what loadOwner brought, both in the store and in the record that is
  // read further down.
  await translations.load('de')
  expect(labels.MANAGE_VENUE).toBe('Lokal verwalten')

  translations.clearAll()
  await translations.loadFromCache('de')
  expect(labels.MANAGE_VENUE).toBe('Lokal verwalten')
})

test('an empty record of the last visit hides no texts', async () => {
  const { screen, translations } = await openPage()
  await translations.load('de')
  // An empty object is a record that exists, unlike a missing one, and must not replace the texts
  // already loaded.
  await (await openAppDb()).put('translations', {}, 'lang:de')
  await translations.loadFromCache('de')
  await expect.element(screen.getByText('Schließen')).toBeVisible()
})

test('a language is asked for once at a time, the list of languages after each answer', async () => {
  const { translations } = await openPage()
  // Opening the page may have sent requests already, so only the increase is compared.
  const [textsBefore = 0, listsBefore = 0] = await asked()
  // "DE-at" means the same language as "de" and shares its request; "xx" names no language and
  // brings no second list.
  await Promise.all([translations.load('de'), translations.load('DE-at'), translations.load('xx')])
  expect(await asked()).toEqual([textsBefore + 1, listsBefore + 1])

  // A failed answer is followed by the list as well, and the earlier load doesn't keep "de" from
  // being asked for again.
  await simulate('/fault', { path: '/translations/de', status: 503, error: 'DOWN' })
  await translations.load('de')
  expect(await asked()).toEqual([textsBefore + 2, listsBefore + 2])
})

test("an administrator's texts lie over the server's and go away without a trace", async () => {
  const { screen, translations } = await openPage()
  translations.mergeAdmin('de', { CANCEL: 'Abbrechen' })
  translations.mergeAdmin('de', { CLOSE: 'Zumachen' })
  // The button is drawn already, so this shows that a merge redraws it, not just that a new lookup
  // finds the text.
  await expect.element(screen.getByText('Zumachen')).toBeVisible()

  translations.clearAdmin()
  await expect.element(screen.getByText('Zamknij')).toBeVisible()
  expect(labels.CANCEL).toBe('Abbrechen')
})
