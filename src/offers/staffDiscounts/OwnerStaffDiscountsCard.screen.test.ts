/*
 * Runs the owner's card of staff discounts in a browser against a simulated server, from the form
 * down to what is stored. The tests work through locators shared by the whole file, and `stored`
 * asks the server directly, so that screen and storage can be compared. Faults are set before the
 * click that is to meet them: a delay, a lost answer or a refusal. The server is reset before each
 * test, because some of them save discounts under the same name.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import SharedStaffDiscountDialog from '@/payment/SharedStaffDiscountDialog.vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import OwnerStaffDiscountsCard from './OwnerStaffDiscountsCard.vue'
import type { StaffDiscount } from './records'

beforeEach(() => simulate('/reset'))

const categories = [
  { id: 'zupy', name: 'Zupy' },
  { id: 'desery', name: 'Desery' },
]
const showCard = () => renderScreen(OwnerStaffDiscountsCard, { as: 'owner', props: { categories } })

/**
 * Locators look for their element when they are used, so these constants serve every test and
 * whichever dialog is open at the time.
 */
const dialog = page.getByRole('dialog')
const field = (name: string) => dialog.getByRole('textbox', { name, exact: true })
const save = dialog.getByRole('button', { name: 'Zapisz' })
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
const edit = (name: string) =>
  row(name)
    .getByRole('button', { name: /^Edytuj/ })
    .click()

/**
 * Gives a list and not one discount, so that a test can also see that a name was stored twice.
 */
async function stored(name: string) {
  const all = await apiCall<StaffDiscount[]>('/promotions/staff')
  return all.filter((one) => one.name === name)
}

test('what the owner allows is what the waiter is offered a moment later', async () => {
  const card = await showCard()
  await page.getByRole('button', { name: 'Dodaj upust' }).click()
  // The blanks around the name are there on purpose: the request further down must carry it
  // trimmed.
  await field('Nazwa upustu').fill(' Dzień Chłopaka ')
  await dialog.getByRole('radio', { name: 'Kwota' }).click()
  await field('Ile złotych taniej').fill('150')
  // 150 zł is no 150 %.
  await dialog.getByRole('radio', { name: 'Procent' }).click()
  // The amount of 150 is cut to 100 when the same number becomes a percentage.
  await expect.element(field('Ile procent')).toHaveValue('100')
  await field('Ile procent').fill('')
  await expect.element(save).toBeDisabled()
  await field('Ile procent').fill('25')
  await dialog.getByRole('radio', { name: 'Na pozycję z wybranych kategorii' }).click()
  // The scope for chosen categories can't be saved before at least one category is picked.
  await expect.element(save).toBeDisabled()
  await dialog.getByRole('combobox', { name: 'Kategorie karty' }).click({ force: true })
  await page.getByRole('option', { name: 'Zupy' }).click()
  // A new discount starts with manager, waiter and bar allowed, so this click takes the bar away
  // and leaves the two roles expected below.
  await dialog.getByRole('checkbox', { name: 'Barman' }).click()
  await save.click()
  await expect.element(row('Dzień Chłopaka')).toHaveTextContent(/−25%.*Zupy.*Menadżer, Kelner ·/)
  // The whole body is compared, so a field that is added to or dropped from what the form sends
  // makes this fail.
  expect((await requestsTo('POST /promotions/staff')).at(-1)?.body).toEqual({
    name: 'Dzień Chłopaka',
    benefit: 'percent',
    value: 25,
    scope: 'category',
    categoryIds: ['zupy'],
    roles: ['manager', 'waiter'],
    dateFrom: null,
    dateTo: null,
    isActive: true,
    description: null,
    showToGuests: false,
    notifyFavorites: false,
  })
  // The card goes before the waiter's dialog is rendered, so that the page-wide locators can't
  // meet both screens.
  await card.unmount()

  const line = { name: 'Żurek', qty: 1, unitPrice: 28, menuItemId: 'zurek-na-zakwasie' }
  const props = { mode: 'line', line, modelValue: true }
  await renderScreen(SharedStaffDiscountDialog, { as: 'waiter', props })
  await dialog.getByRole('radio', { name: 'Dzień Chłopaka' }).click()
  // 25% of 28.00 is 7.00.
  await expect.element(dialog.getByText('Taniej o 7,00')).toBeVisible()
})

