/*
 * Drives the schedule page in a real browser against a simulated server, as an owner would use it.
 * A test opens a prepared week, acts through buttons, drags and forms, then checks the page, the
 * notices or the requests that reached the server. `simulate` makes answers fail or get lost and
 * plays a colleague's live event. Server state, live channel and notices are shared, so they are
 * put back before each test.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { addDays, deviceDay, mondayOf } from '@/core/time/days'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { printedWindow } from '../../tests/screens/printedWindow'
import { requestsTo, simulate } from '../../tests/screens/world'
import type { ScheduleState } from './records'
import SchedulePage from './SchedulePage.vue'

/** Nobody has planned anything for it yet, whatever day it is today. */
const week = addDays(mondayOf(deviceDay()), 14)
/**
 * Both ends are included: Monday and the six days after it.
 */
const query = `?from=${week}&to=${addDays(week, 6)}`
/**
 * These serve both as days added to `week` and as positions of the cells in a row.
 */
const [monday, tuesday, friday] = [0, 1, 4]

// The old connection is closed before the server is reset. Notices live in a module, so those of
// the test before would otherwise be read by `told`.
beforeEach(async () => {
  await page.viewport(1280, 1800)
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
})
afterAll(() => liveChannel.disconnect())

/** The week with an evening shift of Piotr's on Friday, which the crew knows already. */
async function openWeek() {
  await signInAs('owner')
  liveChannel.connect()
  // The channel has to be up before a test plays an event, or the page would miss it.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const { people } = await apiCall<ScheduleState>(`/schedule${query}`)
  const userId = people.find(({ name }) => name === 'Piotr')?.userId
  // From 15:00 to 23:00, in minutes of the day.
  const evening = { day: addDays(week, friday), skill: 'kitchen', also: [], start: 900, end: 1380 }
  // Stored before the page is rendered, so that its first reading already holds the shift.
  await apiCall(`/schedule/shifts${query}`, { method: 'POST', body: { ...evening, userId } })
  await renderScreen(SchedulePage, { path: `/schedule?day=${week}` })
  await expect.element(shift('Piotr', friday)).toBeVisible()
}

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const dialog = (name: string) => page.getByRole('dialog', { name })
const row = (name: string) =>
  page.getByRole('row').filter({ has: page.getByText(name, { exact: true }) })
const cell = (name: string, weekday = 0) => row(name).getByRole('gridcell').nth(weekday)
/**
 * A digit, a dash and a digit, as in "15:00–23:00", tell a shift's button from others in the cell.
 */
const shift = (name: string, weekday: number) =>
  cell(name, weekday).getByRole('button', { name: /\d–\d/ })
/**
 * All notices in one text, so an empty text means that none was given.
 */
const told = () => notices.value.map(({ text }) => String(text)).join(' ')

/**
 * Counts the calls so far; tests compare it with an earlier count.
 */
const requests = async (call: string) => (await requestsTo(call)).length

test('a week is arranged, put right by hand, published and printed', async () => {
  await openWeek()
  await button('Ułóż').click()
  await expect.poll(told).toMatch(/^Grafik ułożony/)
  // Dropping it on the row of open shifts takes Piotr off it. Arranging may have left other open
  // shifts there that day, hence `first()` below.
  await userEvent.dragAndDrop(shift('Piotr', friday), cell('Do obsadzenia', friday))
  await expect.element(shift('Do obsadzenia', friday).first()).toBeVisible()
  await expect.element(shift('Piotr', friday)).not.toBeInTheDocument()

  await button('Opublikuj').click()
  const question = dialog('Opublikuj')
  await expect.element(question).toHaveTextContent(/obsady\./)
  // The page's button has the same name as the dialog's, so this one is sought within the dialog.
  await question.getByRole('button', { name: 'Opublikuj' }).click()
  // The number and the Polish word forms depend on how many are told, so the pattern leaves them
  // open.
  await expect.poll(told).toMatch(/Grafik opublikowany\. \d+\sos\S+ dosta\S+ powiadomienie/)
  await expect.element(page.getByText(/w szkicu$/)).not.toBeInTheDocument()

  await button('Drukuj / PDF').click()
  const paper = printedWindow().document
  await expect.poll(() => paper.querySelector('.st')?.textContent).toMatch(/^Opublikowano/)
  expect(paper.querySelectorAll('.gr tbody tr').length).toBeGreaterThan(10)
})

