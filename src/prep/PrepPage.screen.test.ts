/*
 * Drives the page for the day's preparation in a browser against a simulated venue, and checks
 * both what it shows and what the server was sent. openPage() renders it for a role and waits for
 * the live channel; what plan() or apiCall() changes after that reaches the page as a colleague's
 * work would. Faults set through simulate() delay, refuse or lose answers. Some tests leave theirs
 * standing, so they rely on the reset that comes before the next one.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { renderScreen } from '../../tests/screens/renderScreen'
import { printedWindow } from '../../tests/screens/printedWindow'
import { requestsTo, simulate } from '../../tests/screens/world'
import PrepPage from './PrepPage.vue'
import type { PrepPlan, PrepTaskInput } from './records'

beforeEach(async () => {
  // The old connection goes first, so that the poll in openPage() waits for a new one and not for
  // what the test before left open.
  liveChannel.disconnect()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

async function openPage(as: VenueRole) {
  await renderScreen(PrepPage, { as })
  liveChannel.connect()
  // A change made before the channel is open could pass the page by, so tests that plan something
  // behind its back have to wait for this.
  await expect.poll(() => liveConnected.value).toBe(true)
}

const button = (name: string | RegExp) => page.getByRole('button', { name })
const tick = (name: string) => page.getByRole('checkbox', { name: `Zrobione: ${name}` })
const dialog = page.getByRole('dialog')
/**
 * Exact, because a name otherwise matches inside a longer one, as "Ilość" does in "Zrobiona
 * ilość".
 */
const field = (name: string) => dialog.getByRole('textbox', { name, exact: true })
const save = () => dialog.getByRole('button', { name: 'Zapisz' }).click()
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

/** Puts something on the plan, as a colleague elsewhere does. */
async function plan(task: PrepTaskInput) {
  // The defaults stand before the task, so a test can override them, as the one about order does
  // with targetTime.
  const body = { refType: 'manual', targetTime: '', note: '', ...task }
  const { tasks } = await apiCall<PrepPlan>('/prep/tasks', { method: 'POST', body })
  // The path of the new task, for looking up later requests to it. It relies on the answer listing
  // the newest task last.
  return `/prep/tasks/${tasks.at(-1)?.id}`
}

test('a manager fills the day for the guests who come, and sends it to the stations', async () => {
  await openPage('manager')
  await button('Więcej').click()
  await button('Wypełnij z szablonu').click()
  await field('Goście dziś').fill('60')
  await dialog.getByRole('button', { name: 'Wypełnij z szablonu' }).click()
  await expect.element(page.getByText('5 l', { exact: true })).toBeVisible()
  await expect.element(button('Goście dziś: 60')).toBeVisible()

  await button(/^Wyślij na stanowiska/).click()
  await expect.element(button(/^Wyślij na stanowiska/)).not.toBeInTheDocument()
  await button('Więcej').click()
  await button('Wyczyść plan').click()
  // The button that opened the dialog has the same name, so the confirming one is looked for
  // inside the dialog.
  await dialog.getByRole('button', { name: 'Wyczyść plan' }).click()
  await expect.element(tick('Bulion drobiowy')).not.toBeInTheDocument()
})

test('a page that is still filling stays at its top', async () => {
  await openPage('manager')
  await expect.element(page.getByText('Składniki na cały dzień')).toBeVisible()
  // Both late parts have to be there before the scroll position says anything; on a page still
  // empty it would be 0 anyway.
  await expect.element(page.getByRole('checkbox', { name: 'Wydane: Żeberka' })).toBeInTheDocument()
  expect(scrollY).toBe(0)
})

test('the buffet is made beside the plan, and all of it goes on paper', async () => {
  await openPage('manager')
  const ribs = page.getByRole('checkbox', { name: 'Wydane: Żeberka' })
  await ribs.click()
  await expect.element(field('Zrobiona ilość')).toHaveValue('5,2')
  await field('Zrobiona ilość').fill('5')
  // One refusal: the form must stay open with the typed 5, not go back to the proposed 5,2, and
  // cancelling must leave the ribs free to be ticked again.
  await simulate('/fault', { path: '/buffet/items', status: 409, error: 'BOOM', times: 1 })
  await save()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await expect.element(field('Zrobiona ilość')).toHaveValue('5')
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(ribs).toBeEnabled()

  await button('Drukuj / PDF').click()
  const paper = () => printedWindow().document.body.textContent
  await expect.poll(paper).toContain('Żeberka')
  // The s flag lets the pattern run across line breaks, so it checks the order on paper: the plan
  // first, then the buffet with its ribs. \s also accepts a non-breaking space between number and
  // unit.
  expect(paper()).toMatch(/Zupa rybna.*20\sporcji.*Kolacja bufetowa.*Żeberka.*Zrobione.*Ciasto/s)
  expect(paper()).not.toContain('Pierogi z kapustą')

  await ribs.click()
  await save()
  // Nothing is left to do for it, so it folds itself away.
  await expect.element(ribs).not.toBeInTheDocument()
  await button(/^Kolacja bufetowa/).click()
  await expect.element(ribs).toBeDisabled()
  // This time nobody touched the proposed amount, so the request carries none.
  expect((await bodies('POST /buffet/items')).at(-1)).toEqual({})
})

