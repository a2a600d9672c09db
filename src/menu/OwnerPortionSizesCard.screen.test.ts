import { expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import type { VenueSettings } from '@/venue/records'
import { renderScreen } from '../../tests/screens/renderScreen'
import OwnerPortionSizesCard from './OwnerPortionSizesCard.vue'

test('sizes of the owner are stored by themselves, also when the card is left at once', async () => {
  const screen = await renderScreen(OwnerPortionSizesCard, { as: 'owner' })
  await screen.getByRole('button', { name: 'Własne rozmiary' }).click()
  await screen.getByRole('button', { name: 'Dodaj rozmiar' }).click()
  await screen.getByRole('textbox', { name: 'Nazwa' }).last().fill(' Rodzinna ')
  await screen.getByRole('textbox', { name: 'Mnożnik' }).last().fill('3')
  await expect.element(screen.getByText('np. 120.00 zł')).toBeVisible()
  await screen.getByRole('button', { name: 'Dodaj rozmiar' }).click()
  await screen.unmount()
  const last = async () => (await apiCall<VenueSettings>('/venue')).portionSizes?.at(-1)
  await expect.poll(last).toEqual({ name: 'Rodzinna', factor: 3, isDefault: false })
})
