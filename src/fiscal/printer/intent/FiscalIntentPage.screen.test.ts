/*
 * Checks how an owner tells the platform what printer or till the venue has. The first test
 * compares the verdicts on the page with the bodies that were sent, and the second one refuses a
 * choice after another was saved.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { resetVenueChannels } from '@/core/session/channels'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import FiscalIntentPage from './FiscalIntentPage.vue'

beforeEach(async () => {
  resetVenueChannels()
  await simulate('/reset')
})

const button = (name: string) => page.getByRole('button', { name })
const field = (name: string) => page.getByRole('textbox', { name })

test('an owner hears whether their own printer will do', async () => {
  await renderScreen(FiscalIntentPage, { as: 'owner' })
  // Nothing is filled in yet, so there is nothing to save.
  await expect.element(button('Zapisz')).toBeDisabled()
  // The cases cover a known model, an unknown model of a known brand, and another brand. The
  // spaces around "Posnet" have to be gone from the request, and an empty model is sent as null.
  for (const [brand, model, verdict] of [
    [' Posnet ', 'XL2', 'Ta drukarka będzie działać'],
    ['Posnet', 'XXL', 'Nie znamy tego modelu'],
    ['Ortek', '', 'Tej marki jeszcze nie obsługujemy'],
  ] as const) {
    await field('Marka').fill(brand)
    await field('Model').fill(model)
    await button('Zapisz').click()
    await expect.element(page.getByRole('status').filter({ hasText: verdict })).toBeVisible()
  }
  const sent = await requestsTo('PATCH /venue/fiscal-intent')
  expect(sent.map(({ body }) => body)).toEqual([
    { intent: 'own', brand: 'Posnet', model: 'XL2' },
    { intent: 'own', brand: 'Posnet', model: 'XXL' },
    { intent: 'own', brand: 'Ortek', model: null },
  ])
  // The venue has tables, and no till for codes.
  expect(button('Mam kasę').elements()).toHaveLength(0)
})

test('what the server refused isn’t shown as chosen', async () => {
  // This kind of venue is offered the till, which the test above doesn't find.
  await simulate('/channels', { venueKind: 'window' })
  await renderScreen(FiscalIntentPage, { as: 'owner' })
  await button('Mam kasę').click()
  await expect.element(button('Zapisane')).toBeVisible()
  await simulate('/fault', { path: '/venue/fiscal-intent', status: 409, error: 'BOOM' })
  await button('Poproś o kontakt').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // The button of a saved choice reads "Zapisane". The refused one keeps its own name, and the
  // earlier choice is still the saved one.
  await expect.element(button('Poproś o kontakt')).toBeVisible()
  await expect.element(button('Zapisane')).toBeVisible()
})