test('what got no answer can’t be changed until it was sent again, and stands there once', async () => {
  await openPage('manager')
  await button('Dodaj pozycję').click()
  await dialog.getByText('Inne', { exact: true }).click()
  await field('Co przygotować').fill('Obrać marchew')
  // The server does its work but the answer is lost, so the page can't know whether the line was
  // saved.
  await simulate('/fault', { path: '/prep/tasks', lose: true })
  await save()
  await expect.element(dialog.getByText(/^Nie wiemy, czy to się zapisało/)).toBeVisible()
  // The fields are inert now: the second attempt has to repeat the first one exactly, or it could
  // not be recognised as the same.
  expect(dialog.element().querySelector('[inert] input')).not.toBeNull()
  await simulate('/clear')
  await save()
  await expect.element(dialog).not.toBeInTheDocument()
  // Asked of the server and not read off the page, since a repeat that was taken for new would
  // leave two lines there.
  const { tasks } = await apiCall<PrepPlan>('/prep')
  expect(tasks.filter(({ name }) => name === 'Obrać marchew')).toHaveLength(1)
})

test('several lines are taken off the plan one right after the other', async () => {
  await openPage('manager')
  const names = ['Marynata', 'Krem']
  for (const name of names) await plan({ name })
  await expect.element(tick('Krem')).toBeVisible()
  // The delay keeps the first removal under way while the second is clicked, so neither may block
  // or undo the other.
  await simulate('/fault', { path: '/prep/tasks', method: 'DELETE', delay: 600 })
  for (const name of names) await button(`Usuń: ${name}`).click()
  for (const name of names) await expect.element(tick(name)).not.toBeInTheDocument()
})

test('a cook plans and sends for the own station only', async () => {
  await openPage('kitchen')
  await button('Więcej').click()
  // Unlike for the manager, no dialog asks for the number of guests here; the plan is filled at
  // once.
  await button('Wypełnij z szablonu').click()
  await expect.element(tick('Bulion drobiowy')).toBeVisible()
  await expect.element(tick('Lemoniada cytrynowa do dzbanków')).not.toBeInTheDocument()
  await expect.element(page.getByText('Liczbę gości poda menadżer.')).toBeVisible()
  await button(/^Wyślij na stanowiska/).click()
  await expect.element(button(/^Wyślij na stanowiska/)).not.toBeInTheDocument()
  // The cook's station goes along with the release, while filling from the template sends neither
  // a station nor a number of guests.
  expect(await bodies('POST /prep/release')).toEqual([{ station: 'kitchen' }])
  expect(await bodies('POST /prep/generate')).toEqual([{}])
})

