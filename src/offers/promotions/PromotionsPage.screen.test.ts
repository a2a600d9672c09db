/*
 * Drives the promotions page as an owner would, against a simulated server. `simulate` resets that
 * server or makes a call fail, `requestsTo` tells what reached it, and the locators below find
 * rows and fields by the names people read. The tests follow promotions through creating,
 * correcting, a clash between two owners, switching, a failed load and deletion, and look at the
 * screen as well as, in places, at the requests.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import PromotionsPage from './PromotionsPage.vue'
import type { Promotion } from './records'

// Tests here rename, switch off and delete promotions, so each one has to start from the same
// records.
beforeEach(() => simulate('/reset'))

const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
/**
 * A locator searches anew whenever it is used, so this one and those built on it serve every
 * dialog a test opens, though none is open yet.
 */
const dialog = page.getByRole('dialog')
/**
 * An exact name, as a looser one would also match fields whose label merely contains it.
 */
const field = (name: string) => dialog.getByRole('textbox', { name, exact: true })
const save = dialog.getByRole('button', { name: 'Zapisz' })
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

/** From a list that closes by itself. */
async function choose(list: string, option: string) {
  await dialog.getByRole('combobox', { name: list, exact: true }).click({ force: true })
  await page.getByRole('option', { name: option }).click()
}

/** From a long list, by the first letters. */
async function pickDishes(...dishes: string[]) {
  const box = dialog.getByRole('combobox', { name: 'Wybrane dania', exact: true })
  for (const dish of dishes) {
    await box.fill(dish)
    await page.getByRole('option', { name: dish }).click()
  }
  // Several dishes can be picked, so the list stays open after each; it is closed here before the
  // next control is used.
  await userEvent.keyboard('{Escape}')
}

test('every second coffee at half price, Monday to Thursday from three to five', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Nowa promocja' }).click()
  await expect.element(save).toBeDisabled()
  // The spaces around the name are there to be trimmed: the body expected below has none.
  await field('Nazwa').fill(' Druga kawa za pół ceny ')
  await choose('Forma', 'Drugi taniej')
  await field('Wartość').fill('50')
  await pickDishes('Espresso', 'Latte')
  // Thursday is picked before Monday, so the expected '0,1,2,3' shows that the days are sorted
  // when sent and not kept in the order of the clicks.
  await choose('Dni', 'Czwartek')
  for (const day of ['Poniedziałek', 'Wtorek', 'Środa']) {
    await page.getByRole('option', { name: day }).click()
  }
  await userEvent.keyboard('{Escape}')
  await dialog.getByLabelText('Od', { exact: true }).fill('15:00')
  await dialog.getByLabelText('Do', { exact: true }).fill('17:00')

  // The refusal counts for one call. The second click on save then sends the same form again,
  // which shows that a refusal costs the owner nothing already written.
  const refusal = { status: 409, error: 'PROMO_CODE_TAKEN', times: 1 }
  await simulate('/fault', { path: '/promotions', method: 'POST', ...refusal })
  await save.click()
  await expect.element(dialog.getByText('Ten kod jest już zajęty')).toBeVisible()
  await save.click()
  await expect
    .element(row('Druga kawa'))
    .toHaveTextContent(
      /2\. −50%.*Wybrane dania \(2\).*Poniedziałek, Wtorek, Środa, Czwartek · 15:00–17:00/,
    )
  // The last body belongs to the attempt that went through. `toEqual` tells null from a missing
  // key, so this also holds the rule that fields without a value are sent as null. The 14 days a
  // new form holds for coupons are null too, as this is no coupon.
  expect((await bodies('POST /promotions')).at(-1)).toEqual({
    name: 'Druga kawa za pół ceny',
    scope: 'item',
    scopeIds: ['espresso', 'latte'],
    benefit: 'second_cheaper',
    value: 50,
    eligibility: 'all',
    codes: [],
    receiptMode: null,
    appOnly: false,
    receiptValidDays: null,
    receiptDailyCap: null,
    receiptMinTotal: null,
    receiptNonAppOnly: true,
    codesSingleUse: false,
    channels: [],
    minTotal: null,
    minQty: null,
    giftItemId: null,
    giftCategoryId: null,
    giftMaxPrice: null,
    giftQty: 1,
    giftRepeat: false,
    dateFrom: null,
    dateTo: null,
    weekdays: '0,1,2,3',
    hourFrom: '15:00',
    hourTo: '17:00',
    maxUses: null,
    maxAmount: null,
    maxDiscountPerUse: null,
    excludeItemIds: [],
    isActive: true,
    description: null,
    notifyFavorites: false,
  })
})

