/*
 * Drives the suppliers page in a browser against a simulated server: adding, editing and deleting,
 * and what happens when an answer is refused, lost or late. Most tests open the dialog, save, and
 * then compare the cards with the request bodies that arrived. The server is reset before each
 * test, because they rename, delete and correct the same few suppliers.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { Supplier } from './records'
import SuppliersPage from './SuppliersPage.vue'

beforeEach(() => simulate('/reset'))

/**
 * The exact name keeps a card from being taken for another whose name contains it.
 */
const card = (name: string) => page.getByRole('region', { name, exact: true })
const dialog = page.getByRole('dialog')
const field = (name: string) => dialog.getByRole('textbox', { name, exact: true })
const save = dialog.getByRole('button', { name: 'Zapisz' })
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

test('a supplier is added with a doubtful tax number, and its days are read from Monday on', async () => {
  await renderScreen(SuppliersPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Dodaj dostawcę' }).click()
  await expect.element(save).toBeDisabled()
  await field('Nazwa').fill(' Młyn ')
  // The weighted sum of the first nine digits is 118, and 118 % 11 = 8, but the number ends in 9.
  // That only brings a warning: saving stays possible.
  await field('NIP').fill('521 301 72 29')
  await expect.element(dialog.getByText('Sprawdź NIP')).toBeVisible()
  await dialog.getByRole('combobox', { name: 'Dni dostaw' }).click({ force: true })
  // Sunday is picked before Monday on purpose: the days are stored sorted as "0,1", yet the card
  // shows Monday first.
  await page.getByRole('option', { name: 'Niedziela' }).click()
  await page.getByRole('option', { name: 'Poniedziałek' }).click()
  // The first save is refused, so the dialog must stay open with all that was typed for the second
  // one.
  await simulate('/fault', {
    path: '/suppliers',
    method: 'POST',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await save.click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await save.click()
  await expect.element(card('Młyn').getByText(/^Poniedziałek$/)).toBeVisible()
  await expect.element(card('Młyn')).toHaveTextContent(/Poniedziałek.*Niedziela/)
  // The last request is the one that succeeded. The name is sent without its outer spaces, the tax
  // number as typed.
  expect((await bodies('POST /suppliers')).at(-1)).toEqual({
    name: 'Młyn',
    nip: '521 301 72 29',
    street: '',
    postalCode: '',
    city: '',
    contactName: '',
    phone: '',
    email: '',
    acceptsEmailOrders: false,
    minOrderValue: 0,
    deliveryDays: '0,1',
    leadTimeDays: 1,
    notes: '',
    isActive: true,
  })
})

test('a supplier whose first save got no answer is sent again as it was, and stands there once', async () => {
  await renderScreen(SuppliersPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Dodaj dostawcę' }).click()
  await field('Nazwa').fill('Tłocznia')
  // The server adds the supplier but its answer is lost, so the dialog can't know whether the save
  // was done.
  await simulate('/fault', { path: '/suppliers', method: 'POST', lose: true })
  await save.click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  // Corrected now, it would be another supplier.
  expect(field('Nazwa').element().closest('[inert]')).not.toBeNull()
  // Lifted before the second save, whose answer would otherwise be lost too. One card at the end
  // shows that the repeat made no second supplier.
  await simulate('/clear')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => card('Tłocznia').elements()).toHaveLength(1)
})

test('of the venue’s own shopping only notes are kept, and nobody can delete it', async () => {
  await renderScreen(SuppliersPage, { as: 'manager' })
  const own = card('Zakup własny')
  await expect.element(own).toBeVisible()
  await expect.element(own.getByRole('button', { name: /^Usuń/ })).not.toBeInTheDocument()
  await own.getByRole('button', { name: /^Edytuj/ }).click()
  await expect.element(field('Nazwa')).not.toBeInTheDocument()
  await field('Uwagi').fill('Hala na Woli ')
  await save.click()
  await expect.element(own.getByText('Hala na Woli')).toBeVisible()
  // Only the field that changed is sent, trimmed.
  expect(await bodies('PATCH /suppliers')).toEqual([{ notes: 'Hala na Woli' }])
})

test('whoever deletes a supplier is told how many goods lose it', async () => {
  await renderScreen(SuppliersPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Usuń: Zielony Targ' }).click()
  // \s also matches a non-breaking space between the number and the word.
  await expect.element(dialog.getByText(/^\d+\sprodukt/)).toBeVisible()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(card('Zielony Targ')).not.toBeInTheDocument()
  await expect.element(card('Hurtownia Smakosz')).toBeVisible()
})

test('two people correct one supplier, and neither puts the other’s change back', async () => {
  await renderScreen(SuppliersPage, { as: 'owner' })
  await card('Mięsny Dworek').getByRole('button', { name: 'Edytuj' }).click()
  await field('Uwagi').fill('Dzwonić rano')
  await field('Osoba do kontaktu').fill('Ola')
  // These direct calls play the colleague. They come after the dialog was opened and filled, so it
  // still holds the older values.
  const suppliers = await apiCall<Supplier[]>('/suppliers')
  const id = suppliers.find(({ name }) => name === 'Mięsny Dworek')?.id
  const body = { phone: '600 700 800', contactName: 'Jan' }
  await apiCall(`/suppliers/${id}`, { method: 'PATCH', body })
  await save.click()
  const question = page.getByRole('dialog').filter({ hasText: 'Jan' })
  // Only the contact was changed by both, so only that is asked about; the colleague's phone
  // number is taken over without a question.
  await expect.element(question).not.toHaveTextContent('600 700 800')
  await question.getByRole('button', { name: 'Zostaw moje' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // The colleague's request is recorded as well, so the last one is the dialog's.
  expect((await bodies('PATCH /suppliers')).at(-1)).toMatchObject({
    phone: '600 700 800',
    contactName: 'Ola',
    notes: 'Dzwonić rano',
  })
})

test('whoever doesn’t wait for an answer keeps what they type for the next supplier', async () => {
  await renderScreen(SuppliersPage, { as: 'supply' })
  await page.getByRole('button', { name: 'Edytuj: Zielony Targ' }).click()
  await field('Nazwa').fill('Zielony Rynek')
  await simulate('/fault', { path: '/suppliers/', method: 'PATCH', delay: 60_000, times: 1 })
  await save.click()
  // Cancelling waits until the request has arrived, so that the save is really under way when the
  // dialog closes.
  await expect.poll(() => requestsTo('PATCH /suppliers/')).toHaveLength(1)
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await page.getByRole('button', { name: 'Edytuj: Mięsny Dworek' }).click()
  await field('Nazwa').fill('Dworek')
  // Lets the first save finish while the second dialog is open: its card is renamed, and the name
  // being typed must survive that.
  await simulate('/clear')
  await expect.element(card('Zielony Rynek')).toBeInTheDocument()
  await expect.element(field('Nazwa')).toHaveValue('Dworek')
})