test('1387.5 g stay 1387.5 g, whatever the fields show', async () => {
  await openPage('kitchen')
  const dough = { refType: 'semi', ingredientId: 'ciasto-na-pizze' } as const
  const path = await plan({ ...dough, quantity: 1387.5, unit: 'g' })
  // The stock is set to the same odd amount as the plan, so one test covers both the counting form
  // and the form for what was made.
  const item = { kind: 'ingredient', refId: 'ciasto-na-pizze', countedQty: 1387.5 }
  await apiCall('/stocktake/leftovers', { method: 'POST', body: { items: [item] } })

  await button('Policz').click()
  const counted = dialog.getByRole('textbox', { name: 'Ciasto na pizzę' })
  await expect.element(counted).toHaveValue('1,39')
  // Entering and leaving the field without typing must not turn the shown 1,39 kg into 1390 g. The
  // request below still has to say 1387.5.
  await counted.click()
  await userEvent.tab()
  await field('Bigos staropolski').fill('20')
  await save()
  await expect.element(page.getByText('zostało: 20 porcji')).toBeVisible()
  expect((await bodies('POST /stocktake')).at(-1)).toMatchObject({
    items: expect.arrayContaining([item, expect.objectContaining({ countedQty: 20 })]),
  })

  await tick('Ciasto na pizzę').first().click()
  await expect.element(field('Zrobiona ilość')).toHaveValue('1,39')
  await field('Zrobiona ilość').click()
  await save()
  // The untouched field showed a rounded 1,39, so no amount is sent rather than a wrong one.
  await expect.poll(() => bodies(`POST ${path}/done`)).toEqual([{}])
  // The template's own dough was made earlier today.
  const corrections = button('Popraw ilość: Ciasto na pizzę')
  // elements() doesn't wait by itself, hence the poll. Only when both doughs are done is the last
  // one surely the task planned above.
  await expect.poll(() => corrections.elements().length).toBe(2)
  await corrections.last().click()
  await field('Zrobiona ilość').fill('1,4')
  await save()
  await expect.element(page.getByText('Zrobiona ilość: 1,4 kg')).toBeVisible()
  // What was typed in kilograms goes out in the unit of the task: 1,4 kg becomes 1400 g.
  await expect.poll(() => bodies(`PATCH ${path}`)).toEqual([{ producedQty: 1400 }])
})

test('what two cooks make is booked once, and a form outlives what others change', async () => {
  await openPage('kitchen')
  await tick('Zupa rybna').click()
  await field('Zrobiona ilość').fill('18')
  const [soup] = (await apiCall<PrepPlan>('/prep')).tasks.filter(({ status }) => status === 'todo')
  const done = { method: 'POST', body: { producedQty: 19 } }
  // Another cook reports 19 portions while this form is open with 18 typed in.
  await apiCall(`/prep/tasks/${soup?.id}/done`, done)
  await expect.element(page.getByText('Zrobiona ilość: 19 porcji')).toBeInTheDocument()
  await expect.element(field('Zrobiona ilość')).toHaveValue('18')
  // The soup is already booked, so saving 18 changes nothing: 19 stay in the pot, and a notice
  // says what was reported.
  await save()
  await expect.element(page.getByText('zostało: 19 porcji')).toBeVisible()
  await expect
    .poll(() => notices.value.at(-1)?.text)
    .toMatch(/^Zupa rybna · Zrobił\(a\): .* · Zrobiona ilość: 19\sporcji$/)

  await button('Dodaj pozycję').click()
  await dialog.getByRole('button', { name: 'Inne' }).click()
  await field('Co przygotować').fill('Kompot')
  // A colleague's new task redraws the list behind the form, which must keep the half-written
  // entry.
  await plan({ name: 'Barszcz', station: 'kitchen' })
  await expect.element(tick('Barszcz')).toBeInTheDocument()
  await expect.element(field('Co przygotować')).toHaveValue('Kompot')
})

test('a lost answer adds nothing twice, and a refusal is told where it was caused', async () => {
  await openPage('manager')
  await button('Dodaj pozycję').click()
  await dialog.getByRole('button', { name: 'Inne' }).click()
  await field('Co przygotować').fill('Kompot')
  await simulate('/fault', { path: '/prep/tasks', method: 'POST', lose: true })
  await save()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await save()
  await expect.element(dialog).not.toBeInTheDocument()
  // A locator that matches two elements throws, so this also shows that the repeated save left a
  // single line.
  await expect.element(tick('Kompot')).toBeVisible()

  // The fault also meets requests below this path, here the one that marks the task as done.
  await simulate('/fault', { path: '/prep/tasks', status: 409, error: 'BOOM', times: 1 })
  await tick('Kompot').click()
  await save()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(tick('Kompot')).not.toBeChecked()
})

test('what is counted as made has gone into the pots though no answer came', async () => {
  await openPage('manager')
  // Neither fault is cleared in this test, so the correction at the end loses its answer too and
  // must still show 18 portions.
  await simulate('/fault', { path: '/prep/tasks', lose: true })
  await simulate('/fault', { path: '/buffet/items', lose: true })
  for (const box of [tick('Zupa rybna'), page.getByRole('checkbox', { name: 'Wydane: Żeberka' })]) {
    await box.click()
    await save()
    await expect.element(dialog).not.toBeInTheDocument()
  }
  await expect.element(tick('Zupa rybna')).toBeChecked()

  await button('Popraw ilość: Zupa rybna').click()
  await field('Zrobiona ilość').fill('18')
  await save()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(page.getByText('Zrobiona ilość: 18 porcji')).toBeInTheDocument()
})