test('where nobody has said how many people are needed, nothing passes for arranged', async () => {
  await openWeek()
  await apiCall(`/schedule/demand${query}`, { method: 'PUT', body: { rows: [] } })
  await button('Ułóż').click()
  await expect.element(dialog('Plan obsady')).toBeVisible()
  // Checked once the dialog is there, when the click has had its effect; before that, silence
  // would prove nothing.
  expect(told()).toBe('')
})

test('a shift is dragged only to where it can be; what has been worked can only be looked at', async () => {
  await openWeek()
  // Taken after the week is prepared, so that only the two drags could raise it.
  const before = await requests('PATCH /schedule')
  await userEvent.dragAndDrop(shift('Piotr', friday), cell('Olga', friday))
  // A button outside the grid is no place for a shift, either.
  await userEvent.dragAndDrop(shift('Piotr', friday), button('Opublikuj'))
  await expect.poll(told).toMatch(/^Właściciel bierze zmiany sam/)
  expect(await requests('PATCH /schedule')).toBe(before)
  // The week starts two weeks after the current one, so four weeks back is two weeks before it,
  // whatever day it is today.
  for (let weeks = 0; weeks < 4; weeks++) await button('Poprzedni okres').click()
  await expect.element(page.getByText('Ten okres już minął')).toBeVisible()
  await page.getByRole('gridcell').getByRole('button', { name: /\d–\d/ }).first().click()
  const form = dialog('Edytuj zmianę')
  await expect.element(form.getByRole('button', { name: 'Zamknij' })).toBeVisible()
  await expect.element(form.getByRole('button', { name: 'Zapisz' })).not.toBeInTheDocument()
})

test('a shift stays where it was put although no answer comes', async () => {
  await openWeek()
  const read = await requests('GET /schedule')
  // `lose` withholds the answer although the change itself is carried out, which the second look
  // at Monday below confirms.
  await simulate('/fault', { path: '/schedule/shifts', method: 'PATCH', lose: true })
  await userEvent.dragAndDrop(shift('Piotr', friday), cell('Piotr', monday))
  await expect.element(shift('Piotr', monday)).toBeVisible()
  // Once nobody answers, it is looked up.
  await expect.poll(() => requests('GET /schedule')).toBeGreaterThan(read)
  // Until the grid has finished reading, Monday could still show just what was dropped there. The
  // check after this one sees what the server has.
  await expect.element(page.getByRole('grid')).toHaveAttribute('aria-busy', 'false')
  await expect.element(shift('Piotr', monday)).toBeVisible()
  await expect.element(page.getByText('Serwer morenty')).not.toBeInTheDocument()
})

test('a shift goes back when the server refuses, and the page says why', async () => {
  await openWeek()
  const refusal = { status: 409, error: 'SCHEDULE_SHIFT_STARTED' }
  // The spread adds status and error, so the server answers with a refusal instead of staying
  // silent.
  await simulate('/fault', { path: '/schedule/shifts', method: 'PATCH', ...refusal })
  await userEvent.dragAndDrop(shift('Piotr', friday), cell('Piotr', monday))
  await expect.element(page.getByText('Ta zmiana już się zaczęła')).toBeVisible()
  await expect.element(shift('Piotr', friday)).toBeVisible()
})

test('somebody falls ill, and whoever can come is asked', async () => {
  await openWeek()
  // The cell also holds the shift's button, so the exact point decides what is hit. It depends on
  // the layout and the viewport set above.
  await cell('Piotr', friday).click({ position: { x: 60, y: 54 } })
  await page.getByRole('listitem').getByText('L4').click()
  const search = dialog('Znajdź zastępstwo')
  await expect.element(search.getByText('Wcześniej: Piotr')).toBeVisible()
  await search.getByRole('button', { name: /^Zapytaj/ }).click()
  await expect.element(search).not.toBeInTheDocument()
  // The shift is now open and waits for an answer, while Piotr's own cell keeps the sick leave.
  await expect.element(shift('Do obsadzenia', friday)).toHaveTextContent(/Czekamy na odpowiedź/)
  await expect.element(cell('Piotr', friday)).toHaveTextContent('L4')
})

