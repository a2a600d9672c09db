/*
 * Works the staff page in a browser as its users do, by Polish captions, against a simulated
 * server. Tests can make that server slow, refuse, or lose an answer, and then check the notices,
 * the rows, the stored members and the requests that were made. Server and notices are shared
 * between tests, so both are put back before each one. Most tests first wait for the loaded list
 * through openPage.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import StaffRoute from '@/pages/admin/staff.vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { StaffMember } from '../records'

beforeEach(async () => {
  await page.viewport(1280, 1600)
  await simulate('/reset')
  // told joins whatever is in this list, so a leftover notice would spoil the exact comparisons.
  notices.value = []
})

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const row = (email: string) => page.getByRole('row').filter({ hasText: email })
/**
 * All notices in one text: a toBe on it also proves that no other notice stands beside the
 * expected one.
 */
const told = () => notices.value.map(({ text }) => String(text)).join(' ')
/**
 * Asks the server and not the page, to tell what was saved from what is merely shown. Gives
 * undefined for an address that isn't on the list.
 */
const stored = async (email: string) =>
  (await apiCall<StaffMember[]>('/venue/staff')).find((one) => one.email === email)

async function openPage() {
  const screen = await renderScreen(StaffRoute, { as: 'owner', path: '/admin/staff' })
  // The waiter's row shows that the list has arrived; acting earlier would find no rows.
  await expect.element(row('waiter@demo.pl')).toBeVisible()
  return screen
}

async function choose(email: string, act: string) {
  await row(email)
    .getByRole('button', { name: /^Działania/ })
    .click()
  // Searched on the whole page, not in the row where the menu was opened.
  await page.getByRole('listitem').filter({ hasText: act }).click()
}

async function chooseRole(email: string, role: string) {
  await row(email).getByRole('combobox').last().click({ force: true })
  await page.getByRole('option', { name: role }).click()
}

test('whoever doesn’t own the venue is at the desk instead', async () => {
  const { router } = await renderScreen(StaffRoute, { as: 'manager', path: '/admin/staff' })
  // The redirect takes a moment, hence the poll. The empty list of requests then shows that the
  // staff weren't even asked for on the way.
  await expect.poll(() => router.currentRoute.value.path).toBe('/desk')
  expect(await requestsTo('GET /venue/staff')).toEqual([])
})

// One form takes three attempts: an address without a proper ending, one that is already on the
// staff, and a good one. It has to stay open and usable after both refusals.
test('somebody is invited, and their terms are asked for at once', async () => {
  await openPage()
  await button('Zaproś do załogi').click()
  const form = page.getByRole('dialog', { name: 'Zaproś do załogi' })
  const send = form.getByRole('button', { name: 'Zaproś do załogi' })
  const email = form.getByRole('textbox', { name: 'Adres e-mail' })
  await email.fill('iga@demo')
  await send.click()
  await expect.element(form.getByText('Nieprawidłowy adres e-mail')).toBeVisible()
  await email.fill('waiter@demo.pl')
  await send.click()
  await expect.element(form.getByRole('alert').last()).toBeVisible()
  // The spaces around the address must be gone in the title of the next dialog.
  await email.fill(' iga@example.com ')
  await send.click()
  await expect
    .element(page.getByRole('dialog', { name: 'Warunki pracy · iga@example.com' }))
    .toBeVisible()
  await expect.poll(told).toBe('Zaproszenie wysłane — czeka na przyjęcie')
  // Leaving the terms unfilled doesn't undo the invitation: the row still waits for acceptance.
  await button('Anuluj').click()
  await expect.element(row('iga@example.com')).toHaveTextContent('Czeka na przyjęcie')
})

test('a new role brings its functions; the first owner’s stays, and the page says why', async () => {
  await openPage()
  await chooseRole('kitchen@demo.pl', 'Barman')
  // The bar is added by the new role, and the kitchen stays.
  await expect.poll(told).toMatch(/Funkcje w grafiku: Bar, Kuchnia/)
  await chooseRole('owner@demo.pl', 'Kelner')
  await expect.element(page.getByText(/^Pierwszy właściciel zostaje/)).toBeVisible()
  // The list must go back to the old role on the screen, and the stored role must be untouched;
  // either could fail without the other.
  await expect
    .element(row('owner@demo.pl').getByRole('combobox').first())
    .toHaveTextContent('Właściciel')
  expect(await stored('owner@demo.pl')).toMatchObject({ role: 'owner' })
})

test('a permission that is refused is taken back', async () => {
  await openPage()
  const opener = row('waiter@demo.pl').getByRole('checkbox', { name: /^Otwiera lokal/ })
  const changes = async () => (await requestsTo('PATCH /venue/staff')).length
  // Counted beforehand, so that the check below sees exactly one request more.
  const before = await changes()
  // The delay of a minute holds the refusal back long enough to see the tick appear before any
  // answer. Without it the box might be ticked and cleared again unnoticed.
  await simulate('/fault', {
    path: '/venue/staff',
    method: 'PATCH',
    status: 409,
    error: 'NOT_FOUND',
    times: 1,
    delay: 60_000,
  })
  await opener.click()
  await expect.element(opener).toBeChecked()
  await expect.poll(changes).toBe(before + 1)
  // Ends the wait: the tick must now disappear well before the minute is over.
  await simulate('/clear')
  await expect.element(opener).not.toBeChecked()
  // The same box must still work after the refusal, and this time the change has to reach the
  // server.
  await opener.click()
  await expect.element(opener).toBeChecked()
  await expect.poll(() => stored('waiter@demo.pl')).toMatchObject({ canOpenVenue: true })
})

