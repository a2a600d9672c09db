/*
 * Takes the step with the venue's basic data through its four pages: company, address, contact and
 * photos. Data can come from the company register, from a search by address or from typing, and it
 * is stored at the end together with the step mark. The tests also cover a missing name, an
 * address that is borrowed from the company and returned, and a photo whose upload fails once.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import VenueStep from './VenueStep.vue'

/**
 * Texts are emptied with '' but coordinates with null, since 0 would be a real place.
 */
const empty = {
  legalName: '',
  street: '',
  postalCode: '',
  city: '',
  latitude: null,
  longitude: null,
}

beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
})

const field = (name: string) => page.getByRole('textbox', { name, exact: true })
const next = page.getByRole('button', { name: 'Dalej' })
const lookup = page.getByRole('button', { name: 'Pobierz z rejestru' })

/**
 * Empties the venue through the API and opens the step anew. The first rendering signs the owner
 * in, which the API call needs, and the storage is cleared again so that no draft from that visit
 * fills the fields.
 */
async function openEmptyVenue() {
  const screen = await renderScreen(VenueStep, { as: 'owner' })
  await expect.element(next).toBeVisible()
  await apiCall('/venue', { method: 'PATCH', body: empty })
  await screen.unmount()
  sessionStorage.clear()
  return renderScreen(VenueStep, { as: 'owner' })
}

test('the register and the address fill in what nobody has to type', async () => {
  await openEmptyVenue()
  await field('NIP').fill('123-456-32-18')
  await lookup.click()
  await expect.element(field('Nazwa firmy')).toHaveValue('Demo Gastronomia sp. z o.o.')
  await next.click()
  // The register's single line of address has been split, so the postal code stands in its own
  // field.
  await expect.element(field('Kod pocztowy')).toHaveValue('00-838')
  await page.getByRole('button', { name: 'Znajdź z adresu lokalu' }).click()
  await expect.element(field('Szerokość geograficzna')).not.toHaveValue('')
  // A decimal comma is accepted and stored as the number 52.25.
  await field('Szerokość geograficzna').fill('52,25')
  await next.click()
  await field('Telefon lokalu').fill('600 100 200')
  await next.click()
  await page.getByRole('button', { name: 'Zapisz i zakończ' }).click()

  await expect.element(page.getByText('Dane lokalu zapisane.')).toBeVisible()
  // The tax number is kept with its hyphens, just as it was typed.
  expect(await apiCall('/venue')).toMatchObject({
    nip: '123-456-32-18',
    street: 'ul. Prosta 1, lok. 5',
    city: 'Warszawa',
    latitude: 52.25,
    phone: '600 100 200',
  })
  expect(await requestsTo('POST /venue/onboarding/mark')).toMatchObject([
    { body: { step: 'basics' } },
  ])
})

test('a venue without a name learns why it cannot go on, and the button stays where it is', async () => {
  await renderScreen(VenueStep, { as: 'owner' })
  // Measured anew at each call, to compare the button's place with and without the message.
  const top = () => next.element().getBoundingClientRect().top
  await field('Nazwa lokalu').fill('')
  await expect.element(page.getByText('Brakuje: Nazwa lokalu')).toBeVisible()
  await expect.element(next).toBeDisabled()
  const before = top()
  await field('Nazwa lokalu').fill('Pod Lipą')
  await expect.element(page.getByText('Brakuje: Nazwa lokalu')).not.toBeInTheDocument()
  await expect.element(next).toBeEnabled()
  // The message must have its room kept, or the button would jump while the owner types.
  expect(top()).toBe(before)
})

test("the company's address is taken and given back", async () => {
  await renderScreen(VenueStep, { as: 'owner' })
  // Three numbers in turn: one too short, one of ten digits that the register doesn't know, and
  // one it finds.
  await field('NIP').fill('99999')
  await lookup.click()
  await expect.element(page.getByText('NIP ma dziesięć cyfr.')).toBeVisible()
  await field('NIP').fill('1111111111')
  await lookup.click()
  await expect.element(page.getByText(/Nie ma takiego numeru w rejestrze/)).toBeVisible()
  await field('NIP').fill('9999999999')
  await lookup.click()

  const same = page.getByRole('checkbox', { name: /Lokal jest pod adresem firmy/ })
  await same.click()
  await next.click()
  // This address has no postal code to split at, so the whole line, city included, lands in the
  // street field.
  await expect.element(field('Ulica i numer')).toHaveValue('Wybrzeże Kościuszkowskie 20, Warszawa')
  await page.getByRole('button').filter({ hasText: 'Powrót' }).click()
  // Unticking must bring back the street the venue had before, so it can't simply have been
  // overwritten.
  await same.click()
  await next.click()
  await expect.element(field('Ulica i numer')).toHaveValue('ul. Prosta 1, lok. 5')
})

test('a photo that was refused waits for the next try, and is stored once', async () => {
  const { container } = await renderScreen(VenueStep, { as: 'owner' })
  for (const count of [2, 3, 4]) {
    await next.click()
    await expect.element(page.getByText(`Krok ${count} / 4`)).toBeVisible()
  }
  // An empty canvas still gives a real image that the page can decode; a file of arbitrary text
  // might be turned down before any upload.
  const canvas = Object.assign(document.createElement('canvas'), { width: 60, height: 40 })
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done))
  // The file input is reached by its attribute and not by a role. The fallback to the body
  // satisfies the type, and the upload would then fail there.
  const input = container.querySelector('[data-photo-file-input]') ?? document.body
  await userEvent.upload(page.elementLocator(input), new File([picture ?? ''], 'a.png'))
  await page.getByRole('dialog').getByRole('button', { name: 'Zatwierdź' }).click()
  // The button for removing shows that the picture has been taken in, before finishing is tried.
  await expect.element(page.getByRole('button', { name: 'Usuń' })).toBeVisible()

  const refusal = { status: 500, error: 'SERVER_ERROR', times: 1 }
  await simulate('/fault', { path: '/venue/photos', method: 'POST', ...refusal })
  const finish = page.getByRole('button', { name: 'Zapisz i zakończ' })
  await finish.click()
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  await finish.click()
  await expect.element(page.getByText('Dane lokalu zapisane.')).toBeVisible()
  // The count includes the new photo once; storing it on both tries would make four.
  expect(await apiCall('/venue/photos')).toHaveLength(3)
})
