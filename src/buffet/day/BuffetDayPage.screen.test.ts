/*
 * Drives the buffet's day page in a browser as staff of different roles, against a simulated
 * server. Each test starts from a reset world and opens the page in one role. It then acts through
 * the page itself, through apiCall for what a colleague does elsewhere, and through simulate for
 * refused requests and lost answers. Results are read from the screen, from the requests that were
 * recorded, or from the day as the server now has it.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { BuffetDay } from './records'
import BuffetDayPage from './BuffetDayPage.vue'

// The channel goes down before the reset, so that no connection from an earlier test is live while
// the world changes.
beforeEach(async () => {
  liveChannel.disconnect()
  localStorage.clear()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

/**
 * Waits for the live connection as well as the tab, because several tests let a colleague act and
 * expect the open page to follow.
 */
async function openPage(as: VenueRole) {
  await renderScreen(BuffetDayPage, { as })
  liveChannel.connect()
  await expect.poll(() => liveConnected.value).toBe(true)
  await expect.element(page.getByRole('tab')).toBeVisible()
}

const button = (name: string | RegExp) => page.getByRole('button', { name })
const field = (name: string | RegExp) => page.getByRole('textbox', { name })
/**
 * Where several list items hold the name, the last in document order is taken; a nested item comes
 * after the one around it.
 */
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name }).last()
const dialog = page.getByRole('dialog')
/**
 * The option is looked up on the whole page and not within the dialog, unlike the field that opens
 * the list.
 */
async function choose(field: string, option: string) {
  await dialog.getByLabelText(field, { exact: true }).click({ force: true })
  await page.getByRole('option', { name: option, exact: true }).click()
}
const told = (text: RegExp) =>
  expect.poll(() => notices.value.map((notice) => notice.text).join()).toMatch(text)
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)
/**
 * Only one request is refused, so a test can repeat the same step and see it succeed.
 */
const refuseOnce = (path: string) =>
  simulate('/fault', { path, status: 409, error: 'BOOM', times: 1 })

/**
 * Asks the server anew, so a test can check what was stored and not just what the page shows.
 * Names are compared exactly, and a missing dish stops the test here with its name.
 */
async function dish(name: string) {
  const { services } = await apiCall<BuffetDay>('/buffet')
  const found = services.flatMap(({ items }) => items).find((item) => item.name === name)
  if (!found) throw new Error(`No ${name}`)
  return found
}

test('other guests make another plan, and what is set by hand stays as it was typed', async () => {
  await openPage('kitchen')
  await expect.element(field('Żeberka (kg)')).toHaveValue('5,2')
  // Both fields are entered and left without typing, which must send nothing: the only PATCH found
  // further down is the one with 60.
  await field('Żeberka (kg)').click()
  await field('Ile nakryć').click()
  await userEvent.keyboard('{Tab}')
  await field('Ile nakryć').fill('60')
  // A colleague's work must not take away what is being typed.
  const { id } = await dish('Pieczywo mieszane')
  await apiCall(`/buffet/items/${id}/delivered`, { method: 'POST' })
  // The count on the tab shows that the colleague's change has reached the page; only after that
  // does the 60 still in the field prove anything.
  await expect.element(page.getByRole('tab').getByText('5/6')).toBeVisible()
  await expect.element(field('Ile nakryć')).toHaveValue('60')
  await userEvent.keyboard('{Enter}')

  await button('Przelicz plan').click()
  await expect.element(button('Przelicz plan')).not.toBeInTheDocument()
  await expect.element(page.getByText('Przeliczono: 40 → 60 gości')).toBeVisible()
  expect(await bodies('PATCH')).toEqual([{ forecast: 60 }])

  await refuseOnce('/buffet/items')
  await field('Żeberka (kg)').fill('6')
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // The refused 6 gives way to the figure that is still stored.
  await expect.element(field('Żeberka (kg)')).toHaveValue('5,2')
  await field('Żeberka (kg)').fill('6,25')
  await userEvent.keyboard('{Enter}')
  await expect.poll(async () => (await dish('Żeberka')).plannedQty).toBe(6250)
  await button('Przywróć wyliczoną ilość: Żeberka').click()
  // The figure set by hand gives way to the computed one: 5,2 kg for 40 guests is 130 g each,
  // which makes 7,8 kg for 60.
  await expect.element(field('Żeberka (kg)')).toHaveValue('7,8')
})