test('two owners change one discount, and neither puts the other’s change back', async () => {
  await showCard()
  await edit('Stały gość')
  await field('Opis dla gości').fill('Dla sąsiadów')
  // Read while the dialog is already open: the form still holds the old value when the other
  // owner's 15 is stored behind its back.
  const [known] = await stored('Stały gość')
  await apiCall(`/promotions/staff/${known?.id}`, { method: 'PUT', body: { ...known, value: 15 } })
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  // Both changes must survive: the 15 from the other owner and the description typed here.
  await expect.element(row('Stały gość')).toHaveTextContent(/−15%.*Dla sąsiadów/)

  // Now the value changes while the row still shows 15. The switch sends the discount whole, so it
  // has to start from the newest one, or the 20 would be lost.
  await apiCall(`/promotions/staff/${known?.id}`, { method: 'PUT', body: { ...known, value: 20 } })
  await row('Stały gość').getByRole('checkbox').click()
  await expect.element(row('Stały gość').getByRole('checkbox')).not.toBeChecked()
  expect(await stored('Stały gość')).toMatchObject([{ value: 20, isActive: false }])
})

test('a slow answer doesn’t close the discount that was begun since', async () => {
  await showCard()
  const begin = async (name: string) => {
    await page.getByRole('button', { name: 'Dodaj upust' }).click()
    await field('Nazwa upustu').fill(name)
    await field('Ile procent').fill('10')
  }
  // `times: 1` holds back the first POST only.
  await simulate('/fault', { path: '/promotions/staff', method: 'POST', delay: 15_000, times: 1 })
  await begin('Dzień Chłopaka')
  await save.click()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await begin('Stały gość')
  await simulate('/clear')
  // The first discount's row proves that its save has come through. Only then does it mean
  // something that the second form is still open with its own name.
  await expect.element(row('Dzień Chłopaka')).toBeInTheDocument()
  await expect.element(field('Nazwa upustu')).toHaveValue('Stały gość')
})

test('a new discount whose answer was lost is sent again as it was, and stands there once', async () => {
  await showCard()
  await page.getByRole('button', { name: 'Dodaj upust' }).click()
  await field('Nazwa upustu').fill('Sąsiad')
  // No `times` here: answers go on being lost until the fault is cleared below.
  await simulate('/fault', { path: '/promotions/staff', method: 'POST', lose: true })
  await save.click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  // The fields are locked after the lost answer, so the second try can't carry other values than
  // the first.
  expect(field('Nazwa upustu').element().closest('[inert]')).not.toBeNull()
  // Whoever leaves it at that must see that it is there.
  await expect.element(row('Sąsiad')).toBeInTheDocument()
  await simulate('/clear')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  // Both sends reached for the same discount, and one record is all that may come of them.
  expect(await stored('Sąsiad')).toHaveLength(1)
})

test('a refused change says why where it was made, and nothing looks changed', async () => {
  await showCard()
  // The path ends in a slash because the requests meant here have an id behind it. Each refusal is
  // used up by one request.
  const refuse = (method: string) =>
    simulate('/fault', { path: '/promotions/staff/', method, status: 409, error: 'BOOM', times: 1 })
  await refuse('PUT')
  await row('Od szefa kuchni').getByRole('checkbox').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // The switch must stand as before, since the server has kept the discount active.
  await expect.element(row('Od szefa kuchni').getByRole('checkbox')).toBeChecked()

  await edit('Od szefa kuchni')
  // The start is one day later than the end, which must be refused with a message inside the
  // dialog.
  await dialog.getByLabelText('Od dnia').fill('2027-03-02')
  await dialog.getByLabelText('Do dnia').fill('2027-03-01')
  await save.click()
  await expect.element(dialog.getByText('Data końca wypada przed datą początku.')).toBeVisible()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()

  await row('Od szefa kuchni').getByRole('button', { name: /^Usuń/ }).click()
  // The row's button only asks; this one, in the dialog, confirms the removal.
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(row('Od szefa kuchni')).not.toBeInTheDocument()
})