test('a colleague’s change of the same shift isn’t taken back by an open form', async () => {
  await openWeek()
  // The id comes from the button's `data-shift`. It has to be renamed: a constant called `shift`
  // would hide the helper used on this very line.
  const { shift: id } = (shift('Piotr', friday).element() as HTMLElement).dataset
  await shift('Piotr', friday).click()
  const form = dialog('Edytuj zmianę')
  await form.getByLabelText('Do').fill('22:00')
  // The colleague moves it to Tuesday and to 14:00 (840), while the form has only the end changed.
  const body = { day: addDays(week, tuesday), start: 840 }
  await apiCall(`/schedule/shifts/${id}${query}`, { method: 'PATCH', body })
  await simulate('/event', { type: 'schedule.changed', data: { by: 'marek' } })
  // The untouched field takes the colleague's value. Waiting for it makes sure the event has
  // arrived before saving.
  await expect.element(form.getByLabelText('Od')).toHaveValue('14:00')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(shift('Piotr', tuesday)).toHaveTextContent('14:00–22:00')
  // Only the changed field is sent, 22:00 as 1320. A day or start in the body would undo the
  // colleague's move.
  expect((await requestsTo('PATCH /schedule')).at(-1)?.body).toEqual({ end: 1320 })
})

test('a shift that was changed or deleted without an answer isn’t called failed', async () => {
  await openWeek()
  await shift('Piotr', friday).click()
  const form = dialog('Edytuj zmianę')
  await form.getByLabelText('Do').fill('21:00')
  // No method is named, so the fault covers both the saving and the deleting below.
  await simulate('/fault', { path: '/schedule/shifts', lose: true })
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form).not.toBeInTheDocument()
  await expect.element(shift('Piotr', friday)).toHaveTextContent('–21:00')

  await shift('Piotr', friday).click()
  await form.getByRole('button', { name: 'Usuń' }).click()
  await dialog('Usunąć zmianę?').getByRole('button', { name: 'Usuń' }).click()
  await expect.element(form).not.toBeInTheDocument()
  await expect.element(shift('Piotr', friday)).not.toBeInTheDocument()
})

test('a new shift whose answer was lost is sent again as it was, and stands there once', async () => {
  await openWeek()
  await cell('Do obsadzenia', monday).click()
  const form = dialog('Nowa zmiana')
  await form.getByLabelText('Od').fill('22:00')
  // Equal ends are questioned by the form, while 22:00 to 02:00 passes as a shift over midnight.
  await form.getByLabelText('Do').fill('22:00')
  await expect.element(form.getByText('Zmiana może trwać')).toBeVisible()
  await form.getByLabelText('Do').fill('02:00')
  await simulate('/fault', { path: '/schedule/shifts', method: 'POST', lose: true })
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  // Only the fault is lifted. The form is still open with its values, so the second save repeats
  // the first.
  await simulate('/clear')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form).not.toBeInTheDocument()
  // Counting the elements would reveal a second copy, in case the server had stored the shift both
  // times.
  await expect.poll(() => shift('Do obsadzenia', monday).elements()).toHaveLength(1)
  await expect.element(shift('Do obsadzenia', monday)).toHaveTextContent('22:00–02:00')
})

test('what a colleague changes after a publication without an answer is published, too', async () => {
  await openWeek()
  const publish = async () => {
    await button('Opublikuj').click()
    await dialog('Opublikuj').getByRole('button', { name: 'Opublikuj' }).click()
  }
  await simulate('/fault', { path: '/schedule/publish', lose: true })
  await publish()
  // The exact text: without an answer the page can't say how many people were told.
  await expect.poll(told).toBe('Grafik opublikowany.')
  await simulate('/clear')

  const { shift: id } = (shift('Piotr', friday).element() as HTMLElement).dataset
  const body = { end: 1320 }
  await apiCall(`/schedule/shifts/${id}${query}`, { method: 'PATCH', body })
  await simulate('/event', { type: 'schedule.changed', data: { by: 'marek' } })
  // Publishing waits until the page shows the colleague's change, so that the second publication
  // is made with it in view.
  await expect.element(shift('Piotr', friday)).toHaveTextContent('–22:00')
  await publish()
  // Asks the server itself, since the page might show a publication that wasn't stored.
  const stored = async () => (await apiCall<ScheduleState>(`/schedule${query}`)).shifts
  await expect
    .poll(async () => (await stored()).some(({ changedAfterPublish }) => changedAfterPublish))
    .toBe(false)
})
