/*
 * Drives the workday page in a browser against a simulated server that is reset before each test.
 * The tests sign in as a manager, act through buttons and dialogs, and read the same sheet through
 * apiCall for values they can't know beforehand, such as the business day or who has a record.
 * Results are checked on the screen, in the month's timesheet and in the requests that were sent.
 * The live channel is shared by the whole module, so it has to be closed between tests.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { addDays } from '@/core/time/days'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { WorkdaySheet, WorktimeTimesheet } from './records'
import WorkdayPage from './WorkdayPage.vue'

beforeEach(async () => {
  await page.viewport(412, 892)
  // Closed before the reset, so that a connection opened by the test before doesn't reach into
  // this one.
  liveChannel.disconnect()
  await simulate('/reset')
})
// No beforeEach follows the last test, so its connection is closed here.
afterAll(() => liveChannel.disconnect())

const button = (name: string | RegExp) => page.getByRole('button', { name })
const row = (name: string) =>
  page.getByRole('listitem').filter({ has: page.getByText(name, { exact: true }) })
const dialog = (name: string) => page.getByRole('dialog', { name })

async function openDay() {
  await renderScreen(WorkdayPage, { path: '/workday' })
  await expect.element(row('Kasia')).toBeVisible()
  // Asked without a day, the server names its own business day, which past midnight may be the
  // date before the device's.
  return apiCall<WorkdaySheet>('/worktime/day')
}

/**
 * Waits until the dialog is gone, so that a second correction can't start while the first is still
 * being saved.
 */
async function correct(name: string, field: 'Początek' | 'Koniec', time: string) {
  await row(name)
    .getByRole('button', { name: new RegExp(`^${field}`) })
    .click()
  const form = dialog(name)
  await form.getByLabelText(field).fill(time)
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form).not.toBeInTheDocument()
}

test('hours that are set right are what the month sums, past midnight too', async () => {
  await signInAs('manager')
  const { businessDay } = await openDay()
  const day = addDays(businessDay, -1)
  await button('Poprzedni dzień').click()
  const { rows } = await apiCall<WorkdaySheet>('/worktime/day', { query: { day } })
  // A shiftId marks somebody with a record, whose hours can be corrected and then summed.
  const { userId = '', userName = '' } = rows.find(({ shiftId }) => shiftId) ?? {}
  // 01:20 isn't after the evening arrival, so it is taken as the next day's. 17:05 to 01:20 is 8 h
  // 15 min, the 8.25 expected below.
  await correct(userName, 'Koniec', '01:20')
  await correct(userName, 'Początek', '17:05')
  await expect.element(row(userName)).toHaveTextContent(/Początek poprawił\(a\): Marek/)
  await button('Zatwierdź dzień').click()
  await expect.element(page.getByText(/^Zatwierdził\(a\): Marek/)).toBeVisible()

  // The month of the corrected day, which on the first of a month isn't the current one.
  const query = { month: day.slice(0, 7) }
  const { staff } = await apiCall<WorktimeTimesheet>('/worktime/timesheet', { query })
  const days = staff.find((one) => one.userId === userId)?.days
  expect(days?.find((one) => one.day === day)).toMatchObject({
    hours: 8.25,
    adjusted: true,
    approved: true,
  })
})

test('a time that a colleague has set meanwhile isn’t overwritten unasked', async () => {
  await signInAs('manager')
  liveChannel.connect()
  // The colleague's change reaches the open page over this channel, so it must be connected before
  // anything is changed.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const { businessDay } = await openDay()
  const day = addDays(businessDay, -1)
  await button('Poprzedni dzień').click()
  const { rows } = await apiCall<WorkdaySheet>('/worktime/day', { query: { day } })
  const { userId = '', userName = '' } = rows.find(({ shiftId }) => shiftId) ?? {}
  await row(userName)
    .getByRole('button', { name: /^Początek/ })
    .click()
  const form = dialog(userName)
  await form.getByLabelText('Początek').fill('16:10')
  // Without an offset the text is read on the device's clock, as correctedMoment reads it.
  const at = new Date(`${day}T16:40`).toISOString()
  await apiCall('/worktime/adjust', { method: 'POST', body: { userId, field: 'in', at, day } })
  // The row must show the colleague's time before the form is saved; otherwise there would be no
  // conflict to ask about.
  await expect.element(row(userName)).toHaveTextContent('16:40')
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await button('Weź zapisane').click()
  await expect.element(form).not.toBeInTheDocument()
  await expect.element(row(userName)).toHaveTextContent('16:40')
})

test('a day that can’t be read gives way to the one before, and nobody is marked on it', async () => {
  await signInAs('manager')
  await openDay()
  // Set after the first reading, so that today's sheet is there to return to.
  await simulate('/fault', { path: '/worktime/day', method: 'GET', status: 500, error: 'INTERNAL' })
  await button('Poprzedni dzień').click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(page.getByRole('heading', { name: 'Dzisiaj' })).toBeVisible()
  await expect.element(row('Kasia')).toBeVisible()
})

test('somebody leaves once, at the minute of the first tap, though its answer was lost', async () => {
  await signInAs('manager')
  await openDay()
  await simulate('/fault', { path: '/worktime/left', method: 'POST', lose: true })
  await row('Kasia').getByRole('button', { name: 'Wyjście' }).click()
  await page.getByText('Teraz', { exact: true }).click()
  // Once nobody answers, it is looked up.
  await expect.element(row('Kasia')).not.toHaveTextContent('w pracy')
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
  const keys = (await requestsTo('POST /worktime/left')).map(
    ({ headers }) => headers['idempotency-key'],
  )
  // One distinct key means that repeated requests were the same write to the server; no request at
  // all would give 0.
  expect(new Set(keys).size).toBe(1)
})
