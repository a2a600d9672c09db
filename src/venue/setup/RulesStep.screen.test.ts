/*
 * Checks that the step on reservation rules leaves out what the venue doesn't do and starts from
 * the stored values. Settings are changed through the API before the page is rendered, then one
 * answer is given and the stored result is read back.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import RulesStep from './RulesStep.vue'

beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
  // The test calls the API before it renders anything, so the session has to exist by then.
  await signInAs('owner')
})

const rules = '/venue/reservation-settings'

test('only what the venue does is asked, beginning with what holds now', async () => {
  // With takeout off, the question about dishes per quarter of an hour has to disappear.
  await apiCall('/venue', { method: 'PATCH', body: { takeoutEnabled: false } })
  await apiCall(rules, { method: 'PATCH', body: { reservationDurationMin: 75 } })
  const { router } = await renderScreen(RulesStep, { as: 'owner' })
  const stored = page.getByRole('button', { name: '75 min' })
  await expect.element(stored).toHaveAttribute('aria-pressed', 'true')
  await expect.element(page.getByText('Ile dań kuchnia robi w kwadrans')).not.toBeInTheDocument()

  await page.getByRole('button', { name: 'bez odstępu' }).click()
  // The old choice can still be taken back.
  await expect.element(stored).toBeVisible()
  await page.getByRole('button', { name: 'Zapisz i zakończ' }).click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  // "Bez odstępu" is stored as 0, a real value and not a missing one, while the untouched 75
  // stays.
  expect(await apiCall(rules)).toMatchObject({
    reservationDurationMin: 75,
    reservationCleaningGapMin: 0,
  })
  expect(await requestsTo('POST /venue/onboarding/mark')).toMatchObject([
    { body: { step: 'rules' } },
  ])
})
