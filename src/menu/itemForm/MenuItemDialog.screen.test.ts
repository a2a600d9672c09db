/*
 * Drives the menu editor page in a real browser against a simulated backend. A test opens the
 * page, changes a dish through its dialog by the Polish labels that people see, and then reads the
 * menu again through the API client, so that it checks what was stored and not only what is shown.
 * Faults, a second person's changes and live events are set off beside the page, while its dialog
 * is open. The locators at the top look for their element at each use, so one constant serves all
 * tests.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useMenuThumbs } from '@/media/useMenuThumbs'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuEditorPage from '../editor/MenuEditorPage.vue'
import type { MenuCategory } from '../editor/records'

// Tests change the same soup and look for new dishes by name, so what one of them stored would
// upset the next.
beforeEach(() => simulate('/reset'))

const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * With one dialog above another this is the one that was added last.
 */
const dialog = page.getByRole('dialog').last()
/**
 * Exact, as a name otherwise also matches where it is only part of a longer one.
 */
const field = (name: string) => dialog.getByRole('textbox', { name, exact: true })
const save = dialog.getByRole('button', { name: 'Zapisz' })
/**
 * A list and not one dish, so that a test can tell none, one and two of the same name apart.
 */
const dishes = async (name: string) =>
  (await apiCall<MenuCategory[]>('/menu'))
    .flatMap(({ items }) => items)
    .filter((item) => item.name === name)
const soup = async () => (await dishes('Rosół z kury'))[0]

/**
 * Waits for a button of the page before anything is clicked, and hands the screen on for its
 * router.
 */
async function openMenu(path = '/owner/menu') {
  const screen = await renderScreen(MenuEditorPage, { as: 'owner', path })
  await expect.element(button('Dodaj kategorię')).toBeVisible()
  return screen
}

async function openSoup() {
  await openMenu()
  // Typed without Polish letters it still finds "Rosół", and a search opens the card in which the
  // dish stands.
  await page.getByRole('searchbox').fill('rosol')
  await button('Edytuj pozycję: Rosół z kury').click()
  await expect.element(field('Pozycja')).toHaveValue('Rosół z kury')
}

/**
 * Draws a real PNG, its left half black, so that the page has an image it can decode.
 */
async function photoFile() {
  const canvas = new OffscreenCanvas(400, 300)
  canvas.getContext('2d')?.fillRect(0, 0, 200, 300)
  return new File([await canvas.convertToBlob({ type: 'image/png' })], 'danie.png')
}

test('a dish whose answer was lost is there once, with what was corrected meanwhile', async () => {
  await openMenu()
  await button('Dodaj pozycję: ZUPY').click()
  await expect.element(dialog.getByText('Brakuje: Pozycja, Cena')).toBeVisible()
  await field('Pozycja').fill('Krupnik z kaszą')
  await expect.element(field('Skrót (1-2 słowa)')).toHaveValue('Krupnik')
  await field('Cena').fill('19,5')
  // The form gets no answer to its first save, and so can't know whether the dish was made.
  await simulate('/fault', { path: '/menu/items', method: 'POST', lose: true })
  await save.click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The second save carries another name: it has to correct the dish that may be there already
  // instead of adding one.
  await field('Pozycja').fill('Krupnik domowy')
  await save.click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  expect(await dishes('Krupnik z kaszą')).toEqual([])
  // A list matches only at the same length, so a second dish would fail here. The short name has
  // followed the name, as nobody typed one.
  expect(await dishes('Krupnik domowy')).toMatchObject([
    { price: 19.5, shortName: 'Krupnik domowy' },
  ])
})

test('a photo that fails makes no second dish', async () => {
  await openMenu()
  await button('Dodaj pozycję: ZUPY').click()
  await field('Pozycja').fill('Krupnik')
  await field('Cena').fill('19')
  const input = document.querySelector('[role=dialog] [data-photo-file-input]')
  await userEvent.upload(input ?? document.body, await photoFile())
  await expect.element(dialog.getByRole('img', { name: 'Zdjęcie' })).toBeVisible()
  const error = 'IMAGE_FORMAT_UNSUPPORTED'
  // Only PUT fails, and once: the dish itself is made by POST, so the second save finds it there
  // and has just the photo left to send.
  await simulate('/fault', { path: '/menu/items', method: 'PUT', status: 400, error, times: 1 })
  await save.click()
  await expect.element(dialog.getByText('Tego zdjęcia nie da się odczytać.')).toBeVisible()
  await save.click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  const [soup] = await dishes('Krupnik')
  expect(soup).toMatchObject({ hasPhoto: true, price: 19 })

  // Every list on this device shows the photo that there is, and none that is gone.
  const { thumbs } = useMenuThumbs()
  // The thumbnails are shared, so the test sees the ones that the page has stored, by the dish's
  // id.
  const id = soup?.id ?? ''
  expect(thumbs.value[id]).toMatch(/^data:image/)
  await page.getByRole('searchbox').fill('krupnik')
  await button('Edytuj pozycję: Krupnik').click()
  await dialog.getByRole('button', { name: 'Usuń zdjęcie' }).click()
  // Nothing is saved here: the photo goes as soon as its button is clicked.
  await expect.poll(() => thumbs.value[id]).toBe(undefined)
})