test('without the day the plan stands in its own order', async () => {
  await simulate('/fault', { path: '/prep/day', status: 404, error: 'NOT_FOUND' })
  await openPage('manager')
  // The later hour is planned first, so the two orders can be told apart: as planned, Kompot
  // leads; by the hour, Barszcz does.
  await plan({ name: 'Kompot', targetTime: '23:00' })
  await plan({ name: 'Barszcz', targetTime: '05:00' })
  await expect.element(tick('Barszcz')).toBeVisible()
  const names = () =>
    [...document.querySelectorAll('[data-pd-task] .list-row__name')].map(
      (name) => name.textContent?.trim().split(' ')[0],
    )
  await expect.poll(names).toEqual(['Zupa', 'Kompot', 'Barszcz'])
  await simulate('/clear')
  await button('Odśwież').click()
  await expect.poll(names).toEqual(['Zupa', 'Barszcz', 'Kompot'])
  await expect.element(page.getByText('Składniki na cały dzień')).toBeVisible()
})

test('the buffet’s work stands there as soon as it comes, and a slow answer doesn’t take it away', async () => {
  const ribs = page.getByRole('checkbox', { name: 'Wydane: Żeberka' })
  // A minute is longer than the checks wait, so the day counts as unanswered until the faults are
  // cleared.
  await simulate('/fault', { path: '/prep/day', delay: 60_000 })
  await openPage('kitchen')
  await expect.element(tick('Zupa rybna')).toBeVisible()
  await expect.element(ribs).not.toBeInTheDocument()
  await simulate('/clear')
  await expect.element(ribs).toBeVisible()

  // The new task arrives while the day's answer is held back again; the ribs that were already
  // read have to stay.
  await simulate('/fault', { path: '/prep/day', delay: 60_000 })
  await plan({ name: 'Kompot', station: 'kitchen' })
  await expect.element(tick('Kompot')).toBeVisible()
  await expect.element(ribs).toBeVisible()
  await simulate('/clear')
})

test('what couldn’t be read doesn’t look as if there were nothing to do', async () => {
  // No number of times is given, so the three lists stay unreadable until the faults are cleared.
  for (const path of ['/prep/day', '/prep/templates', '/prep/dishes']) {
    await simulate('/fault', { path, status: 409, error: 'BOOM' })
  }
  await openPage('manager')
  const unread = (what: RegExp) =>
    page.getByRole('alert').filter({ hasText: 'Nie udało się wczytać' }).filter({ hasText: what })
  await expect.element(unread(/Bufet/)).toBeVisible()
  await button('Dodaj pozycję').click()
  await expect.element(dialog.getByText('Nie udało się wczytać: Co przygotować')).toBeVisible()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await page.getByRole('tab', { name: 'Szablon' }).click()
  await expect.element(unread(/Szablon/)).toBeVisible()
  // An unread template must not pass for an empty one.
  await expect.element(page.getByText(/^Szablon jest pusty/)).not.toBeInTheDocument()

  await simulate('/clear')
  await unread(/Szablon/)
    .getByRole('button')
    .click()
  await expect.element(button('Edytuj: Bulion drobiowy')).toBeVisible()
  await page.getByRole('tab', { name: /^Dziś/ }).click()
  // Retry was pressed for the template alone, yet the buffet's work has to be back as well.
  await expect.element(page.getByRole('checkbox', { name: 'Wydane: Żeberka' })).toBeVisible()
})

test('what nobody will eat is written off once, however often the answer is lost', async () => {
  await openPage('kitchen')
  await button('Spisz resztę: Bigos staropolski').click()
  await field('Ilość').fill('6')
  // With the reason emptied, the write-off goes out with a standard comment, as the body below
  // shows.
  await field('Co się stało?').fill('')
  await simulate('/fault', { path: '/writeoffs', method: 'POST', lose: true })
  await save()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await save()
  await expect.element(dialog).not.toBeInTheDocument()
  // Six portions taken off once leave 20; a second booking would have left 14.
  await expect.element(page.getByText('zostało: 20 porcji')).toBeVisible()
  expect((await bodies('POST /writeoffs')).at(-1)).toEqual({
    type: 'waste',
    targetKind: 'menu_item',
    targetId: 'bigos-staropolski',
    quantity: 6,
    comment: 'Niesprzedana reszta',
  })
})
