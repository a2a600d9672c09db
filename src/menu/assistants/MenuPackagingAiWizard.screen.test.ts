/*
 * Asks for a packaging proposal, changes its ticks and saves, then compares the emitted counts and
 * the packaging read back from the server.
 */
import { expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import type { CategoryPackaging } from '../editor/records'
import { renderScreen } from '../../../tests/screens/renderScreen'
import MenuPackagingAiWizard from './MenuPackagingAiWizard.vue'

test('dishes are packed in what the owner left of the proposal', async () => {
  const screen = await renderScreen(MenuPackagingAiWizard, {
    as: 'owner',
    props: { modelValue: true },
  })
  await screen.getByRole('button', { name: 'Zaproponuj opakowania' }).click()
  const salads = screen.getByRole('checkbox', { name: /^SAŁATKI/ })
  await expect.element(salads).toBeVisible()
  // Without this product some group has nothing left to be packed in, and the wizard has to say
  // so.
  await screen.getByRole('checkbox', { name: /^Pudełko na pizzę/ }).click()
  await expect.element(screen.getByText('nic nie zostało po odhaczeniu')).toBeVisible()
  await salads.click()
  await screen.getByRole('button', { name: /^Zapisz opakowania/ }).click()
  // The save ends some time after the click, so this is polled. Comparing the whole list also
  // proves that the event came just once.
  await expect.poll(() => screen.emitted('changed')).toEqual([[{ created: 1, linked: 13 }]])
  const packed = await apiCall<CategoryPackaging>('/menu/packaging')
  expect(packed['salatki']?.[0]?.name).toBe('Pojemnik obiadowy')
  expect(packed['kawa-i-herbata']?.[0]?.name).toBe('Kubek z wieczkiem')
})
