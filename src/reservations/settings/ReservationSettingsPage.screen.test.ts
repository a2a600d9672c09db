/*
 * Opens the settings page against a simulated venue and checks both what the owner sees and what
 * is stored after saving. The tests cover a failed first read, a fee that forces the card switch
 * on the screen, and two owners who save different rules at the same time.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { ReservationSettings } from '../records'
import SettingsPage from './ReservationSettingsPage.vue'

beforeEach(() => simulate('/reset'))

const storedRules = () => apiCall<ReservationSettings>('/venue/reservation-settings')

test('rules that could not be read are never saved over', async () => {
  await simulate('/fault', {
    path: '/venue/reservation-settings',
    status: 500,
    error: 'SERVER_ERROR',
  })
  const page = await renderScreen(SettingsPage, { as: 'owner' })
  const save = page.getByRole('button', { name: 'Zapisz' })
  const again = page.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(again).toBeVisible()
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  await expect.element(save).toBeDisabled()

  await simulate('/clear')
  await again.click()
  // The built-in default is 2 hours, so a 3 shows that the venue's own rules have replaced the
  // defaults in the form.
  const cancelHours = page.getByRole('textbox', { name: /Odwołanie przez gościa/ })
  await expect.element(cancelHours).toHaveValue('3')
  await save.click()
  await expect.poll(() => requestsTo('PATCH /venue/reservation-settings')).toHaveLength(1)
  expect(await storedRules()).toMatchObject({ reservationFreeCancelHours: 3 })
})

test('a fee asks for a card in any case, and leaves the choice of before as it was', async () => {
  const page = await renderScreen(SettingsPage, { as: 'owner' })
  const card = page.getByRole('checkbox', { name: /Wymagaj karty/ })
  await expect.element(card).not.toBeChecked()
  await page.getByRole('textbox', { name: 'Opłata za nieprzyjście' }).fill('50')
  await expect.element(card).toBeChecked()
  await expect.element(card).toBeDisabled()
  await expect.element(page.getByText(/Last minute nie zadziała/)).toBeVisible()

  // The box was ticked and locked by the fee alone. The stored switch must stay false, so that the
  // owner's choice is still there once the fee is gone.
  await page.getByRole('button', { name: 'Zapisz' }).click()
  await expect
    .poll(storedRules)
    .toMatchObject({ reservationNoShowFee: 50, reservationsAuthorizedOnly: false })
})

test('what another owner has changed meanwhile is not put back', async () => {
  const page = await renderScreen(SettingsPage, { as: 'owner' })
  const hold = page.getByRole('textbox', { name: 'Czas oczekiwania stolika na gości' })
  // The form must hold the old rules before the other owner saves, or there would be nothing to
  // disagree about.
  await expect.element(hold).toBeEnabled()
  await hold.fill('40')
  // The duration wasn't touched on this page, while the hold time collides with the 40 typed
  // above.
  const body = { reservationDurationMin: 120, reservationHoldMin: 20 }
  await apiCall('/venue/reservation-settings', { method: 'PATCH', body })

  await page.getByRole('button', { name: 'Zapisz' }).click()
  const question = page.getByRole('dialog').filter({ hasText: 'Zostaw moje' })
  // The text of the row runs together: the end of the label, then 40 from this form, then 20 from
  // the venue.
  await expect.element(question).toHaveTextContent(/gości4020/)
  await question.getByRole('button', { name: 'Zostaw moje' }).click()
  // The whole record is sent, yet the other owner's 120 survives, because it was taken into the
  // form before saving.
  await expect
    .poll(storedRules)
    .toMatchObject({ reservationDurationMin: 120, reservationHoldMin: 40 })
})