test('a promotion sold at a loss is stored once, and says so until it is put right', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Nowa promocja' }).click()
  await field('Nazwa').fill('Latte za grosze')
  await choose('Forma', 'Cena promocyjna')
  // Typed with a decimal comma, as the owner would; the warning shows it as 0,50.
  await field('Wartość').fill('0,5')
  await pickDishes('Latte')
  await save.click()
  await expect.element(dialog.getByText(/^Latte: 0,50\szł </)).toBeVisible()
  // The first save has stored the promotion, and the dialog now edits it. The second save must
  // therefore change that record, which the count of one POST at the end confirms.
  await expect.element(dialog.getByText('Edytuj')).toBeVisible()
  await field('Wartość').fill('15')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(row('Latte za grosze')).toHaveTextContent(/15,00\szł/)
  expect(await requestsTo('POST /promotions')).toHaveLength(1)
})

test('two owners who change what a promotion covers are asked whose choice counts, in words', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Edytuj: Słodki tydzień' }).click()
  await choose('Forma', 'Kwota')
  await field('Wartość').fill('7,50')
  const path = '/promotions/slodki-tydzien'
  // The other owner's change goes straight to the server while the dialog is open, so the form
  // still rests on the older record. `codes` is replaced because stored codes are objects, while a
  // request takes plain strings.
  const known = (await apiCall<Promotion[]>('/promotions')).find(({ id }) => path.endsWith(id))
  const theirs = { ...known, codes: [], scope: 'order', scopeIds: [], description: 'Dla sąsiadów' }
  await apiCall(path, { method: 'PUT', body: theirs })
  await save.click()
  const question = page.getByRole('dialog', { name: /zmieni/ })
  // One owner changed the form of the discount, the other what it covers. Both fields are asked
  // about all the same, since a benefit has to suit its scope.
  await expect.element(question).toHaveTextContent(/Forma.*Kwota \(−zł\).*Procent \(−%\)/)
  await expect.element(question).toHaveTextContent(/Czego dotyczy.*Kategorie.*Całe zamówienie/)
  await question.getByRole('button', { name: /moje/i }).click()
  // The answer settles only the fields in dispute: the amount and the categories are the first
  // owner's, while the description, which only the other one changed, is kept.
  await expect.element(row('Słodki tydzień')).toHaveTextContent(/−7,50.*Kategorie.*Dla sąsiadów/)
})

test('beer leaves an old promotion when the owner saves it, and not before', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await expect.element(row('Piwo i żurek')).toHaveTextContent(/Alkohol nie może być w promocji/)
  await page.getByRole('button', { name: 'Edytuj: Piwo i żurek' }).click()
  await expect.element(dialog.getByText(/^Żurek na zakwasie/)).toBeVisible()
  await expect.element(dialog.getByText(/^Piwo jasne/)).not.toBeInTheDocument()
  // Nothing was edited: the beer was left out when the form opened, so a plain save is what takes
  // it off the stored promotion.
  await save.click()
  await expect.element(row('Piwo i żurek')).not.toHaveTextContent(/Alkohol/)
})

test('a refused switch leaves the promotion as it is, and one that only lost its answer is done', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  const on = page.getByRole('checkbox', { name: 'Aktywna: Słodki tydzień' })
  await expect.element(on).toBeChecked()
  const refusal = { status: 404, error: 'PROMO_NOT_FOUND', times: 1 }
  await simulate('/fault', {
    path: '/promotions/slodki-tydzien/active',
    method: 'PATCH',
    ...refusal,
  })
  await on.click()
  await expect.element(page.getByText('Nie znaleziono promocji')).toBeVisible()
  await expect.element(on).toBeChecked()
  // Here the switch takes effect on the server and only the answer is lost, so the box has to end
  // up unchecked and no error may stay.
  await simulate('/fault', { path: '/promotions/slodki-tydzien/active', lose: true })
  await on.click()
  await expect.element(on).not.toBeChecked()
  await expect.element(page.getByText(/nie odpowiada/)).not.toBeInTheDocument()
})

test('staff’s discounts that can’t be read leave the page where it opens, and are asked for again', async () => {
  await page.viewport(360, 740)
  // With no `times`, unlike the refusals above, this fault lasts until '/clear', so the retry
  // comes after the server has recovered.
  const trouble = { status: 500, error: 'INTERNAL_ERROR' }
  await simulate('/fault', { path: '/promotions/staff', ...trouble })
  await renderScreen(PromotionsPage, { as: 'owner' })
  await expect.element(page.getByText('Nie udało się wczytać: Upusty od obsługi')).toBeVisible()
  // On a screen this small the failure message must not push the first promotions out of sight.
  await expect.element(row('Słodki tydzień')).toBeInViewport()
  await simulate('/clear')
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByText('Od szefa kuchni')).toBeVisible()
})

test('whoever deletes a coupon campaign reads what becomes of the coupons', async () => {
  await renderScreen(PromotionsPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Usuń: Wróć do nas' }).click()
  await expect.element(dialog.getByText(/wydane kupony działają do swojej daty/)).toBeVisible()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(row('Wróć do nas')).not.toBeInTheDocument()
})
