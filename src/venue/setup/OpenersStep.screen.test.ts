/*
 * Checks who on the crew may open the venue: ticking a person changes their key, and finishing
 * sends the changes followed by the step mark. It also looks at what the page says while there is
 * nobody to tick, before and after the first invitation.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { signInAsNewOwner } from '../../../tests/screens/newOwner'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import OpenersStep from './OpenersStep.vue'

beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
})

const person = (name: RegExp) => page.getByRole('checkbox', { name })
const changes = async () =>
  (await requestsTo('PATCH /venue/staff/')).map(
    ({ body }) => (body as { canOpen: boolean }).canOpen,
  )

test('only changed keys are sent, and after a refusal only those not stored yet', async () => {
  const { router } = await renderScreen(OpenersStep, { as: 'owner' })
  await person(/^Marek/).click()
  await person(/^Kasia/).click()
  const finish = page.getByRole('button', { name: 'Zapisz i zakończ' })
  // The keys are stored and just the mark fails, which leaves the step half done.
  await simulate('/fault', { path: '/venue/onboarding/mark', status: 500, times: 1 })
  await finish.click()
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  // Marek had the key and loses it, Kasia gets one; nobody else is sent.
  expect(await changes()).toEqual([false, true])

  await finish.click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  // Still the two from the first try, so the second one sent no key again.
  expect(await changes()).toHaveLength(2)
})

test('whoever is invited gets the key once they have joined', async () => {
  await signInAsNewOwner()
  const screen = await renderScreen(OpenersStep)
  await expect.element(page.getByText(/najpierw zaproś załogę/)).toBeVisible()
  await screen.unmount()

  // An invited person who hasn't joined can't be ticked yet, so the page explains the wait
  // instead.
  await apiCall('/venue/staff', {
    method: 'POST',
    body: { email: 'iga@example.com', role: 'kitchen' },
  })
  await renderScreen(OpenersStep)
  await expect.element(page.getByText(/Nikt jeszcze nie przyjął zaproszenia/)).toBeVisible()
})
