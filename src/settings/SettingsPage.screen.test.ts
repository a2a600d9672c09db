/*
 * Drives the settings screen and checks where each choice is kept: theme and style follow the
 * person who signs in, the size and the tablet switches stay with the device, and the language is
 * sent to the account. Choices are made by clicks and read back from the root element, local
 * storage and the recorded requests.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { followPersonalLook } from '@/core/look/personalLook'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo } from '../../tests/screens/world'
import SettingsPage from './SettingsPage.vue'

/**
 * The dataset is live, so a copy is taken to keep the values of this moment.
 */
const look = () => ({ ...document.documentElement.dataset })

// Choices kept on the device would otherwise reach into the next test.
beforeEach(() => localStorage.clear())

test('each person finds their own theme and style, and the device its own sizes', async () => {
  await page.viewport(1024, 768)
  const screen = await renderScreen(SettingsPage, { as: 'waiter' })
  followPersonalLook()
  await screen.getByRole('radio', { name: /Jasny/ }).click()
  await screen.getByRole('radio', { name: /Gumowy/ }).click()
  await screen.getByRole('button', { name: 'Średnia' }).click()
  expect(look()).toMatchObject({ theme: 'light', style: 'clay' })

  // Nothing is picked for the manager here, so the waiter's light and clay must give way, while
  // the size picked before stays active.
  await signInAs('manager')
  expect(look()).toMatchObject({ theme: 'dark', style: 'neomorph' })
  await expect.element(screen.getByRole('radio', { name: /Ciemny/ })).toBeChecked()
  await expect.element(screen.getByRole('button', { name: 'Średnia' })).toHaveClass(/active/)

  // Coming back shows that the waiter's choice was kept and not overwritten by the manager's look.
  await signInAs('waiter')
  expect(look()).toMatchObject({ theme: 'light', style: 'clay' })
})

test('a chosen language goes to the account, a shared tablet and a quiet one stay with the device', async () => {
  const screen = await renderScreen(SettingsPage, { as: 'supply' })
  await expect.element(screen.getByRole('button', { name: 'Panel zaopatrzenia' })).toBeVisible()
  await screen.getByRole('checkbox', { name: 'Współdzielony tablet' }).click()
  const sound = screen.getByRole('region', { name: 'Dźwięk' })
  await sound.getByRole('button', { name: 'Czytanie na głos włączone' }).click()
  expect({ ...localStorage }).toMatchObject({ shareDevice: '1', morentaStaffSpeaker: '0' })
  await expect.element(screen.getByRole('button', { name: 'Zmień użytkownika' })).toBeVisible()

  await screen.getByRole('button', { name: 'Polski' }).click()
  await page.getByText('Deutsch').click()
  await expect.poll(async () => (await requestsTo('POST /auth/language')).length).toBe(1)
  // Back to Polish, as the elements are found by their Polish names.
  useAuthStore().setLanguage('pl')
})
