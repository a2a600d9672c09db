/*
 * Drives the onboarding page in a browser of phone size, from an empty venue to an open one. Each
 * test starts from a reset simulated server and a newly signed-in owner, and prepare brings the
 * venue to where it can be opened. Faults are set before the click or rendering they are meant
 * for. Besides the page's text, the tests look at the session store and at the requests that were
 * sent.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { signInAsNewOwner } from '../../../tests/screens/newOwner'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import OnboardingPage from './OnboardingPage.vue'

beforeEach(async () => {
  await page.viewport(390, 844)
  // The reset goes before the sign-in; the other way round it would come after the new owner was
  // set up.
  await simulate('/reset')
  await signInAsNewOwner()
})

const post = <Reply = unknown>(path: string, body: object) =>
  apiCall<Reply>(path, { method: 'POST', body })
const button = (name: string) => page.getByRole('button', { name })
const step = (name: RegExp) => page.getByRole('link', { name })

/**
 * Stores through the API, past the page, what an opening needs. The room comes before its table
 * and the category before its dish, because their ids go into the later requests.
 */
async function prepare() {
  await post('/venue/onboarding/mark', { step: 'channels' })
  await post('/venue/onboarding/mark', { step: 'basics' })
  const weekly = [{ dayOfWeek: 0, opensAt: '12:00', closesAt: '22:00' }]
  await apiCall('/venue/hours', { method: 'PUT', body: { weekly } })
  const { id: roomId } = await post<{ id: string }>('/rooms', {
    name: 'Sala',
    width: 900,
    height: 600,
  })
  await post('/tables', { roomId, label: '1' })
  const { id: categoryId } = await post<{ id: string }>('/menu/categories', { name: 'Zupy' })
  // This one dish is what the opened page later counts as "Karta: 1 danie".
  const soup = { name: 'Żurek', price: 24, categoryId, prepStationId: 'kitchen-hot' }
  await post('/menu/items', soup)
}

test('an empty venue says what its opening waits for, and leads there', async () => {
  await renderScreen(OnboardingPage, { path: '/owner/start' })
  await expect.element(page.getByText('0 / 7')).toBeVisible()
  await expect.element(page.getByText('Goście jeszcze nie widzą lokalu.')).toBeVisible()
  await expect.element(step(/Sale i bary/)).toHaveAttribute('href', '/admin/structure')
  // There is nowhere to put a table yet.
  await expect.element(page.getByText('Najpierw: Sale i bary', { exact: true })).toBeVisible()
  await expect.element(step(/Plan sali/)).not.toBeInTheDocument()
})

test('a lost answer opens the venue all the same, and its owner knows what guests see', async () => {
  await prepare()
  await renderScreen(OnboardingPage, { path: '/owner/start' })
  await button('Otwórz lokal').click()
  const dialog = page.getByRole('dialog')
  const confirm = dialog.getByRole('button', { name: 'Otwórz lokal' })
  await expect.element(confirm).toBeDisabled()
  await dialog.getByRole('checkbox').click()

  // The fault is used up by the first click, so the next one in the same dialog isn't refused
  // again.
  const refused = { status: 409, error: 'START_MIN_LEFT', times: 1 }
  await simulate('/fault', { path: '/venue/open', ...refused })
  await confirm.click()
  await expect.element(dialog.getByText(/Czegoś jeszcze brakuje/)).toBeVisible()

  // Here the answer is lost, not the opening. The page has to ask again by itself, since the test
  // clicks no more.
  await simulate('/fault', { path: '/venue/open', lose: true, times: 1 })
  await confirm.click()
  await expect.element(page.getByText('Lokal jest otwarty dla gości.')).toBeVisible()
  await expect.element(page.getByText('Karta: 1 danie')).toBeVisible()
  expect(useAuthStore().venueOpen).toBe(true)
  // With key A for the refused try and B for the opening, the list is A, B, B: three requests, two
  // keys. A third key would mean that the repeat went out as a new opening.
  const keys = (await requestsTo('POST /venue/open')).map(
    ({ headers }) => headers['idempotency-key'],
  )
  // The refused try, then one opening, asked for twice.
  expect([keys.length, new Set(keys).size]).toEqual([3, 2])
})

test('two owners open the venue at once, and neither is told that something is missing', async () => {
  await prepare()
  await renderScreen(OnboardingPage, { path: '/owner/start' })
  await button('Otwórz lokal').click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('checkbox').click()
  // Stands for the other owner: the venue is opened past the page, whose dialog is still up and
  // then confirms something already done.
  await post('/venue/open', {})
  await dialog.getByRole('button', { name: 'Otwórz lokal' }).click()
  await expect.element(page.getByText('Lokal jest otwarty dla gości.')).toBeVisible()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(useAuthStore().venueOpen).toBe(true)
})

test('a list that could not be read says so and is read again', async () => {
  // Set before rendering, so that it meets the page's first reading; after one refusal it is used
  // up, and the retry gets the list.
  await simulate('/fault', { path: '/venue/onboarding', status: 403, error: 'FORBIDDEN', times: 1 })
  await renderScreen(OnboardingPage, { path: '/owner/start' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  await button('Spróbuj ponownie').click()
  await expect.element(page.getByText('0 / 7')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
