/*
 * Drives the place page in a browser against a simulated server, and judges it by the PATCH bodies
 * that arrive there as well as by what the boxes show. A reset before each test keeps requests and
 * faults of one test out of the next. The tests about fields start through openPlace, while the
 * photo test renders the page itself, because its first fault has to be waiting before the page
 * loads.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import PlacePage from './PlacePage.vue'

beforeEach(() => simulate('/reset'))

const latitude = page.getByRole('textbox', { name: 'Szerokość geograficzna' })
/**
 * Asks again on each poll, so a test can wait for a save that arrives late.
 */
const changes = async () => (await requestsTo('PATCH /venue')).map(({ body }) => body)

async function openPlace() {
  await renderScreen(PlacePage, { as: 'owner' })
  // Waiting for the stored latitude makes sure that the record has loaded before a test types over
  // it.
  await expect.element(latitude).toHaveValue('52.2297')
}

test('a latitude typed with a comma leaves the venue where it is', async () => {
  await openPlace()
  await latitude.fill('52,2298')
  await expect.element(latitude).toHaveValue('52.2298')
  await expect.poll(changes).toMatchObject([{ latitude: 52.2298, longitude: 21.0122 }])
})

test('a new country brings its language and money; opening the page changes nothing', async () => {
  await openPlace()
  const country = page.getByRole('combobox', { name: 'Kraj' })
  await expect.element(country).toHaveValue('Polska')
  await country.fill('Niem')
  await page.getByRole('option', { name: 'Niemcy' }).click()
  const german = { country: 'DE', defaultLanguage: 'de', currency: 'eur', currencySymbol: '€' }
  // An expected array must match in length too, so this single body also shows that opening the
  // page had sent nothing before it.
  await expect.poll(changes).toMatchObject([german])
})

test('the pin is put by an address, and a place that nobody knows leaves it', async () => {
  await openPlace()
  // Any latitude other than the stored one will do: 50,00000 in the dialog then proves that the
  // failed search kept the pin, and 52,22970 that the next one moved it.
  await latitude.fill('50')
  await page.getByRole('button', { name: 'Wskaż na mapie' }).click()
  const dialog = page.getByRole('dialog')
  const search = dialog.getByRole('textbox', { name: 'Znajdź po adresie' })
  await search.fill('ul. Nigdzie 1')
  await dialog.getByRole('button', { name: 'Szukaj' }).click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Nie znaleziono miejsca')
  await expect.element(dialog).toHaveTextContent('50,00000')
  await search.fill('ul. Prosta 1')
  await dialog.getByRole('button', { name: 'Szukaj' }).click()
  await expect.element(dialog).toHaveTextContent('52,22970')
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(latitude).toHaveValue('52.2297')
})

test('a photo that was cropped is sent again, not chosen again', async () => {
  await simulate('/fault', { path: '/venue/photos', method: 'GET', status: 500, times: 1 })
  const { container } = await renderScreen(PlacePage, { as: 'owner' })
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByText('2/8')).toBeVisible()
  // A drawn canvas gives real image bytes, which the crop dialog can open.
  const canvas = Object.assign(document.createElement('canvas'), { width: 60, height: 40 })
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done))
  const input = container.querySelector('[data-photo-file-input]')
  // Set only after the photos have loaded, and for one request: the first upload fails, and the
  // retry gets through.
  await simulate('/fault', { path: '/venue/photos', method: 'POST', status: 500, times: 1 })
  await userEvent.upload(
    page.elementLocator(input ?? document.body),
    new File([picture ?? ''], 'a.png'),
  )
  await page.getByRole('dialog').getByRole('button', { name: 'Zatwierdź' }).click()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  const stored = () => apiCall<{ dataUrl: string }[]>('/venue/photos')
  // The chosen file was a PNG, so a stored JPEG shows that the retry sent the cropped result.
  await expect.poll(async () => (await stored()).at(-1)?.dataUrl).toMatch(/^data:image\/jpeg/)
})
