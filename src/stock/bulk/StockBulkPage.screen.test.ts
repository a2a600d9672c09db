/*
 * Runs the bulk form for stock cards in a browser, against a simulated server that is reset before
 * each test. A test opens a tab, fills single rows or a whole category, saves, and checks the
 * boxes and what was sent or stored. Faults set through `simulate` make answers refused, lost or
 * slow, while direct `apiCall`s play a colleague or read what the server holds. A disabled Zapisz
 * is the sign that a save is through, so tests wait for it before they look at the results.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { StockProduct } from '../records'
import type { StockBulkPatch } from './records'
import StockBulkPage from './StockBulkPage.vue'

beforeEach(() => simulate('/reset'))

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * Without `exact`, a name would also match longer ones that contain it.
 */
const group = (name: string) => page.getByRole('region', { name, exact: true })
const box = (name: string) => page.getByRole('textbox', { name, exact: true })

async function openTab(tab: string) {
  const path = `/owner/stock-bulk?tab=${tab}`
  const screen = await renderScreen(StockBulkPage, { as: 'owner', path })
  // Waits until the cards are there, so that no test looks for a row too early.
  await expect.element(group('Mięso')).toBeInTheDocument()
  return screen
}

/**
 * Takes the first patch in the list, not the latest, and gives undefined when none was sent.
 */
async function sentPatch() {
  const [patch] = await requestsTo('PATCH /products/bulk')
  return patch?.body as StockBulkPatch
}

test('a category fills what is empty, as often as it changes its mind, and leaves people’s words', async () => {
  await openTab('min')
  const own = box('Minimum: Dziczyzna')
  await own.fill('7')
  const all = box('Cała grupa: Mięso, Minimum')
  await all.fill('12')
  await expect.element(own).toHaveValue('7')
  await expect.element(box('Minimum: Antrykot sezonowany')).toHaveValue('3')
  // If a gap took the 1 of 12 and then counted as filled, it would stay at 1.
  await expect.element(box('Minimum: Mięso mielone')).not.toHaveValue('1')

  await simulate('/fault', { path: '/products/bulk', method: 'PATCH', status: 409, error: 'BOOM' })
  await button('Zapisz').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  await button('Zapisz').click()
  await expect.element(button('Zapisz')).toBeDisabled()
  const { groups, items } = await sentPatch()
  expect(groups).toEqual([{ categorySlug: 'meat', minQuantity: 12, onlyEmpty: true }])
  // The set drops repeats: the items carry the typed 7 and the 12 of the group, but not the 3 that
  // was stored before.
  expect(new Set(items.map((item) => item.minQuantity))).toEqual(new Set([7, 12]))
})

test('Enter goes on to the next row, and from the last of a category to the next one', async () => {
  await openTab('min')
  await box('Minimum: Zrazowa wołowa').click()
  await userEvent.keyboard('11{Enter}12{Enter}13{Enter}')
  await expect.element(box('Minimum: Zrazowa wołowa')).toHaveValue('11')
  await expect.element(box('Minimum: Żeberka wieprzowe')).toHaveValue('12')
  await expect.element(box('Minimum: Kurczak')).toHaveValue('13')
  // Enter passes over the group's own box on the way into the next category; a 13 typed here would
  // be meant for the whole group.
  await expect.element(box('Cała grupa: Drób, Minimum')).toHaveValue('')
})

test('a gap that a colleague fills meanwhile isn’t filled over, and a lost answer is no colleague', async () => {
  await openTab('min')
  const all = box('Cała grupa: Mięso, Minimum')
  await all.fill('12')
  // The answer gets lost, so the page can't tell whether its 12 was stored.
  await simulate('/fault', { path: '/products/bulk', method: 'PATCH', lose: true })
  await button('Zapisz').click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  const cards = await apiCall<StockProduct[]>('/products')
  const game = cards.find(({ name }) => name === 'Dziczyzna')
  // Goes straight to the server, past the page, as a colleague's change would.
  await apiCall(`/products/${game?.id}`, { method: 'PATCH', body: { minQuantity: 3 } })

  await all.fill('8')
  await button('Zapisz').click()
  await expect.element(button('Zapisz')).toBeDisabled()
  await expect.element(box('Minimum: Dziczyzna')).toHaveValue('3')
  // This row was filled by the group, so it takes the new 8, even if the lost save had already put
  // 12 there.
  await expect.element(box('Minimum: Zrazowa wołowa')).toHaveValue('8')
})

