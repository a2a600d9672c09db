/*
 * Drives the stocktake page in a browser, against a simulated backend that is reset before every
 * test. Tests press and fill what a user sees, then check the outcome on the page and, where it
 * matters, through apiCall or the recorded requests. Faults are switched on with simulate ahead of
 * the step that should meet them, and cleared or used up before a retry. The role signed in
 * matters, because a count is approved by somebody other than its maker.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { watchSessionResets } from '@/core/session/sessionReset'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { installRecognizer, say } from '../../../tests/screens/recognizer'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { StockProduct } from '../records'
import type { Stocktake } from './records'
import StocktakePage from './StocktakePage.vue'

installRecognizer()
beforeAll(watchSessionResets)
beforeEach(() => simulate('/reset'))

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * The page and its dialog carry buttons of the same name, such as Zapisz remanent, so a press has
 * to say that it means the dialog's.
 */
const inDialog = (name: string) => page.getByRole('dialog').getByRole('button', { name })
const fieldOf = (name: string) =>
  page.getByRole('textbox', { name: `Policzono: ${name}`, exact: true })
const search = (text: string) => page.getByRole('searchbox').fill(text)
const saved = async () => (await requestsTo('POST /stocktake')).map(({ body }) => body)

/**
 * A locator is looked up anew at each use, so this can be declared before the count that it will
 * find exists.
 */
const newest = () => page.getByText('Sporządził(a): Zenon').first()

async function openPage(as: 'supply' | 'manager' | 'owner') {
  const screen = await renderScreen(StocktakePage, { as })
  await expect.element(page.getByRole('searchbox')).toBeVisible()
  return screen
}

/**
 * Reads the stock afresh on each call, so a test sees the quantity that an approval has left.
 */
async function cardNamed(name: string) {
  const card = (await apiCall<StockProduct[]>('/products')).find((one) => one.name === name)
  if (!card) throw new Error(`no card of ${name}`)
  return card
}

