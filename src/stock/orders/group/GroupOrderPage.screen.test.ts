/*
 * Drives the order page in a browser against a simulated server. A reset server state is prepared
 * before each render, and a test then slows, loses or refuses one answer and checks what screen,
 * requests and printed window show. A fault has to be set before the click that should meet it.
 * The outcomes are awaited by polling, because saving and sending go on after the click has
 * returned.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { printedWindow } from '../../../../tests/screens/printedWindow'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import GroupOrderPage from './GroupOrderPage.vue'

/**
 * The first name is the beginning of the other two, so the locators below need `exact`; without
 * it, "Demo" would match three fields.
 */
const [here, river, park] = ['Demo', 'Demo nad Wisłą', 'Demo w parku']
const box = (venue: string) => page.getByRole('textbox', { name: `Ananas, ${venue}`, exact: true })
const takesPart = (venue: string) =>
  page.getByRole('checkbox', { name: `W zamówieniu — ${venue}`, exact: true })
const dialog = page.getByRole('dialog')
const send = page.getByRole('button', { name: 'Wyślij zamówienie' })

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/channels', { inNetwork: true })
  await renderScreen(GroupOrderPage, { as: 'owner' })
})

test('what is typed for one venue survives the saving of another, and goes to the supplier', async () => {
  // The delay holds the first answer back while the second field is being filled, so that it
  // arrives with the 9 typed but not yet sent.
  await simulate('/fault', { path: '/group-orders/items', delay: 300, times: 1 })
  await box(here).fill('8')
  await box(river).fill('9')
  await expect.poll(() => requestsTo('PATCH /group-orders/items')).toHaveLength(1)
  // The row adds typed amounts to stored ones: 8 + 9 + 4 for the park gives 21, although the 9 is
  // not saved yet.
  await expect.element(page.getByRole('row', { name: /^Ananas/ })).toHaveTextContent(/21 kg/)
  await expect.element(box(river)).toHaveValue('9')

  await takesPart(park).click()
  await expect.element(box(park)).toBeDisabled()
  await page.getByRole('button', { name: 'Wszystko do jednego lokalu' }).click()
  await send.click()
  await expect.element(dialog).toHaveTextContent(/Lokale: Demo, Demo nad Wisłą\. Razem: 194,31/)
  await dialog.getByRole('button', { name: 'Wyślij zamówienie' }).click()
  await expect.element(page.getByText('wszystko do: Demo · Demo, Demo nad Wisłą')).toBeVisible()
  // Without the park's 4 kg there remain 8 + 9 = 17 kg, and 17 × 11,43 = 194,31. `\s` also accepts
  // a no-break space before the currency.
  expect(printedWindow().document.body.innerText).toMatch(/17 kg\s+11,43\szł\s+194,31\szł/)
  // The venue that was left out still has its draft.
  await expect.element(takesPart(park)).toBeVisible()
})

test('an order whose answer was lost is in the history once, and can’t be sent again', async () => {
  await simulate('/fault', { path: '/group-orders', method: 'POST', lose: true })
  await send.click()
  await dialog.getByRole('button', { name: 'Wyślij zamówienie' }).click()
  await expect.element(page.getByText('Przyjęte: 0 z 3')).toBeVisible()
  await expect.element(send).not.toBeInTheDocument()
  // The document needs the order's id, which the lost answer would have brought; here it has to
  // come from the reloaded history.
  await expect.poll(() => printedWindow().document.body.innerText).toContain('Ananas')
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')

  // The next one for the same venues is another order.
  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByRole('button', { name: 'Przelicz z list zakupów' }).click()
  await dialog.getByRole('button', { name: 'Przelicz z list zakupów' }).click()
  await page.getByRole('button', { name: /^Zielony Targ/ }).click()
  await send.click()
  await dialog.getByRole('button', { name: 'Wyślij zamówienie' }).click()
  // Same supplier and same venues as before, so this fails if the second order is taken for a
  // repetition of the first.
  await expect.poll(() => page.getByText('Przyjęte: 0 z 3').elements()).toHaveLength(2)
})

test('a refused recount is explained in its question', async () => {
  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByRole('button', { name: 'Przelicz z list zakupów' }).click()
  // Set once the question is open and for one request, so the first click is refused and the
  // second, in the same dialog, goes through.
  await simulate('/fault', { path: '/group-orders', status: 409, error: 'BOOM', times: 1 })
  const recount = dialog.getByRole('button', { name: 'Przelicz z list zakupów' })
  await recount.click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await recount.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect
    .element(page.getByRole('button', { name: /Mięsny Dworek · 3\slokale/ }))
    .toBeVisible()
})