test('whoever gives a category its supplier is told of the goods that have their own', async () => {
  const { router } = await openTab('supplier')
  const select = group('Mięso').getByRole('combobox', { name: 'Cała grupa' })
  await select.click({ force: true })
  await page.getByRole('option', { name: 'Hurtownia Smakosz' }).click()
  await expect.element(page.getByText(/wyjątki: 9\)/)).toBeVisible()
  await button('Zastąp').click()
  await expect.element(page.getByText('Niezapisane odpowiedzi: 10')).toBeVisible()

  // Not awaited, because the move hangs on the question that is answered below.
  void router.push('/products')
  await expect.element(page.getByText('Masz niezapisane odpowiedzi')).toBeVisible()
  await button('Anuluj').click()
  await button('Zapisz').click()
  await expect.element(button('Zapisz')).toBeDisabled()
  const cards = await apiCall<StockProduct[]>('/products')
  const meat = cards.filter(({ categorySlug }) => categorySlug === 'meat')
  // After Zastąp no card of the category holds a supplier of its own any more.
  expect(meat.map(({ supplierId }) => supplierId)).toEqual(meat.map(() => null))
})

test('the assistant fills only what people leave open, and nothing is stored before they save', async () => {
  await openTab('pack')
  // The delay leaves time to type an answer while the proposals are awaited; clearing it below
  // lets them arrive.
  await simulate('/fault', { path: '/products/bulk/ai/pack', delay: 60_000 })
  await button('Zaproponuj opakowania (AI)').click()
  const own = box('Ile w opakowaniu: Dziczyzna')
  await own.fill('3')
  await simulate('/clear')
  await expect.element(page.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
  await expect.element(own).toHaveValue('3')
  await expect.element(box('Ile w opakowaniu: Mięso mielone')).toHaveValue('5')
  expect(await requestsTo('PATCH /products/bulk')).toEqual([])
  await button('Zapisz').click()
  await expect.element(page.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).not.toBeInTheDocument()
})

test('of two people who answer for the same card, the last one is asked whose word counts', async () => {
  await openTab('min')
  // Only the minimum gets contested. The target is there to show that settling one answer doesn't
  // lose the other one on the same card.
  const [minimum, target] = [box('Minimum: Dziczyzna'), box('Uzupełnij do: Dziczyzna')]
  await minimum.fill('7')
  await target.fill('20')
  const game = async () =>
    (await apiCall<StockProduct[]>('/products')).find(({ name }) => name === 'Dziczyzna')
  const { id } = (await game()) ?? {}
  await apiCall(`/products/${id}`, { method: 'PATCH', body: { minQuantity: 3 } })

  await button('Zapisz').click()
  const question = page.getByRole('dialog')
  await expect.element(question.getByText('Dziczyzna: Minimum')).toBeVisible()
  // The clash is noticed before anything is sent, so even the uncontested target waits for the
  // answer.
  expect(await requestsTo('PATCH /products/bulk')).toEqual([])
  await question.getByRole('button', { name: 'Anuluj' }).click()
  // Cancelling settles nothing: the 7 stays, and the next save asks again.
  await expect.element(minimum).toHaveValue('7')
  await button('Zapisz').click()
  await question.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(minimum).toHaveValue('3')
  // The save goes on by itself after the choice, without another click: 3 is kept and the 20 is
  // stored.
  await expect.element(button('Zapisz')).toBeDisabled()
  expect(await game()).toMatchObject({ minQuantity: 3, parQuantity: 20 })
  // Settled, it is asked about no more.
  await minimum.fill('8')
  // The page now has to compare with the 3 it took over; with the older value it would stop at the
  // question again.
  await button('Zapisz').click()
  await expect.element(button('Zapisz')).toBeDisabled()
  expect(await game()).toMatchObject({ minQuantity: 8 })
})
