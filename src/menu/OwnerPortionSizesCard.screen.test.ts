/*
 * Works the card as an owner would and compares it with what the server has stored. The first test
 * leaves the card right after typing; the second lets answers get lost and then turns the same
 * switches back. Each test starts from a reset world, since both change stored settings.
 */
import { beforeEach, expect, test } from 'vitest'
import { closeKind, notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import type { VenueSettings } from '@/venue/records'
import type { MenuCategory } from './editor/records'
import { renderScreen } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import OwnerPortionSizesCard from './OwnerPortionSizesCard.vue'

beforeEach(() => simulate('/reset'))

test('sizes of the owner are stored by themselves, also when the card is left at once', async () => {
  const screen = await renderScreen(OwnerPortionSizesCard, { as: 'owner' })
  await screen.getByRole('button', { name: 'Własne rozmiary' }).click()
  await screen.getByRole('button', { name: 'Dodaj rozmiar' }).click()
  // The spaces around the name must be gone from what is stored.
  await screen.getByRole('textbox', { name: 'Nazwa' }).last().fill(' Rodzinna ')
  await screen.getByRole('textbox', { name: 'Mnożnik' }).last().fill('3')
  await expect.element(screen.getByText('np. 120.00 zł')).toBeVisible()
  // This row stays without a name, and the card is left before it gets one. The last stored size
  // must still be the one filled in above.
  await screen.getByRole('button', { name: 'Dodaj rozmiar' }).click()
  await screen.unmount()
  const last = async () => (await apiCall<VenueSettings>('/venue')).portionSizes?.at(-1)
  // Polled, because the card is gone and nothing on the screen tells when its save has arrived.
  await expect.poll(last).toEqual({ name: 'Rodzinna', factor: 3, isDefault: false })
})

test('what was stored without an answer can be turned back', async () => {
  const screen = await renderScreen(OwnerPortionSizesCard, { as: 'owner' })
  const sizes = screen.getByRole('checkbox', { name: 'Sprzedajemy w rozmiarach' })
  const soups = screen.getByRole('checkbox', { name: 'ZUPY' })
  // Closes the notice once it has been seen; else the next wait would be met by the old one.
  const saved = async () => {
    await expect.poll(() => notices.value.some(({ text }) => text === 'Zapisano')).toBe(true)
    closeKind('venue-settings')
  }
  const sized = async () =>
    (await apiCall<MenuCategory[]>('/menu')).find(({ id }) => id === 'zupy')?.portionsEnabled
  await expect.element(soups).toBeChecked()

  closeKind('venue-settings')
  // The change is stored while its answer goes missing, as the check for false below shows.
  await simulate('/fault', { method: 'PATCH', path: '/menu/categories', lose: true })
  await soups.click()
  await saved()
  expect(await sized()).toBe(false)
  await simulate('/clear')
  await soups.click()
  await saved()
  expect(await sized()).toBe(true)

  await simulate('/fault', { method: 'PATCH', path: '/venue', lose: true })
  await sizes.click()
  await saved()
  await simulate('/clear')
  await sizes.click()
  await expect
    .poll(async () => (await apiCall<VenueSettings>('/venue')).portionSizesEnabled)
    .toBe(true)
  // Switching sizes off and on again for the whole venue leaves the category's own tick as it was.
  await expect.element(soups).toBeChecked()
})
