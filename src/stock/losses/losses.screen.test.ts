/*
 * Runs the pages for write-offs and for consumables in a browser against a simulated server. The
 * tests work the forms as a person would, then compare what is on the screen or on the printed
 * paper with the requests that the server received. Faults are set up just before the click that
 * should meet them. The simulated world is reset before each test, so none depends on what another
 * has filed.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { watchSessionResets } from '@/core/session/sessionReset'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import SuppliesPage from './SuppliesPage.vue'
import WriteOffsPage from './WriteOffsPage.vue'

beforeAll(watchSessionResets)
beforeEach(() => simulate('/reset'))

/**
 * Exact names keep a short one, such as "Zapisz protokół" or "7 dni", from matching a longer label
 * that contains it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const field = (name: string) => page.getByRole('textbox', { name, exact: true })
/**
 * The bodies of the write-offs posted so far; the tests take the last one with at(-1).
 */
const sent = async () => (await requestsTo('POST /writeoffs')).map(({ body }) => body)

/**
 * The typed text may lack Polish letters and be only a part of the name: "plyn do zm" has to offer
 * "Płyn do zmywarki".
 */
async function pick(label: string, typed: string, name: string) {
  const select = page.getByRole('combobox', { name: label })
  await select.fill(typed)
  await page.getByRole('option', { name }).click()
}

test('a waiter files a dropped dish once, although nobody answers at first', async () => {
  await renderScreen(WriteOffsPage, { as: 'waiter' })
  const save = button('Zapisz protokół')
  await expect.element(save).toBeDisabled()
  await expect.element(page.getByText('Rodzaj')).not.toBeInTheDocument()
  await expect.element(button('Produkt z magazynu')).not.toBeInTheDocument()
  await pick('Wybierz pozycję', 'zurek', 'Żurek na zakwasie')
  // A second comma must not spoil the amount: "1,5,2" ends up as 1.5, both in the history and in
  // the request.
  await field('Ilość').fill('1,5,2')
  // Spaces alone are no explanation, so saving stays disabled until there is real text.
  await field('Co się stało?').fill('  ')
  await expect.element(save).toBeDisabled()
  await field('Co się stało?').fill('Taca')
  // The ticked box is what becomes skipStock: true in the request below.
  await page.getByRole('checkbox').click()
  // The answer gets lost, so the form can't tell whether the loss was filed. It has to stay locked
  // until the same request is repeated.
  await simulate('/fault', { path: '/writeoffs', method: 'POST', lose: true })
  await save.click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  // Corrected now, it would be filed twice.
  expect(field('Co się stało?').element().closest('[inert]')).not.toBeNull()
  await simulate('/clear')
  await save.click()
  await expect.element(field('Co się stało?')).toHaveValue('')
  await expect.element(page.getByText('× 1.5 szt')).toBeVisible()
  // A write-off filed twice would show here as two entries.
  await expect.poll(() => page.getByText('× 1.5 szt').elements()).toHaveLength(1)
  expect((await sent()).at(-1)).toMatchObject({
    type: 'waste',
    targetKind: 'menu_item',
    quantity: 1.5,
    comment: 'Taca',
    skipStock: true,
  })
})

test('a manager reads what the month’s losses cost, and takes them along on paper', async () => {
  await renderScreen(WriteOffsPage, { as: 'manager' })
  const good = page.getByRole('combobox', { name: 'Wybierz pozycję' })
  await good.fill('zurek')
  // Changing the kind of goods empties the choice, as an item of one kind can't stand for another.
  await button('Produkt z magazynu').click()
  await expect.element(good).toHaveValue('')
  await button('Danie / napój').click()
  await field('Co się stało?').fill('Obiad')
  await button('Konsumpcja własna').click()
  await expect.element(page.getByRole('checkbox')).not.toBeInTheDocument()
  await expect.element(page.getByText('Zgłosił(a): Kasia').first()).toBeVisible()
  await button('Drukuj / PDF').click()
  // The report hasn't been opened yet, so the paper holds the history alone.
  expect(printedWindow().document.querySelectorAll('table')).toHaveLength(1)
  await page.getByRole('tab', { name: 'Raport' }).click()
  await expect
    .element(page.getByRole('region', { name: 'Wg osoby' }).getByText('Marek'))
    .toBeVisible()
  // Another period must be asked from the server, hence a second request for the report.
  await button('7 dni').click()
  await expect
    .poll(async () => (await requestsTo('GET /writeoffs/report')).length)
    .toBeGreaterThan(1)
  await page.getByRole('tab', { name: 'Zgłoś' }).click()
  // The unfinished form survives the visit to the other tab.
  await expect.element(field('Co się stało?')).toHaveValue('Obiad')
  await button('Drukuj / PDF').click()
  const { body } = printedWindow().document
  // Three tables of the report, by type, by item and by person, and the history below them.
  expect(body.querySelectorAll('table')).toHaveLength(4)
  // \s also matches a no-break space between the number and the word.
  expect(body.textContent).toMatch(/Okres: 7\sdni/)
})

test('the report can be read again after a failure, and is for whoever takes over', async () => {
  // The fault strikes once, so the retry gets a proper answer.
  await simulate('/fault', { path: '/writeoffs/report', status: 500, error: 'BOOM', times: 1 })
  await renderScreen(WriteOffsPage, { as: 'manager' })
  await page.getByRole('tab', { name: 'Raport' }).click()
  await button('Spróbuj ponownie').click()
  const people = page.getByRole('region', { name: 'Wg osoby' })
  await expect.element(people).toBeVisible()
  // Somebody else signs in while the page stays open; the report has to come back for them without
  // a click.
  await signInAs('owner')
  await expect.element(people).toBeVisible()
})

test('consumables leave the store with or without a note', async () => {
  await renderScreen(SuppliesPage, { as: 'kitchen' })
  await pick('Co bierzesz', 'plyn do zm', 'Płyn do zmywarki')
  await field('Notatka').fill(' ')
  // The first attempt is refused once. The second click sends the same choice again, which shows
  // that the failure hasn't emptied the form.
  await simulate('/fault', {
    path: '/writeoffs',
    method: 'POST',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await button('Pobierz').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await button('Pobierz').click()
  await expect.element(button('Pobierz')).toBeDisabled()
  // Compared as a whole with toEqual: a note of spaces must not appear as a comment.
  expect((await sent()).at(-1)).toEqual({
    type: 'supply',
    targetKind: 'product',
    targetId: expect.any(String),
    quantity: 1,
  })
  await expect.poll(() => page.getByText('Płyn do zmywarki').elements().length).toBeGreaterThan(1)
})