test('a waiter asks for more, and the kitchen sees it once, though the answer got lost', async () => {
  await openPage('waiter')
  await expect.element(page.getByText('Żeberka')).not.toBeInTheDocument()
  await button('Dołóż: Bigos z kociołka').click()
  await field('Ile porcji: Bigos z kociołka').fill('2')
  await expect.element(row('Bigos z kociołka')).toHaveTextContent(/= 500 g/)
  // The answer is lost but the request takes effect. The field empties without an alert, and once
  // the fault is cleared there is exactly one pending refill, not two.
  await simulate('/fault', { path: '/buffet/items', method: 'POST', lose: true })
  await button('Dołóż: Bigos z kociołka').last().click()
  await expect.element(field('Ile porcji: Bigos z kociołka')).toHaveValue('')
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
  await expect.element(row('Bigos z kociołka')).toHaveTextContent(/Prośba o dokładkę: 2 porc\./)
  expect((await dish('Bigos z kociołka')).refillPending).toHaveLength(1)

  const asked = (await dish('Tort czekoladowy')).id
  await apiCall(`/buffet/items/${asked}/refill`, { method: 'POST', body: { qty: 3 } })
  await button('Dołożone: Tort czekoladowy').click()
  await expect.element(row('Tort czekoladowy')).toHaveTextContent(/Dołożone: \+3 porc\./)
  await expect.element(row('Tort czekoladowy')).toHaveTextContent(/27 porc\./)
})

