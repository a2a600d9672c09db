/*
 * Drives the shopping page, and once the list of ordered goods, in a real browser against a
 * simulated server. Each test renders a screen, acts through roles and labels as a person would,
 * and then checks what is shown or which requests arrived. Faults set with simulate hold back,
 * refuse or lose answers until "/clear" lifts them, so the states in between can be seen. The last
 * two tests send "/reset" before rendering, as they depend on what the list holds.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import OrderedGoods from './OrderedGoods.vue'
import ShoppingPage from './ShoppingPage.vue'

/**
 * Matches by contained text, so two entries of one name give two rows; the tests that count them
 * rely on this.
 */
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const tab = (name: RegExp) => page.getByRole('tab', { name })
/**
 * Tests compare the whole list of bodies, so a request too many or in another order fails as well.
 */
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

test('a shortage is bought today instead, in no less than it takes', async () => {
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping?tab=radar' })
  await row('Połówka kaczki')
    .getByRole('button', { name: /Pilne zakupy/ })
    .click()
  // The entry has to leave the radar first; otherwise the row found after the change of tab could
  // still be the old one.
  await expect.element(row('Połówka kaczki')).not.toBeInTheDocument()
  await tab(/Pilne zakupy/).click()

  const amount = row('Połówka kaczki').getByRole('textbox')
  await amount.fill('1')
  // This click also takes the focus from the amount, so two changes of one entry start almost
  // together: the amount, then the tick. useShoppingList queues them by id.
  await row('Połówka kaczki').getByRole('checkbox').click()
  await expect.element(row('Połówka kaczki').getByRole('checkbox')).toBeChecked()
  // The typed 1 goes out as 2, the least that may be bought, and the tick follows it.
  await expect
    .poll(() => bodies('PATCH /shopping/items'))
    .toEqual([{ promoted: true }, { buyAmount: 2 }, { status: 'bought' }])
  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByRole('button', { name: 'Wyczyść kupione' }).click()
  await expect.element(page.getByText(/Nic pilnego/)).toBeVisible()
})

test('an amount stays in its box while it is on its way, and a list that failed can be had', async () => {
  // Set before rendering, because the page asks for the list at once. It fails a single time, so
  // the retry gets through.
  await simulate('/fault', {
    path: '/shopping',
    method: 'GET',
    status: 500,
    error: 'BOOM',
    times: 1,
  })
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping' })
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await page.getByPlaceholder('Co kupić?').fill('Lód')
  await page.getByRole('textbox', { name: 'Ilość', exact: true }).fill('4')
  await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
  const amount = row('Lód').getByRole('textbox')
  await expect.element(amount).toHaveValue('4')
  // Holds the answer long enough to see the box disabled; "/clear" below ends the wait, so nobody
  // waits a minute.
  await simulate('/fault', { path: '/shopping/items', method: 'PATCH', delay: 60_000 })
  await amount.fill('6')
  // Leaving the box is what sends the amount.
  await userEvent.tab()
  await expect.element(amount).toBeDisabled()
  await expect.element(amount).toHaveValue('6')
  await simulate('/clear')
  await expect.element(amount).toBeEnabled()
  await expect.element(amount).toHaveValue('6')
  await row('Lód').getByRole('button', { name: 'Usuń: Lód' }).click()
  await expect.element(row('Lód')).not.toBeInTheDocument()
})

test('what somebody adds is on the list once, although no answer came', async () => {
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping' })
  await page.getByPlaceholder('Co kupić?').fill(' Kwiaty ')
  // The entry is made but its answer is lost. The page has to find it in the list it reads next,
  // and neither show an error nor add it again.
  await simulate('/fault', { path: '/shopping/items', method: 'POST', lose: true })
  await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
  await expect.element(row('Kwiaty')).toBeVisible()
  await expect.element(page.getByPlaceholder('Co kupić?')).toHaveValue('')
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
  expect(row('Kwiaty').elements()).toHaveLength(1)
  // Wanted once more, it is another one.
  await page.getByPlaceholder('Co kupić?').fill('Kwiaty')
  await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
  await expect.poll(() => row('Kwiaty').elements()).toHaveLength(2)

  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByRole('button', { name: 'Zrób listę do druku' }).click()
  expect(printedWindow().document.body.innerText).toContain('Kwiaty')
})

test('what is ordered after midnight bears the new day', async () => {
  // 23:30 UTC on 1 March is 00:30 on 2 March in Polish winter time, so a day cut from the stored
  // text would be wrong.
  const order = { id: 'kegs', name: 'IPA keg', purchaseOrderId: '', supplierName: '' }
  const goods = [{ ...order, lateDays: 0, orderedAt: '2027-03-01T23:30:00.000Z' }]
  await renderScreen(OrderedGoods, { as: 'supply', props: { goods } })
  await expect.element(page.getByText(/zamówione 2\.03/)).toBeVisible()
})

test('ticking off moves nothing under the finger', async () => {
  // Positions are compared in pixels, so the size of the window is fixed.
  await page.viewport(768, 1024)
  await simulate('/reset')
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping' })
  const boxes = page.getByRole('checkbox')
  for (const name of ['Lód', 'Kwiaty']) {
    await page.getByPlaceholder('Co kupić?').fill(name)
    await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
    await expect.element(row(name)).toBeVisible()
  }
  const places = () => boxes.elements().map((box) => box.getBoundingClientRect().top)
  const before = places()
  await boxes.first().click()
  await expect.element(boxes.first()).toBeChecked()
  // The button comes with the first tick and could push the list down, so places are measured
  // again only once it is there.
  await expect.element(page.getByRole('button', { name: 'Wyczyść kupione' })).toBeVisible()
  expect(places()).toEqual(before)
})

test('a tick shows before the shop’s network lets it through, and comes off again when refused', async () => {
  await simulate('/reset')
  await renderScreen(ShoppingPage, { as: 'supply', path: '/shopping' })
  await page.getByPlaceholder('Co kupić?').fill('Lód')
  await page.getByRole('button', { name: 'Dodaj pozycję' }).click()
  const box = row('Lód').getByRole('checkbox')
  const arrived = async (count: number) => {
    await expect.poll(() => bodies('PATCH /shopping/items')).toHaveLength(count)
  }
  const answer = { path: '/shopping/items', method: 'PATCH' }
  await simulate('/fault', { ...answer, delay: 20_000, status: 409, error: 'BOOM' })
  await box.click()
  await expect.element(box).toBeChecked()
  // The request must have met the fault before "/clear" lifts it; otherwise it would simply
  // succeed.
  await arrived(1)
  await simulate('/clear')
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(box).not.toBeChecked()

  // What was refused before is over once it is done; done without an answer is done all the same.
  await simulate('/fault', { ...answer, lose: true })
  await box.click()
  const remove = row('Lód').getByRole('button', { name: 'Usuń: Lód' })
  // Disabled and then enabled again marks the start and the end of the change; checking the tick
  // earlier would prove only that it shows in advance.
  await expect.element(remove).toBeDisabled()
  await expect.element(remove).toBeEnabled()
  await expect.element(box).toBeChecked()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
