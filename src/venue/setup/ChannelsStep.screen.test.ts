/*
 * Drives the rendered step about sales channels the way an owner would and then reads which
 * requests it sent. Answers are picked by question and wording, nothing goes out before the
 * finishing button, and then one change of the venue and one step mark are expected. The other
 * tests cover a failed first read, answers that outlive a closed page, and a failed mark that is
 * tried again.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { VenueSettings } from '../records'
import ChannelsStep from './ChannelsStep.vue'

// Unfinished answers outlive a test in the session storage, so without this clearing one test
// would start with the answers of another.
beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
})

const question = (name: string) => page.getByRole('group', { name })
/**
 * Names match as parts of longer ones by default; exact keeps a short word like "Nie" from finding
 * a second button.
 */
const answer = (name: string, words: string) =>
  question(name).getByRole('button', { name: words, exact: true })
const finish = page.getByRole('button', { name: 'Zapisz i zakończ' })
const changes = async () => (await requestsTo('PATCH /venue')).map(({ body }) => body)
const marks = async () => (await requestsTo('POST /venue/onboarding/mark')).map(({ body }) => body)

test('the answers are stored together, and the step is ticked off', async () => {
  const { router } = await renderScreen(ChannelsStep, { as: 'owner' })
  await answer('Dowozisz własnym kurierem?', 'Tak').click()
  await answer('Sprzedajesz na wynos?', 'Nie').click()
  // Without takeout there is nothing to deliver, so the question goes although it has just been
  // answered with "Tak".
  await expect.element(question('Dowozisz własnym kurierem?')).not.toBeInTheDocument()
  await answer('Napiwek czy obsługa doliczana?', 'Bez napiwku i obsługi').click()
  expect(await changes()).toEqual([])

  await finish.click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  // The earlier "Tak" to couriers is dropped: takeout false and delivery true give takeoutDelivery
  // false. Without tips, tipForced, tipMode and the percent are left out, and toEqual would fail
  // if one of them were sent. Reservations and buffet weren't touched and go out as the venue had
  // them.
  expect(await changes()).toEqual([
    {
      takeoutEnabled: false,
      takeoutPickup: false,
      takeoutDelivery: false,
      reservationsEnabled: true,
      buffetEnabled: true,
      tipEnabled: false,
    },
  ])
  expect(await marks()).toEqual([{ step: 'channels' }])
})

test('nothing can be finished that was never read', async () => {
  // Only one read fails, so the button for trying again can succeed.
  await simulate('/fault', { path: '/venue', method: 'GET', status: 500, times: 1 })
  await renderScreen(ChannelsStep, { as: 'owner' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(finish).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(finish).toBeEnabled()
})

test('whoever leaves finds their answers again, beside what a colleague changed meanwhile', async () => {
  const screen = await renderScreen(ChannelsStep, { as: 'owner' })
  await answer('Napiwek czy obsługa doliczana?', 'Obsługa doliczana').click()
  await answer('Procent obsługi', '12%').click()
  await screen.unmount()
  // The buffet was never answered here, so the draft must not bring back its old value over this
  // change.
  await apiCall('/venue', { method: 'PATCH', body: { buffetEnabled: false } })

  await renderScreen(ChannelsStep, { as: 'owner' })
  await expect.element(answer('Procent obsługi', '12%')).toHaveAttribute('aria-pressed', 'true')
  const buffet = answer('Prowadzisz bufet albo szwedzki stół?', 'Nie')
  await expect.element(buffet).toHaveAttribute('aria-pressed', 'true')
})

test('a refused step mark keeps the page, and a second try brings it to its end', async () => {
  await simulate('/fault', { path: '/venue/onboarding/mark', status: 500, times: 1 })
  const { router } = await renderScreen(ChannelsStep, { as: 'owner' })
  await answer('Przyjmujesz rezerwacje stolików?', 'Nie').click()
  await finish.click()
  // More than one alert may be on the page, and a locator that finds several would fail without
  // first().
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  await finish.click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  expect(await apiCall<VenueSettings>('/venue')).toMatchObject({ reservationsEnabled: false })
})