// Kasia's card is held up for 1.5 seconds, closed, and Piotr's opened in its place. Her late
// answer must neither overwrite the rate typed for him nor turn the save towards her.
test('terms are saved for the person on whose card they stand, also when another card comes late', async () => {
  await openPage()
  const kasia = (await stored('waiter@demo.pl'))?.userId
  const late = { path: `/venue/staff/${kasia}/card`, method: 'GET', delay: 1500 }
  await simulate('/fault', late)
  await button(/^Kasia/).click()
  await button('Anuluj').click()
  await button(/^Piotr/).click()
  const rate = page.getByRole('textbox', { name: 'Stawka' })
  await rate.fill('47')
  // Asked for later and as slow, so that the page has its answer by then.
  await apiCall(late.path)
  await expect.element(rate).toHaveValue('47')
  await button('Zapisz').click()
  await expect.poll(told).toBe('Zapisano')
  const saves = await requestsTo('PUT /venue/staff')
  const piotr = (await stored('kitchen@demo.pl'))?.userId
  // The whole list is compared, so a second save, or one under Kasia's id, fails the test.
  expect(saves.map(({ path }) => path)).toEqual([`/venue/staff/${piotr}/card`])
})

test('whoever is blocked stops work, and can come back', async () => {
  await openPage()
  await choose('waiter@demo.pl', 'Zablokuj')
  // The notice also gives the time at which the running work was ended, hence the digit.
  await expect.poll(told).toMatch(/^Zapisano. Praca zakończona o \d/)
  await expect.element(row('waiter@demo.pl')).toHaveTextContent('Zablokowane')
  // The list shows that it is done, though the answer gets lost.
  await simulate('/fault', { path: '/venue/staff', method: 'PATCH', lose: true })
  await choose('waiter@demo.pl', 'Odblokuj')
  await expect.poll(told).toBe('Zapisano')
  await expect.element(row('waiter@demo.pl')).toHaveTextContent('Aktywne')
})

test('whoever looks for a lost phone reads there that it is still signed in', async () => {
  await openPage()
  await choose('waiter@demo.pl', 'Znajdź urządzenia')
  const search = page.getByRole('dialog', { name: 'Gdzie są urządzenia' })
  // Opening the dialog sends a POST of its own. The fault below is for POSTs too, so it is laid
  // only after this one has gone out.
  await expect.poll(() => requestsTo('POST /venue/staff')).toHaveLength(1)
  const refusal = { method: 'POST', status: 403, error: 'FORBIDDEN' }
  await simulate('/fault', { path: '/venue/staff/', ...refusal })
  await search.getByRole('button', { name: 'Wyloguj ze wszystkich urządzeń' }).click()
  // The refusal is shown inside the dialog, which stays open so that the same button can be
  // pressed again.
  await expect.element(search.getByRole('alert')).toHaveTextContent('Brak uprawnień')
  await simulate('/clear')
  await search.getByRole('button', { name: 'Wyloguj ze wszystkich urządzeń' }).click()
  await expect.poll(told).toBe('Osoba wylogowana ze wszystkich urządzeń')
})

// The first answer is lost, so the owner sees an error and presses again. The second attempt has
// to end as a success although the person may already be gone.
test('somebody is removed once, also when no answer came', async () => {
  await openPage()
  await simulate('/fault', { path: '/venue/staff', method: 'DELETE', lose: true })
  await choose('waiter@demo.pl', 'Usuń')
  const question = page.getByRole('dialog', { name: 'Usunąć z lokalu: Kasia?' })
  await question.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(question.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await question.getByRole('button', { name: 'Usuń' }).click()
  // \s also matches a non-breaking space between the number and its noun.
  await expect.poll(told).toMatch(/^Usunięto: Kasia. \d+\szmian/)
  await expect.element(row('waiter@demo.pl')).not.toBeInTheDocument()
})

test('the venue goes to another owner only after somebody has read what that means', async () => {
  await openPage()
  await chooseRole('manager@demo.pl', 'Właściciel')
  // The role must be stored first, because the venue can be handed only to somebody who is an
  // owner already.
  await expect.poll(() => stored('manager@demo.pl')).toMatchObject({ role: 'owner' })
  await choose('manager@demo.pl', 'Przekaż lokal')
  const question = page.getByRole('dialog', { name: 'Przekaż lokal' })
  const confirm = question.getByRole('button', { name: 'Przekaż lokal' })
  // Ticking the box is what unlocks the button.
  await expect.element(confirm).toBeDisabled()
  await question.getByRole('checkbox').click()
  await confirm.click()
  await expect.element(row('manager@demo.pl')).toHaveTextContent('Pierwszy właściciel')
})

test('a temporary password needs the owner’s own', async () => {
  await openPage()
  await choose('waiter@demo.pl', 'Ustaw hasło')
  const form = page.getByRole('dialog', { name: /^Ustaw hasło/ })
  // Without exact, "Hasło" would also match the label "Twoje hasło", and two fields would be
  // found.
  await form.getByLabelText('Hasło', { exact: true }).fill('tymczasowe1')
  await form.getByLabelText('Twoje hasło', { exact: true }).fill('nie-to')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form.getByRole('alert').last()).toBeVisible()
  // Only the owner's own password is entered anew; the temporary one must have survived the
  // refusal.
  await form.getByLabelText('Twoje hasło', { exact: true }).fill('morenta1')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.poll(told).toBe('Nowe hasło ustawione')
})