test('a service is closed to the gram, with an interruption, and its protocol printed', async () => {
  await openPage('manager')
  await button('Zaniesione: Pieczywo mieszane').click()
  await expect.element(row('Pieczywo mieszane')).toHaveTextContent(/Zaniesione na bufet: Marek/)
  await apiCall(`/buffet/items/${(await dish('Żeberka')).id}/prepared`, { method: 'POST' })
  await expect.element(page.getByRole('tab').getByText('6/6')).toBeVisible()

  await button('Zamknij serwis').click()
  await dialog.getByRole('textbox', { name: /^Bigos z kociołka, Do lodówki/ }).fill('5')
  // The dish has 18 portions of 250 g, 4,5 kg in all. Beside the 5 for the fridge there is room
  // for 13, so the 99 typed here is found as 13 when the dialog is opened again.
  await dialog.getByRole('textbox', { name: /^Bigos z kociołka, Do wyrzucenia/ }).fill('99')
  // One of the six dishes has figures now, which leaves five to fill in.
  await expect.element(dialog.getByText('do uzupełnienia: 5')).toBeVisible()
  await dialog.getByRole('button', { name: 'Zamknij', exact: true }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  // The dialog was closed without saving, and the figures typed so far must still be there.
  await button('Zamknij serwis').click()
  await expect
    .element(dialog.getByRole('textbox', { name: /^Bigos z kociołka, Do wyrzucenia/ }))
    .toHaveValue('13')
  await dialog.getByRole('button', { name: 'Resztę zjedli goście' }).click()
  await refuseOnce('/buffet/plan')
  // The refusal leaves the dialog open, so the same button can send the figures again.
  await dialog.getByRole('button', { name: 'Zapisz zamknięcie' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await dialog.getByRole('button', { name: 'Zapisz zamknięcie' }).click()
  await told(/Zamknięto 6\spozycji/)
  // The refused attempt went out first, so the last request is the one to look at.
  expect((await bodies('POST /buffet/plan')).at(-1)).toMatchObject({ allRemainingSold: true })
  // In grams, 5 portions of 250 are 1250 and 13 are 3250.
  expect(await dish('Bigos z kociołka')).toMatchObject({ returnedQty: 1250, wasteQty: 3250 })

  await expect.element(page.getByText(/^Serwis zamknięty · 6/)).toBeVisible()
  await button('Protokół zamknięcia').last().click()
  await dialog.getByRole('button', { name: 'Drukuj / PDF' }).click()
  await expect
    .poll(() => printedWindow().document.body?.innerText)
    .toMatch(/Bigos z kociołka\s+18\sporc\. \(4,5\skg\)\s+0\sporc\. \(0\sg\)\s+5\sporc\./)
  expect(printedWindow().document.body.innerText).toMatch(/Kto zamykał: Marek/)
})

test('an empty day is filled again, and a dish of one’s own waits as a draft', async () => {
  await openPage('owner')
  await button('Wyczyść plan').click()
  const confirm = dialog.getByRole('button', { name: 'Wyczyść plan' })
  // Clearing the plan takes a tick in the checkbox before the button works.
  await expect.element(confirm).toBeDisabled()
  await dialog.getByRole('checkbox').click()
  await confirm.click()
  await expect.element(page.getByText('Nie ma tu jeszcze żadnych pozycji.')).toBeVisible()
  await expect.element(page.getByText(/^Wysłany do kuchni/)).not.toBeInTheDocument()

  await button('Dodaj własną pozycję').click()
  // The spaces around the name must be trimmed, or the exact comparison in dish wouldn't find it
  // later.
  await dialog.getByRole('textbox', { name: 'Nazwa' }).fill(' Placki ')
  await dialog.getByRole('textbox', { name: 'Porcja na osobę' }).fill('100')
  // The one bar is no choice, and the kitchen chosen before is none for the bar's dishes.
  await choose('Która kuchnia', 'Kuchnia zimna')
  await choose('Kto to robi', 'Bar')
  await expect.element(dialog.getByText(/^Któr/)).not.toBeInTheDocument()
  await choose('Kto to robi', 'Kuchnia')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(row('Placki')).toHaveTextContent(/Tylko na ten dzień/)
  // Going by way of the bar drops the cold kitchen, and choosing the kitchen again doesn't bring
  // it back.
  expect((await dish('Placki')).prepStationId).toBeNull()
  await button('Wypełnij z szablonu').click()
  await told(/Dodano 6\spozycji z szablonu/)

  await field('Ile nakryć').fill('0')
  await userEvent.keyboard('{Enter}')
  await expect.poll(async () => (await dish('Placki')).plannedQty).toBe(0)
  // Six dishes from the template and the one added by hand make seven. With 0 guests the plan
  // isn't sent: a hint appears and the focus goes to the number that is needed.
  await button('Wyślij plan (7)').click()
  await expect.element(page.getByText(/^Wpisz, ile będzie nakryć, a potem/)).toBeVisible()
  await expect.element(field('Ile nakryć')).toHaveFocus()
  // Sent straight after typing, it is the plan for those guests.
  await field('Ile nakryć').fill('50')
  await button('Wyślij plan (7)').click()
  await expect.element(page.getByText('Wysłany do kuchni · Olga')).toBeVisible()
  // 100 g for each of 50 guests is 5 kg, so the number typed just before sending was used.
  await expect.element(field('Placki (kg)')).toHaveValue('5')
})

test('managers look ahead: tomorrow’s plan, and how many will come on a later day', async () => {
  await openPage('owner')
  await button('Jutro').click()
  await expect.element(page.getByText('Plan na jutro')).toBeVisible()
  await expect.element(field('Ile nakryć')).toHaveAttribute('placeholder', '40')
  await field('Ile nakryć').fill('90')
  // Enter wasn't pressed after the 90; leaving the field has to be enough to save it.
  await button('Inny dzień').click()
  await page
    .getByRole('button', { name: /^\S+, \d+\.\d+$/ })
    .first()
    .click()
  await expect.element(page.getByText('Plan na dziś')).toBeVisible()
  await expect.element(field('Ile nakryć')).toHaveValue('')
  // The later day has no number of its own yet, and the 90 set for tomorrow is offered in place of
  // the earlier 40.
  await expect.element(field('Ile nakryć')).toHaveAttribute('placeholder', '90')
  await field('Ile nakryć').fill('70')
  await userEvent.keyboard('{Enter}')
  // One request for the 90 and one for the 70; moving between the days adds none.
  await expect.poll(async () => bodies('PATCH')).toHaveLength(2)
  await expect.element(field('Ile nakryć')).toHaveValue('70')
  await button('Dziś').click()
  await expect.element(field('Ile nakryć')).toHaveValue('40')
})

test('what is done without an answer isn’t called failed, and can be done once more', async () => {
  await openPage('manager')
  const bread = 'Pieczywo mieszane'
  // Answers to these POST requests stay lost until the fault is cleared, so both the delivery and
  // its undoing have to show on the page without one.
  await simulate('/fault', { path: '/buffet/items', method: 'POST', lose: true })
  await button(`Zaniesione: ${bread}`).click()
  await expect.element(row(bread)).toHaveTextContent(/Zaniesione na bufet: Marek/)
  await button(`Dołóż: ${bread}`).click()
  await button(`Cofnij: ${bread}`).click()
  await expect.element(button(`Zaniesione: ${bread}`)).toBeVisible()
  await expect.element(button(`Zaniesione: ${bread}`)).toBeEnabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()

  await simulate('/clear')
  // The same step for the same dish, after it was undone, must count as a new one and not as a
  // repeat of the first.
  await button(`Zaniesione: ${bread}`).click()
  await expect.element(row(bread)).toHaveTextContent(/Zaniesione na bufet: Marek/)
})

test('old leftovers go after a question that says what they are worth', async () => {
  await openPage('manager')
  await button('Wyrzuć: Sałatka jarzynowa').click()
  // The weight is fixed at 800 g, while the worth is checked only for its form, with two decimals.
  await expect
    .element(dialog.getByText(/^Spisać Sałatka jarzynowa 800\sg \(\d+,\d\d\szł\)/))
    .toBeVisible()
  await dialog.getByRole('button', { name: 'Wyrzuć' }).click()
  await expect.element(page.getByText('Lodówka bufetu')).not.toBeInTheDocument()
})

test('two people who count what is left of one dish keep each other’s figures', async () => {
  await openPage('manager')
  const { services } = await apiCall<BuffetDay>('/buffet')
  const stew = await dish('Bigos z kociołka')
  const service = services.find(({ items }) => items.some(({ id }) => id === stew.id))
  await button('Zamknij serwis').click()
  await dialog.getByRole('textbox', { name: /^Bigos z kociołka, Do lodówki/ }).fill('2')
  // At 250 g a portion, the colleague says 1 for the fridge and 3 thrown away, against the 2 for
  // the fridge typed here but not yet saved.
  const lines = [{ itemId: stew.id, returnedQty: 250, staffQty: 0, wasteQty: 750 }]
  await apiCall(`/buffet/plan/${service?.id}/close`, { method: 'POST', body: { lines } })
  // Nothing was typed in this field, so the colleague's 3 appears in the open dialog.
  await expect
    .element(dialog.getByRole('textbox', { name: /^Bigos z kociołka, Do wyrzucenia/ }))
    .toHaveValue('3')
  await dialog.getByRole('button', { name: 'Zapisz zamknięcie' }).click()
  // Only the fridge figure was given by both, so saving asks which one holds, 2 or 1. Keeping
  // one's own stores 500 g there and leaves the colleague's 750 g of waste as it is.
  await expect
    .element(page.getByRole('row', { name: /^Bigos z kociołka: Do lodówki 2 porc.* 1 porc/ }))
    .toBeVisible()
  await button('Zostaw moje').click()
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await dish('Bigos z kociołka')).toMatchObject({ returnedQty: 500, wasteQty: 750 })
})

test('what a colleague’s request moves takes no tap until the eye has followed', async () => {
  await openPage('supply')
  const bread = row('Pieczywo mieszane')
  // Read from the element at each poll, because the row blocks taps only for a while.
  const tappable = () => getComputedStyle(bread.element()).pointerEvents
  const { id } = await dish('Pierogi z kapustą')
  // Not awaited, so that polling starts while the request is still under way; with a look every 20
  // ms the short block isn't missed.
  void apiCall(`/buffet/items/${id}/refill`, { method: 'POST', body: { qty: 300 } })
  await expect.poll(tappable, { interval: 20 }).toBe('none')
  await expect.element(row('Pierogi z kapustą')).toHaveTextContent(/Prośba o dokładkę/)
  await expect.poll(tappable).toBe('auto')
})
