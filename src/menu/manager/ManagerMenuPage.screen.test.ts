/*
 * Drives the managers' menu page in a real browser against a simulated server, as a manager or
 * owner would use it. Each test starts from a reset world, may set a fault for a coming request,
 * then clicks or types and checks both what the page shows and what body was sent. What runs
 * through them is failure: a refused change has to be taken back or stay open for another try, and
 * one stored without an answer has to count as made.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import ManagerMenuPage from './ManagerMenuPage.vue'

beforeEach(() => simulate('/reset'))

const onSale = (dish: string) => page.getByRole('checkbox', { name: dish })
/**
 * Gives the body of the latest such request, or undefined while there is none, so tests that don't
 * wait for the page first have to poll it.
 */
const sent = async (call: string) => (await requestsTo(call)).at(-1)?.body
const price = page.getByRole('textbox', { name: 'Cena' })
const save = page.getByRole('button', { name: 'Zapisz' })

async function openMenu(search: string) {
  // Managers have some of its texts from the server, which these tests don't ask.
  await renderScreen(ManagerMenuPage, { as: 'owner' })
  await page.getByRole('searchbox').fill(search)
}

test('a dish is taken off sale, and is back when the server refuses', async () => {
  await openMenu('tatar')
  const dish = onSale('Tatar wołowy')
  await dish.click()
  await expect.element(page.getByText('Niedostępne')).toBeVisible()
  await expect.poll(() => sent('PATCH /menu/items/tatar-wolowy')).toEqual({ isAvailable: false })
  // The switch is enabled again only once the first change is over, so the fault set next can hit
  // nothing but the second click.
  await expect.element(dish).toBeEnabled()

  await simulate('/fault', { method: 'PATCH', status: 500, error: 'FORBIDDEN', times: 1 })
  await dish.click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // The dish was taken off sale above, so the refused click tried to put it back on. Unchecked is
  // therefore the stored state, and the next click, with the single fault used up, succeeds and
  // clears the alert.
  await expect.element(dish).not.toBeChecked()
  await dish.click()
  await expect.element(dish).toBeChecked()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a price is typed with a comma; what is no price can’t be saved, nor can an empty field', async () => {
  await openMenu('TATAR')
  await page.getByRole('button', { name: 'Cena: Tatar wołowy' }).click()
  await expect.element(price).toHaveValue('46.00')
  for (const text of ['', '-1', 'dużo']) {
    await price.fill(text)
    await expect.element(save).toBeDisabled()
  }
  await simulate('/fault', { method: 'PATCH', status: 500, times: 1 })
  // Three decimals are rounded to whole grosze: 48,505 is sent as 48.51. The first save is refused
  // and leaves the dialog open with its text, so the second needs no typing.
  await price.fill('48,505')
  await save.click()
  await expect.element(page.getByRole('dialog').getByRole('alert')).toBeVisible()
  await save.click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: '48,51 zł' })).toBeVisible()
  expect(await sent('PATCH /menu/items/tatar-wolowy')).toEqual({ price: 48.51 })

  // Stored, though nobody was told.
  await simulate('/fault', { method: 'PATCH', lose: true })
  await page.getByRole('button', { name: '48,51 zł' }).click()
  await price.fill('50')
  // The dialog closes although the answer is lost: the change is followed by a look at the menu,
  // which has the price 50 by then.
  await save.click()
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: '50,00 zł' })).toBeVisible()
})

test('a new price takes the place of the old one as it is typed, and a refused one is typed on', async () => {
  await openMenu('tatar')
  await page.getByRole('button', { name: 'Cena: Tatar wołowy' }).click()
  await expect.element(price).toHaveFocus()
  // The delay holds the refusal back long enough to see the focus leave the field while the price
  // is on its way.
  await simulate('/fault', { method: 'PATCH', status: 500, delay: 60_000, times: 1 })
  await userEvent.keyboard('4{Enter}')
  await expect.poll(() => document.activeElement).toBe(document.body)
  await simulate('/clear')
  await expect.element(price).toHaveFocus()
  // The 4 replaced the whole old price, and the 9 is added after it once the field has the focus
  // back. Had the refusal emptied or selected the text, the price would be 9 and not 49.
  await userEvent.keyboard('9{Enter}')
  await expect.element(page.getByRole('button', { name: '49,00 zł' })).toBeVisible()
})

test('a promotion is switched off', async () => {
  await renderScreen(ManagerMenuPage, { as: 'manager' })
  await onSale('Słodki tydzień').click()
  await expect.poll(() => sent('PATCH /promotions')).toEqual({ isActive: false })
  await expect.element(onSale('Słodki tydzień')).not.toBeChecked()
})

test('a menu that can’t be read isn’t called empty', async () => {
  await simulate('/fault', { path: '/menu/board', status: 500, times: 1 })
  await renderScreen(ManagerMenuPage, { as: 'manager' })
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(page.getByText('nie ma jeszcze pozycji')).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(onSale('Tatar wołowy')).toBeVisible()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})
