import { expect, test } from 'vitest'
import { useAuthStore } from '@/core/session/auth'
import { login } from '@/core/session/calls'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import VenueSwitcher from './VenueSwitcher.vue'

test('whoever takes over a shared tablet is offered their own venues only', async () => {
  const { user } = await login('founder@demo.pl', 'morenta1')
  useAuthStore().setLoggedIn(user.id)
  await useAuthStore().hydrateActiveVenue()
  const { getByRole } = await renderScreen(VenueSwitcher)
  await expect.element(getByRole('button')).toBeVisible()
  await signInAs('waiter')
  await expect.element(getByRole('button')).not.toBeInTheDocument()
})
