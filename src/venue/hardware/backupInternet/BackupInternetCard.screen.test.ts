/*
 * Tests the card for backup networks with a simulated router, from typing a network to its
 * removal. What the router says decides: a wrong password keeps the form filled, a network out of
 * sight is reported with a similar name, and a lost answer is settled by the list. Venue and
 * router states are set through simulate, before rendering or, for the opening doors, in the
 * middle of a test.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { simulate } from '../../../../tests/screens/world'
import BackupInternetCard from './BackupInternetCard.vue'

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/day', { open: false })
})

/**
 * Locators search anew at each use, so these can be made once and shared by the tests.
 */
const name = page.getByRole('textbox', { name: 'Nazwa sieci' })
const key = page.getByRole('textbox', { name: 'Hasło sieci' })
const add = page.getByRole('button', { name: 'Dodaj sieć' })
const network = (ssid: string) => page.getByRole('listitem').filter({ hasText: ssid })

async function type(ssid: string, password: string) {
  await name.fill(ssid)
  await key.fill(password)
}

test('a network is kept once the router could use it, and can be removed', async () => {
  await renderScreen(BackupInternetCard, { as: 'owner' })
  // Three spaces are no name; then a password of seven characters is one short of the eight that
  // canAdd wants.
  await type('   ', 'haslo-123')
  await expect.element(add).toBeDisabled()
  await type('iPhone Olgi', '1234567')
  await expect.element(add).toBeDisabled()
  // Nine characters pass the form, so it is the router that refuses this one.
  await key.fill('wrong-key')
  await add.click()
  await expect
    .element(page.getByText(/Hasło do sieci „iPhone Olgi” jest nieprawidłowe/))
    .toBeVisible()
  await expect.element(name).toHaveValue('iPhone Olgi')
  await key.fill('haslo-123')
  await add.click()
  await expect.element(network('iPhone Olgi')).toBeVisible()
  await expect.element(key).toHaveValue('')

  await type('Telefon', 'haslo-123')
  await add.click()
  await expect.element(page.getByText(/router jej teraz nie widzi.*„Telefon Olgi”/)).toBeVisible()

  expect(network('sieć lokalu').getByRole('button').elements()).toHaveLength(0)
  await network('iPhone Olgi').getByRole('button', { name: 'Usuń' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(network('iPhone Olgi')).not.toBeInTheDocument()
})

test('a network that was added or removed without an answer is what the router says', async () => {
  await renderScreen(BackupInternetCard, { as: 'owner' })
  await type('iPhone Olgi', 'haslo-123')
  // Adding and removing are both POST requests under this path. Reading the list must still work,
  // as the outcome is taken from it.
  await simulate('/fault', { path: '/venue/router', method: 'POST', lose: true })
  await add.click()
  await expect.element(key).toHaveValue('')
  await network('iPhone Olgi').getByRole('button', { name: 'Usuń' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(network('iPhone Olgi')).not.toBeInTheDocument()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
})

test('once the doors open, networks can’t be changed any more', async () => {
  await renderScreen(BackupInternetCard, { as: 'owner' })
  await type('iPhone Olgi', 'haslo-123')
  await simulate('/day', { open: true })
  // The page still takes the venue for closed, so the request goes out and its refusal locks the
  // form.
  await add.click()
  await expect.element(page.getByRole('note')).toHaveTextContent('gdy lokal jest zamknięty')
  await expect.element(name).toBeDisabled()
})

test.each([
  ['ROUTER_OFFLINE', 1],
  ['none', 0],
])('a router that is %s offers no form', async (error, cards) => {
  await simulate('/router', { error })
  await renderScreen(BackupInternetCard, { as: 'owner' })
  await expect.poll(() => page.getByText('Router nie odpowiada').elements()).toHaveLength(cards)
  expect(add.elements()).toHaveLength(0)
})
