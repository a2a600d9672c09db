/*
 * Drives the bulk page for ingredients against a simulated server, from a tap to what is stored in
 * the end. The tests open the page through `openPage`, mark or decide something, and compare the
 * screen with what `stored` or a plain API call reads back. The same API calls play the colleague
 * who changes things meanwhile, while `simulate` delays or loses answers until it is cleared.
 */
import { expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import type { StockProduct } from '@/stock/records'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import IngredientBulkPage from './IngredientBulkPage.vue'
import type { IngredientBulkBoard } from './records'

async function openPage(path = '/owner/ingredient-bulk') {
  const screen = await renderScreen(IngredientBulkPage, { as: 'owner', path })
  const box = (name: string) => screen.getByRole('checkbox', { name, exact: true })
  const press = (name: string) => screen.getByRole('button', { name, exact: true }).click()
  const find = (text: string) => screen.getByRole('searchbox').fill(text)
  return { ...screen, box, press, find }
}

/**
 * Asks the server and not the page, so it sees only what was really saved; undefined means that
 * the ingredient is no longer on the board.
 */
async function stored(name: string) {
  const { groups } = await apiCall<IngredientBulkBoard>('/ingredients/bulk')
  return groups.flatMap(({ items }) => items).find((row) => row.name === name)
}

test('one save carries what was marked, and takes back nothing that a colleague has marked', async () => {
  const page = await openPage()
  await page.find('jalapeno')
  await page.box('Jalapeño: gorczyca').click()
  await page.find('MASLO')
  await page.box('Masło: mleko').click()
  await page.find('feta')
  await page.box('Feta: Bez alergenów').click()
  await expect.element(page.getByText('Niezapisane zmiany: 3')).toBeVisible()
  // A colleague adds soja after Masło was marked here, so the mark knows nothing of it. The save
  // has to join mleko and soja instead of overwriting one with the other.
  await apiCall('/ingredients/maslo', { method: 'PATCH', body: { allergens: ['soja'] } })

  await page.press('Zapisz')
  await expect.element(page.getByText('Wszystko zapisane')).toBeVisible()
  expect((await stored('Masło'))?.allergens).toEqual(['mleko', 'soja'])
  expect(await stored('Feta')).toMatchObject({ allergens: [], allergensChecked: true })
  expect(await requestsTo('POST /ingredients/bulk/allergens')).toHaveLength(1)
  // What is looked at leaves the list of what isn't.
  await expect.element(page.getByText(/Wśród niesprawdzonych nic takiego nie ma/)).toBeVisible()
})

test('an allergen marked by mistake goes again, although nobody answered when it was saved', async () => {
  const page = await openPage()
  await page.find('salami')
  await page.box('Salami: gluten').click()
  // The list goes out but its answer is lost, so the page can't tell whether gluten was stored.
  // When the second tap takes it away, a stored gluten has to count as the page's own word and not
  // a colleague's, or it would be joined in again.
  await simulate('/fault', { path: '/ingredients/bulk/allergens', lose: true })
  await page.press('Zapisz')
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await page.box('Salami: gluten').click()
  await page.press('Zapisz')
  await expect.element(page.getByText('Wszystko zapisane')).toBeVisible()
  expect(await stored('Salami')).toMatchObject({ allergens: [], allergensChecked: true })
})

test('an ingredient without allergens stays one when the tick is taken away', async () => {
  const page = await openPage()
  await page.getByRole('checkbox', { name: 'Tylko niesprawdzone' }).click()
  await page.find('marchewka')
  const none = page.box('Marchewka: Bez alergenów')
  // The answer is already settled here: clicking must neither clear the box nor leave anything
  // unsaved.
  await none.click()
  await expect.element(none).toBeChecked()
  await expect.element(page.getByText('Wszystko zapisane')).toBeVisible()
})

test('the assistant leaves alone what somebody marks while it thinks', async () => {
  const page = await openPage()
  await page.find('mleko')
  // Holds the answer back long enough for a mark to be made while the assistant is being asked;
  // `/clear` lets go of it.
  await simulate('/fault', { path: '/ingredients/bulk/ai/allergens', delay: 60_000 })
  await page.press('Zaproponuj alergeny (AI)')
  await page.box('Mleko: soja').click()
  await expect.element(page.getByText(/^Pytam… 1 z 1/)).toBeVisible()
  await simulate('/clear')
  // Only once the progress is gone has the answer been dealt with; looked at earlier, the
  // unchecked mleko box would prove nothing.
  await expect.element(page.getByText(/^Pytam/)).not.toBeInTheDocument()
  await expect.element(page.box('Mleko: soja')).toBeChecked()
  await expect.element(page.box('Mleko: mleko')).not.toBeChecked()

  await page.find('kefir')
  await page.press('Zaproponuj alergeny (AI)')
  await expect.element(page.box('Kefir: mleko')).toBeChecked()
  await expect.element(page.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
})

test('what can’t be done says why and waits for another answer', async () => {
  const page = await openPage('/owner/ingredient-bulk?tab=stock')
  await page.getByRole('button', { name: 'Podłącz towar' }).nth(2).click()
  await expect.element(page.getByText('Niezapisane zmiany: 1')).toBeVisible()
  // The first link option is the one proposed with the action. Giving that card to mleko before
  // the save makes the pending answer impossible, and the refused decision has to stay pending.
  const [free] =
    (await apiCall<IngredientBulkBoard>('/ingredients/bulk')).stock[2]?.linkOptions ?? []
  await apiCall('/ingredients/bulk/link/mleko', { method: 'POST', body: { productId: free?.id } })
  await page.press('Zapisz')
  const reason = 'Pominięte: Woda niegazowana — Ten towar zasila już inny składnik.'
  await expect.element(page.getByText(reason)).toBeInViewport()
  await expect.element(page.getByText('Niezapisane zmiany: 1')).toBeVisible()
})

test('ingredients without stock are settled once, also when the answer gets lost', async () => {
  const page = await openPage('/owner/ingredient-bulk?tab=stock')
  await page.getByRole('button', { name: 'Scal z innym' }).nth(1).click()
  await page.press('Nowy towar wszystkim bez odpowiedzi')
  await expect.element(page.getByText('Niezapisane zmiany: 3')).toBeVisible()
  // The answer gets lost here, so all three decisions stay and are sent again; the retry must not
  // make a second card for Liść laurowy.
  await simulate('/fault', { path: '/ingredients/bulk/stock', lose: true })
  await page.press('Zapisz')
  await page.press('Scal i zapisz')
  await expect.element(page.getByRole('alert')).toBeInViewport()
  await expect.element(page.getByText('Niezapisane zmiany: 3')).toBeVisible()

  await simulate('/clear')
  await page.press('Zapisz')
  await page.press('Scal i zapisz')
  await expect.element(page.getByText('Każdy składnik z receptur ma towar')).toBeVisible()
  const cards = await apiCall<StockProduct[]>('/products')
  expect(cards.filter(({ name }) => name === 'Liść laurowy')).toHaveLength(1)
  expect(await stored('Drożdże świeże')).toBeUndefined()
})

test('leaving with unsaved answers is asked about once for each place', async () => {
  const { router, ...page } = await openPage()
  await page.find('oscypek')
  await page.box('Oscypek: mleko').click()
  // Not awaited, as the navigation waits for the question that the next line answers. The second
  // push goes to the same place and has to get through without one.
  void router.push('/recipes')
  await page.press('Anuluj')
  expect(router.currentRoute.value.path).toBe('/owner/ingredient-bulk')
  await router.push('/recipes')
  expect(router.currentRoute.value.path).toBe('/recipes')
})
