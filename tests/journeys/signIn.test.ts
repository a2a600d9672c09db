/*
 * Signs people in through the form and checks where they land, that a reload keeps them there, and
 * what happens when the sign-in fails or a page is not for them. The first test runs once for each
 * row, with a new venue every time.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, fillSignIn, useBrowser } from './venue.ts'

useBrowser()

test.each([
  ['owner', '/owner', 'Zarządzanie lokalem'],
  ['manager', '/manager', 'Panel menadżera'],
  ['kitchen', '/desk', 'Kuchnia gorąca'],
  ['bar', '/desk', 'Bar'],
  ['waiter', '/desk', 'Sala główna'],
  ['supply', '/supply', 'Panel zaopatrzenia'],
  ['courier', '/courier', 'Dostawy'],
  ['support', '/admin/support', 'Konsultacja ze wsparciem morenty'],
])('the %s signs in and lands on %s, also after a reload', async (person, path, title) => {
  const page = await new JourneyVenue().signIn(person)
  await page.waitForURL(`**${path}`)
  await page.getByRole('heading', { name: title }).first().waitFor()
  await page.reload()
  await page.getByRole('heading', { name: title }).first().waitFor()
  // The pattern above accepts whatever ends in the path, so the whole path is compared here.
  expect(new URL(page.url()).pathname).toBe(path)
})

test('a wrong password, a lost server and a refused page', async () => {
  const venue = new JourneyVenue()
  const page = await venue.newDevice('phone')
  await fillSignIn(page, 'waiter', 'wrong')
  await page.getByText('Błąd logowania. Sprawdź dane.').waitFor()

  // The fault strikes once, so the next attempt with the same data gets through.
  await venue.simulate('/fault', { path: '/auth/login', status: 503, times: 1 })
  await fillSignIn(page, 'waiter')
  await page.getByText('Serwer morenty nie odpowiada').waitFor()

  await fillSignIn(page, 'waiter')
  await page.waitForURL('**/desk')
  // A waiter who asks for the owner's page is led back to their own board.
  await page.goto('/owner')
  await page.waitForURL('**/desk')
  await page.goto('/dashboard')
  await page.waitForURL('**/settings')
})