test('what is counted by hand and by voice waits for somebody else, and is saved once', async () => {
  await openPage('supply')
  const before = (await apiCall<Stocktake[]>('/stocktake')).length
  await search('maslo')
  // Whoever counts isn't told what ought to be there.
  await expect.element(page.getByText('26')).not.toBeInTheDocument()
  const microphone = page.getByRole('button', { name: 'Asystent głosowy' }).first()
  await microphone.click()
  // Nothing may be said until the microphone shows as pressed, or the words could come before it
  // listens.
  await expect.element(microphone).toHaveAttribute('aria-pressed', 'true')
  say('dwadzieścia dwa')
  await expect.element(fieldOf('Masło')).toHaveValue('22')

  // Regrouping and other searches must not cost the 22 already counted, which is checked on the
  // way back.
  await button('Miejscami').click()
  await search('mleko')
  // The space and the unit are dropped, so this is sent as 1500. The -3 below isn't taken as a
  // count: the dialog says 2, not 3.
  await fieldOf('Mleko').fill('1 500 l')
  await search('cebula')
  await fieldOf('Cebula').fill('-3')
  await search('maslo')
  await expect.element(fieldOf('Masło')).toHaveValue('22')
  await button('Zapisz remanent').click()
  await expect.element(page.getByRole('dialog').getByText('Policzono: 2')).toBeVisible()

  // The answer to this save is lost, so the dialog stays open with an alert. Pressing again must
  // end in one more count than before, not two.
  await simulate('/fault', { path: '/stocktake', method: 'POST', lose: true })
  await inDialog('Zapisz remanent').click()
  await expect.element(page.getByRole('dialog').getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await inDialog('Zapisz remanent').click()
  await expect.element(newest()).toBeVisible()
  expect(await apiCall('/stocktake')).toHaveLength(before + 1)
  expect((await saved()).at(-1)).toEqual({
    items: [
      { kind: 'product', refId: (await cardNamed('Masło')).id, countedQty: 22 },
      { kind: 'product', refId: (await cardNamed('Mleko')).id, countedQty: 1500 },
    ],
  })
  await newest().click()
  await expect.element(page.getByText('Remanent zatwierdza inna osoba')).toBeVisible()
  await page.getByRole('tab', { name: 'Nowy remanent' }).click()
  await search('maslo')
  await expect.element(fieldOf('Masło')).toHaveValue('')
})

test('the approval shows what came since the count, and adds the difference to it', async () => {
  await signInAs('supply')
  const { id: refId, quantity } = await cardNamed('Masło')
  // With q in stock the count says q - 2. The 10 added afterwards are kept: approval applies the
  // difference to the present stock, so q + 10 - 2 gives the q + 8 expected below.
  const items = [{ kind: 'product', refId, countedQty: quantity - 2 }]
  await apiCall('/stocktake', { method: 'POST', body: { items } })
  await apiCall(`/products/${refId}`, { method: 'PATCH', body: { quantity: quantity + 10 } })

  await openPage('manager')
  await page.getByRole('tab', { name: 'Historia' }).click()
  await newest().click()
  await expect.element(page.getByText('Masło').first()).toBeVisible()
  const approve = button('Zatwierdź i zmień stan')
  // Set after the lines are on screen, so that it hits the fresh read that the approval makes.
  // With times at 1 it is then used up, and the next press succeeds.
  await simulate('/fault', {
    path: '/stocktake/',
    method: 'GET',
    status: 500,
    error: 'BOOM',
    times: 1,
  })
  await approve.click()
  await expect.element(page.getByRole('dialog').getByText('BOOM')).toBeVisible()
  await expect.element(inDialog('Zatwierdź i zmień stan')).toBeDisabled()
  await inDialog('Anuluj').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()

  await approve.click()
  await expect.element(page.getByText('przybyło 10 kg')).toBeVisible()
  await expect.element(page.getByText(`stan po: ${quantity + 8} kg`)).toBeVisible()
  await inDialog('Zatwierdź i zmień stan').click()
  await expect.element(page.getByText('Zatwierdził(a): Marek').first()).toBeVisible()
  await expect.element(page.getByText('Do zapisu: −2 kg · przybyło 10 kg')).toBeVisible()
  await expect.element(approve).not.toBeInTheDocument()
  expect((await cardNamed('Masło')).quantity).toBe(quantity + 8)
})

test('the lines of a count that could not be read are asked for again, not called missing', async () => {
  await openPage('owner')
  await page.getByRole('tab', { name: 'Historia' }).click()
  // Without times the fault lasts until it is cleared, so a repeated read would fail too until
  // then.
  await simulate('/fault', { path: '/stocktake/', method: 'GET', status: 500, error: 'BOOM' })
  await newest().click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(page.getByText('Masło').first()).toBeVisible()
})

test('a count that a colleague has discarded meanwhile says so, and asks nobody again', async () => {
  await openPage('owner')
  await page.getByRole('tab', { name: 'Historia' }).click()
  await newest().click()
  await button('Zatwierdź i zmień stan').click()
  // The button is enabled once the dialog has read the count, so the discard below falls between
  // that read and the approval.
  await expect.element(inDialog('Zatwierdź i zmień stan')).toBeEnabled()
  const [count] = await apiCall<Stocktake[]>('/stocktake')
  await apiCall(`/stocktake/${count?.id}/discard`, { method: 'POST' })
  await inDialog('Zatwierdź i zmień stan').click()
  await expect.element(page.getByText('Ten remanent jest już odrzucony.')).toBeVisible()
  await expect.element(page.getByText('Odrzucił(a): Olga')).toBeVisible()
  await expect.element(button('Zatwierdź i zmień stan')).not.toBeInTheDocument()
})

test('what somebody has counted isn’t saved in the name of whoever takes over', async () => {
  await openPage('supply')
  await search('maslo')
  await fieldOf('Masło').fill('5')
  await button('Zapisz remanent').click()
  await expect.element(page.getByRole('dialog').getByText('Policzono: 1')).toBeVisible()
  // The user changes while the dialog is open: dialog, value and save button must all go back to
  // the start, so that the manager can't save another's count.
  await signInAs('manager')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(fieldOf('Masło')).toHaveValue('')
  await expect.element(button('Zapisz remanent')).toBeDisabled()
})

test('a filled sheet is photographed, read, put right and saved', async () => {
  await openPage('manager')
  // Until a sheet has been printed there is none to read a photo against, and the dialog asks for
  // printing first.
  await button('Odczytaj ze zdjęcia').click()
  await expect.element(page.getByRole('dialog').getByText('Wydrukuj ją')).toBeVisible()
  await inDialog('Anuluj').click()
  await button('Drukuj kartę').click()
  await inDialog('Kategoriami').click()
  // The print window may fill after the press, so its rows are polled for instead of counted at
  // once.
  await expect.poll(() => printedWindow().document.querySelectorAll('tr').length).toBeGreaterThan(9)

  await button('Odczytaj ze zdjęcia').click()
  await expect.element(page.getByRole('dialog').getByText(/Kategoriami · \d+\spoz\./)).toBeVisible()
  await expect.element(inDialog('Odczytaj ze zdjęcia')).toBeDisabled()
  const photos = page.getByRole('dialog').element().querySelector('[data-photo-file-input]')
  if (!photos) throw new Error('no file input')
  await userEvent.upload(photos, new File(['a page'], 'page.jpg', { type: 'image/jpeg' }))
  await inDialog('Odczytaj ze zdjęcia').click()

  const field = page.getByRole('dialog').getByRole('textbox').first()
  await expect.element(field).toBeVisible()
  await field.fill('3,25')
  // An emptied field goes back to its last value on leaving it, and the 3,25 typed with a comma is
  // sent as 3.25.
  await field.fill('')
  await userEvent.tab()
  await expect.element(field).toHaveValue('3,25')
  await inDialog('Zapisz remanent').click()
  await expect.element(page.getByText('Skan karty: 8 pozycji')).toBeVisible()
  expect((await saved()).at(-1)).toMatchObject({
    items: expect.arrayContaining([expect.objectContaining({ countedQty: 3.25 })]),
    sheetId: expect.any(String),
  })
  // The manager made this count, so even that role can't decide on it.
  expect((await apiCall<Stocktake[]>('/stocktake'))[0]).toMatchObject({ canDecide: false })
})

test('nobody walks away from a count without being asked', async () => {
  const { router } = await openPage('supply')
  await search('maslo')
  await fieldOf('Masło').fill('22')
  // The dialog holds up the change of route; cancelling it stays on the page with the 22 in place.
  await router.push('/desk')
  await expect.element(page.getByRole('dialog').getByText('policzone ilości')).toBeVisible()
  await inDialog('Anuluj').click()
  await expect.element(fieldOf('Masło')).toHaveValue('22')
})

test('what is counted after a save without an answer never makes a second count of the same goods', async () => {
  await openPage('supply')
  const before = (await apiCall<Stocktake[]>('/stocktake')).length
  await search('maslo')
  await fieldOf('Masło').fill('22')
  await button('Zapisz remanent').click()
  // This save loses its answer, so the page can't tell whether it was stored. Masło must then not
  // be counted again together with Mleko.
  await simulate('/fault', { path: '/stocktake', method: 'POST', lose: true })
  await inDialog('Zapisz remanent').click()
  await expect.element(page.getByRole('dialog').getByText(/Nie wiemy, czy/)).toBeVisible()
  await simulate('/clear')
  await inDialog('Anuluj').click()
  await search('mleko')
  await fieldOf('Mleko').fill('9')
  await button('Zapisz remanent').click()
  await inDialog('Zapisz remanent').click()
  await expect.element(newest()).toBeVisible()
  const counts = await apiCall<Stocktake[]>('/stocktake')
  // The newest counts come first, so the slice holds what was added since before: with 3 then and
  // 5 now, the first 2. Each has one line, instead of Masło appearing again beside Mleko.
  expect(counts.slice(0, counts.length - before).map((one) => one.checkedCount)).toEqual([1, 1])
  await page.getByRole('tab', { name: 'Nowy remanent' }).click()
  await expect.element(button('Zapisz remanent')).toBeDisabled()
})
