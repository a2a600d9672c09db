/*
 * Drives the page of stock cards in a browser against a simulated server, and checks results on
 * the screen as well as through the API. The world is reset before each test, so the quantities
 * named here count from that start. Somebody else's change is played by calling the API directly
 * and then dispatching the event that tells the page of it.
 */
import { beforeEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { newProductLink } from '../newProductLink'
import type { StockProduct } from '../records'
import StockCardsPage from './StockCardsPage.vue'

beforeEach(() => simulate('/reset'))

/**
 * A visible search box is the sign that the cards have loaded, so a test in which loading fails
 * has to render the page itself.
 */
async function openPage(as: 'owner' | 'supply' = 'supply', path = '/products') {
  const screen = await renderScreen(StockCardsPage, { as, path })
  await expect.element(screen.getByRole('searchbox')).toBeVisible()
  return screen
}

/**
 * Asks the server, not the screen, and throws when there is no such card, so that a missing card
 * isn't mistaken for a wrong value.
 */
async function cardNamed(name: string) {
  const cards = await apiCall<StockProduct[]>('/products')
  const card = cards.find((one) => one.name === name)
  if (!card) throw new Error(`no card of ${name}`)
  return card
}

/**
 * The event carries no data and stores nothing: a change has to be saved before it is announced.
 */
const stockMoves = () => dispatchEvent(new CustomEvent('morenta:sse:stock.changed', { detail: {} }))
const patches = () => requestsTo('PATCH /products/')

// The first one here, since the other venues are asked for only once in a session.
test('a good leaves for another venue from its card', async () => {
  await simulate('/channels', { inNetwork: true })
  const { getByRole, getByText } = await openPage()
  await getByRole('searchbox').fill('maslo')
  await getByRole('button', { name: 'Masło', exact: true }).click()
  await getByRole('button', { name: 'Przekaż do innego lokalu' }).click()
  await getByRole('dialog').getByRole('textbox').first().fill('6')
  await getByRole('dialog').getByRole('button', { name: 'Przekaż' }).click()
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
  // The older batch held eight.
  await expect.element(getByText('2 kg').first()).toBeVisible()
  // The card held 26 kg, and 26 - 6 leaves 20.
  await expect.element(getByText('20 kg').first()).toBeVisible()
})

test('a good is found by its name and says where it lies, whose it is and what it cost', async () => {
  const { getByRole, getByText } = await openPage()
  // Typed without the Polish letter, and still it has to find "Masło".
  await getByRole('searchbox').fill('maslo')
  await getByRole('button', { name: 'Masło', exact: true }).click()
  await expect.element(getByText('Hurtownia Smakosz').first()).toBeVisible()
  await expect.element(getByText('Chłodnia').first()).toBeVisible()
  await expect.element(getByText('34,00 zł').first()).toBeVisible()

  // What is sold meanwhile shows at once, and takes nothing out of anybody's hands.
  await getByRole('searchbox').click()
  const { id, quantity } = await cardNamed('Masło')
  await apiCall(`/products/${id}`, { method: 'PATCH', body: { quantity: quantity - 1.5 } })
  stockMoves()
  // 26 - 1.5 is 24.5, shown with a decimal comma.
  await expect.element(getByText('24,5').first()).toBeVisible()
  await expect.element(getByRole('searchbox')).toHaveValue('maslo')
  await expect.element(getByRole('searchbox')).toHaveFocus()
})

test('two people change one card: only what both changed is asked about', async () => {
  const { getByRole, getByText } = await openPage()
  await getByRole('searchbox').fill('maslo')
  await getByRole('button', { name: 'Edytuj: Masło' }).click()
  // The first field takes the focus a moment after the dialog opens, and with it what is typed.
  await expect.element(getByRole('textbox', { name: 'Nazwa' })).toHaveFocus()
  await getByRole('textbox', { name: 'Stan minimalny' }).fill('7')
  await getByRole('textbox', { name: 'Notatki' }).fill('Na dolnej półce')

  // The other person saves first, with the version that the open form started from too, so it is
  // the form's own save that meets the conflict. Both change the minimum, to 7 and to 9; the notes
  // are changed only here, the pack size and the quantity only there.
  const { id, editVersion } = await cardNamed('Masło')
  const body = { editVersion, minQuantity: 9, packSize: 10, quantity: 3 }
  await apiCall(`/products/${id}`, { method: 'PATCH', body })
  stockMoves()

  await getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(getByText('Stan minimalny').last()).toBeVisible()
  // Keeps one's own value, which is why the minimum ends at 7 while the other person's pack size
  // and quantity remain.
  await getByRole('button', { name: /moje/i }).click()
  // Once the field is gone the form has closed, and only then is the stored card worth reading.
  await expect.element(getByRole('textbox', { name: 'Notatki' })).not.toBeInTheDocument()
  expect(await cardNamed('Masło')).toMatchObject({
    minQuantity: 7,
    packSize: 10,
    notes: 'Na dolnej półce',
    quantity: 3,
  })
})

test('a new card is made once, though its answer is lost, and leads back', async () => {
  const ingredients = await renderScreen(StockCardsPage, { as: 'supply' }).then(() =>
    apiCall<{ id: string; name: string }[]>('/ingredients'),
  )
  // The link needs the ingredient's id, so it is looked up before the page under test is opened
  // with it.
  const { id: ingredientId } = ingredients.find(({ name }) => name === 'Masło') ?? {}
  const { getByRole, router } = await openPage(
    'supply',
    newProductLink({ ingredientId, name: 'Masło klarowane' }),
  )
  await expect.element(getByRole('textbox', { name: 'Nazwa' })).toHaveValue('Masło klarowane')
  await simulate('/fault', { path: '/products', method: 'POST', lose: true })
  const add = getByRole('dialog').getByRole('button', { name: 'Dodaj produkt' })
  await add.click()
  await expect.element(getByRole('dialog').getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // The form is sent again as it stands. The first request may have been stored although its
  // answer never came, so the repeat must not count as another card.
  await add.click()
  await expect.element(getByRole('dialog')).not.toBeInTheDocument()
  // Nobody typed these: the form has to arrive by itself at the kilogram and at the 1000 that it
  // holds of the ingredient.
  expect(await cardNamed('Masło klarowane')).toMatchObject({ unit: 'kg', ingredientPerUnit: 1000 })
  const cards = await apiCall<StockProduct[]>('/products')
  expect(cards.filter(({ name }) => name === 'Masło klarowane')).toHaveLength(1)
  // The address has to lose what the link had put into it; this is polled because it may change a
  // little after the dialog has closed.
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/products')
})

test('a card with stock is hidden only after a second question, and comes back', async () => {
  const { getByRole, getByText } = await openPage()
  await getByRole('searchbox').fill('maslo')
  await getByRole('button', { name: 'Usuń: Masło' }).click()
  await getByRole('button', { name: 'Usuń', exact: true }).click()
  await expect.element(getByText('Na stanie jest jeszcze 26 kg.')).toBeVisible()
  // The same button as before: the first press only brought up the 26 kg that are left, and this
  // one hides the card.
  await getByRole('button', { name: 'Usuń', exact: true }).click()
  // The search is still on, so the list is empty once the one card it found is gone.
  await expect.element(getByText('Brak produktów')).toBeVisible()

  await getByRole('button', { name: 'Więcej' }).click()
  // Two, because one card was hidden from the start and this test has added another.
  await getByRole('button', { name: '2 ukryte karty' }).click()
  const hidden = getByRole('dialog').getByRole('listitem').filter({ hasText: 'Masło' })
  await hidden.getByRole('button', { name: 'Przywróć' }).click()
  await expect.element(getByRole('button', { name: 'Edytuj: Masło' })).toBeInTheDocument()
})

test('the owner settles a card that disagrees with its batches; supply staff see none', async () => {
  const { getByRole, getByText, unmount } = await openPage('owner')
  await getByRole('button', { name: 'Pokaż' }).click()
  await getByRole('button', { name: 'Wyrównaj' }).click()
  await getByRole('button', { name: 'Wyrównaj kartę do partii' }).click()
  await expect.element(getByText('1 karta do wyrównania')).not.toBeInTheDocument()
  // The notice is gone from the screen; this makes sure that the server finds no difference any
  // more either.
  expect(await apiCall('/products/drift')).toEqual([])
  await unmount()

  // The owner's requests have to be forgotten, or the last check would find them instead of those
  // of the supply staff.
  await simulate('/reset')
  await openPage('supply')
  // Without waiting for the cards to be asked for, the check below could pass just because the
  // page hadn't asked for anything yet.
  await expect.poll(() => requestsTo('GET /products')).not.toHaveLength(0)
  expect(await requestsTo('GET /products/drift')).toEqual([])
})

test('what a pack holds is typed while stock moves, and sent once', async () => {
  const { getByRole, getByText } = await openPage()
  await getByRole('button', { name: /^Do uzupełnienia gramatury/ }).click()
  const field = getByRole('textbox', { name: 'Kminek: g / opak.' })
  await field.fill('12,5')
  const before = (await requestsTo('GET /products/pending')).length
  for (let sale = 0; sale < 3; sale++) stockMoves()
  // Three moves in quick succession may cost one new reading, so the count goes up by one, not by
  // three.
  await expect.poll(async () => (await requestsTo('GET /products/pending')).length).toBe(before + 1)
  await expect.element(field).toHaveValue('12,5')
  await userEvent.keyboard('{Enter}')
  await expect.element(getByText('Do uzupełnienia gramatury')).not.toBeInTheDocument()
  // The whole body is compared: a single request, with the typed "12,5" turned into a number and
  // no other field beside it.
  expect((await patches()).map(({ body }) => body)).toEqual([{ ingredientPerUnit: 12.5 }])
})

test('a store room that could not be read is asked for again, not called empty', async () => {
  await simulate('/fault', { path: '/products', method: 'GET', status: 500 })
  // Rendered without `openPage`, which would wait for the search box while the page has only an
  // alert to show.
  const { getByRole, getByText } = await renderScreen(StockCardsPage, { as: 'supply' })
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(getByText('Brak produktów')).not.toBeInTheDocument()
  await simulate('/clear')
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('searchbox')).toBeVisible()
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})

test('suppliers that can’t be read are asked for again in the card, not left out', async () => {
  await simulate('/fault', { path: '/suppliers', method: 'GET', status: 500, error: 'BOOM' })
  // Only the suppliers fail, so the page itself still opens; the query in the path brings up the
  // card's dialog without a click.
  const { getByRole, getByText } = await openPage('supply', '/products?edit=towar-maslo')
  await expect.element(getByText('Nie udało się wczytać: Dostawca')).toBeVisible()
  await simulate('/clear')
  await getByRole('dialog').getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('dialog').getByText('Hurtownia Smakosz')).toBeVisible()
})
