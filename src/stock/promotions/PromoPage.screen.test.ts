/*
 * Drives the promotion settings and the shopping list on screen against a simulated server that
 * can refuse, delay or lose a request. The tests look both at what the user sees and at the
 * requests that were sent or the choice the server has stored. Faults are set just before the step
 * they are meant for, and tests that need a known starting point reset the server first.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import ShoppingPage from '../shopping/ShoppingPage.vue'
import PromoPage from './PromoPage.vue'
import type { PromoConfig } from './records'

const save = page.getByRole('button', { name: 'Zapisz' })

// Both chains are unticked, so the first save sends an empty list and is refused. The second click
// sends the same again and is accepted, which shows that the refusal didn't undo the choice.
test('whoever wants no chain says so, and a provider that is down is told in words', async () => {
  // A choice that couldn't be read must not be saved over.
  await simulate('/fault', { path: '/promo/config', method: 'GET', status: 500, times: 1 })
  const screen = await renderScreen(PromoPage, { as: 'manager', path: '/owner/promo' })
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  // The choice has been read by now and nothing differs from it, so there is nothing to save.
  await expect.element(save).toBeDisabled()
  await page.getByRole('checkbox', { name: 'Kram' }).click()
  await page.getByRole('checkbox', { name: 'Spichlerz' }).click()
  const refusal = { path: '/promo/config', method: 'PUT', status: 409, error: 'KAVLO_DOWN' }
  await simulate('/fault', { ...refusal, times: 1 })
  await save.click()
  await expect.element(page.getByText(/promocji jest teraz niedostępna/)).toBeVisible()
  await save.click()
  await expect.element(page.getByText(/Lokal nie korzysta teraz/)).toBeVisible()
  await page.getByRole('checkbox', { name: 'Kram' }).click()
  await save.click()
  await expect.poll(() => notices.value.at(-1)?.text).toBe('Zapisano sklepy')
  // The refused request counts too, hence the empty list twice.
  expect((await requestsTo('PUT /promo/config')).map(({ body }) => body)).toEqual([
    { networks: [] },
    { networks: [] },
    { networks: ['Kram'] },
  ])
  await screen.unmount()
})

test('what is cheaper today is marked on the shopping list', async () => {
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping?tab=radar' })
  await page.getByRole('button', { name: 'Poszukaj najtaniej: Połówka kaczki' }).click()
  const dialog = page.getByRole('dialog')
  await expect.element(dialog.getByText('Kaczka połówka mrożona')).toBeVisible()
  await expect.element(dialog.getByText('21,99 zł')).toBeVisible()
})

// The delay keeps the first lookup open while the list grows. Names under way are held in
// `asking`, so the second request may carry only the new one.
test('what is being looked up isn’t asked for again because the list has changed', async () => {
  await simulate('/reset')
  await simulate('/fault', { path: '/promo/lookup', delay: 20_000, times: 1 })
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping' })
  const asked = async () => (await requestsTo('POST /promo/lookup')).map(({ body }) => body)
  await expect.poll(asked).toHaveLength(1)
  await page.getByPlaceholder('Co kupić?').fill('Lód')
  await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
  // toMatchObject compares arrays by length as well, so a repeated older name would fail here.
  await expect.poll(async () => (await asked())[1]).toMatchObject({ skladniki: ['Lód'] })
  await simulate('/clear')
})

// Only the tick made on this page may be added to what the server has. Kram was ticked when the
// page opened, but the colleague's choice lacks it, so it has to be gone in the end.
test('what a colleague chooses meanwhile stays chosen', async () => {
  await simulate('/reset')
  await renderScreen(PromoPage, { as: 'manager', path: '/owner/promo' })
  const chosen = (name: string) => page.getByRole('checkbox', { name })
  // The page must have read the old choice before the colleague's request replaces it.
  await expect.element(chosen('Kram')).toBeChecked()
  await apiCall('/promo/config', { method: 'PUT', body: { networks: ['Spichlerz', 'Targowo'] } })
  await chosen('Dwór Delikatesy').click()
  await save.click()
  await expect.element(chosen('Targowo')).toBeChecked()
  const { networks } = await apiCall<PromoConfig>('/promo/config')
  expect(networks.toSorted()).toEqual(['Dwór Delikatesy', 'Spichlerz', 'Targowo'])
})

test('a choice that was stored without an answer is known, and can be taken back', async () => {
  await simulate('/reset')
  await renderScreen(PromoPage, { as: 'manager', path: '/owner/promo' })
  const market = page.getByRole('checkbox', { name: 'Targowo' })
  await market.click()
  await simulate('/fault', { path: '/promo/config', method: 'PUT', lose: true })
  await save.click()
  // Save is disabled again although no answer came: the page has found out that its choice was
  // stored.
  await expect.element(save).toBeDisabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
  await market.click()
  await save.click()
  await expect.element(save).toBeDisabled()
  expect((await apiCall<PromoConfig>('/promo/config')).networks).not.toContain('Targowo')
})