test('two people edit the same dish, and are asked only about what both changed', async () => {
  await openSoup()
  const channelOverrides = { delivery: 'off' }
  const theirs = { price: 24, description: 'z lubczykiem', channelOverrides }
  // Sent past the page once the dialog is open, so the form began with the older dish.
  await apiCall('/menu/items/rosol-z-kury', { method: 'PATCH', body: theirs })
  await field('Cena').fill('23')
  await field('Skrót (1-2 słowa)').fill('Rosołek')
  // Another channel than theirs, yet the exceptions are one field, and that field has now been
  // changed by both.
  await dialog.getByRole('checkbox', { name: 'Lada' }).click()
  await save.click()
  const row = (name: string) => page.getByRole('row').filter({ hasText: name })
  await expect.element(row('Cena')).toHaveTextContent('Cena23,00 zł24,00 zł')
  await expect.element(row('Gdzie')).toHaveTextContent('Gdzie sprzedajemyLada: NieDostawa: Nie')
  // A row for the short name or the description, which only one of the two changed, would make it
  // more than three.
  expect(page.getByRole('row').elements()).toHaveLength(3)
  await button('Zostaw moje').click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  // My price wins, their description stays and my short name is kept, so neither loses what the
  // other never touched.
  expect(await soup()).toMatchObject({
    price: 23,
    description: 'z lubczykiem',
    shortName: 'Rosołek',
  })
})

test('a dish whose category is deleted meanwhile needs another one', async () => {
  await openMenu()
  await button('Dodaj pozycję: ZUPY').click()
  await field('Pozycja').fill('Krupnik')
  await field('Cena').fill('19')
  // Nothing is missing yet, so what is reported below comes from the deleted category alone.
  await expect.element(save).toBeEnabled()
  await apiCall('/menu/categories/zupy', { method: 'DELETE' })
  // Stands in for the live message on which the page reads the menu again.
  dispatchEvent(new Event('morenta:sse:menu.changed'))
  await expect.element(dialog.getByText('Brakuje: Kategoria')).toBeVisible()
  // The form still holds the id of the category, which must not show up in place of a name.
  await expect.element(dialog.getByText('zupy', { exact: true })).not.toBeInTheDocument()
})

test('alcohol has the highest rate and is drunk on the spot', async () => {
  await openSoup()
  await dialog.getByRole('checkbox', { name: 'Alkohol' }).click()
  const delivery = dialog.getByRole('checkbox', { name: 'Dostawa' })
  await expect.element(delivery).toBeDisabled()
  await expect.element(delivery).not.toBeChecked()
  await expect.element(dialog.getByText('tylko do wypicia na miejscu')).toBeVisible()
  await dialog.getByRole('checkbox', { name: 'Na miejscu', exact: true }).click()
  await save.click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  // Switched off by hand, unlike delivery, which alcohol rules out by itself.
  const overrides = { dine_in: 'off' }
  expect(await soup()).toMatchObject({ isAlcohol: true, vatCode: 'A', channelOverrides: overrides })
})

test('a long name gives what reads like a recipe to the description', async () => {
  await openSoup()
  await field('Pozycja').fill(
    'Rosół wiejski, gotowany sześć godzin na wolnym ogniu z domowym makaronem',
  )
  // The name has 72 characters, where 48 are allowed. Cut at its first comma it has 13, and the
  // counter goes.
  await expect.element(dialog.getByText('(72/48)')).toBeVisible()
  await expect.element(dialog.getByText('Na paragonie: „Rosół wiejski')).toBeVisible()
  await dialog.getByRole('button', { name: 'Przenieś do opisu' }).click()
  await expect.element(field('Pozycja')).toHaveValue('Rosół wiejski')
  await expect.element(dialog.getByText('(72/48)')).not.toBeInTheDocument()
  // A stored short name is never replaced.
  await expect.element(field('Skrót (1-2 słowa)')).toHaveValue('Rosół')
})

test('what is sold from stock goes off sale before it goes for good', async () => {
  await openMenu()
  await page.getByRole('searchbox').fill('cola')
  await button('Więcej: Cola').click()
  await page.getByText('Usuń', { exact: true }).click()
  await expect.element(dialog.getByText('Na stanie jest jeszcze 168 szt')).toBeVisible()
  // While there is stock, deleting isn't even offered.
  await expect.element(dialog.getByRole('button', { name: 'Potwierdź' })).not.toBeInTheDocument()
  await dialog.getByRole('button', { name: 'Tylko wyłącz ze sprzedaży' }).click()
  await expect.poll(() => dishes('Cola')).toMatchObject([{ isAvailable: false }])

  // Written off in the store room, it can go, though this page has been open all the time.
  const [cola] = await dishes('Cola')
  // Changed past the page, which has to ask for the stock anew when the dish is to be deleted.
  await apiCall(`/products/${cola?.productId}`, { method: 'PATCH', body: { quantity: 0 } })
  await button('Więcej: Cola').click()
  await page.getByText('Usuń', { exact: true }).click()
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.poll(() => dishes('Cola')).toEqual([])
})

test('a link opens one dish, and leads back once it is closed', async () => {
  const { router } = await openMenu('/owner/menu?edit=rosol-z-kury')
  await expect.element(field('Pozycja')).toHaveValue('Rosół z kury')
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  // Without `edit` in the address a reload doesn't open the dish again.
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/owner/menu')
  // Opening and closing alone must not count as a change that is to be saved.
  expect(await requestsTo('PATCH /menu')).toEqual([])
})
