/*
 * Opens the staffing balance from the schedule page's menu, against a simulated server. One test
 * fills a month with open shifts and reads the advice, another makes a month unreadable, and the
 * last looks at the menu as a manager. The server is reset before each test, so the seeded shifts
 * don't add up.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel } from '@/core/live/channel'
import { addDays, monthRangeOf } from '@/core/time/days'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { ScheduleState } from '../records'
import SchedulePage from '../SchedulePage.vue'

/**
 * A locator is looked up anew at every use, so it can be shared before any dialog exists.
 */
const balance = page.getByRole('dialog', { name: 'Bilans etatów' })

beforeEach(async () => {
  await page.viewport(1280, 1800)
  liveChannel.disconnect()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

async function openBalance() {
  await page.getByRole('button', { name: 'Więcej', exact: true }).click()
  await page.getByText('Bilans etatów').click()
}

/** The month after the next: nobody has planned anything for it yet. */
async function emptyMonth() {
  // The month is counted from the server's day, not the browser's. From 20 January it goes to 1
  // February, then to 1 March.
  const { today } = await apiCall<ScheduleState>('/schedule')
  const next = addDays(monthRangeOf(today).to, 1)
  return addDays(monthRangeOf(next).to, 1)
}

test('the owner reads whom the venue lacks, and gets to whoever has hours to spare', async () => {
  await signInAs('owner')
  const from = await emptyMonth()
  // 27 shifts of 16 hours (480 to 1440) make the 432 hours expected below.
  for (let day = 0; day < 27; day++) {
    const body = { skill: 'courier', also: [], start: 480, end: 1440, userId: null }
    // 28 days fit into any month, even February.
    const period = `from=${from}&to=${addDays(from, 27)}`
    await apiCall(`/schedule/shifts?${period}`, {
      method: 'POST',
      body: { ...body, day: addDays(from, day) },
    })
  }
  // The eleventh lies far enough inside that its week can't begin in the month before.
  await renderScreen(SchedulePage, { path: `/schedule?day=${addDays(from, 10)}` })
  await openBalance()
  await expect.element(balance.getByText(/(dzień|dni) nie/)).toBeVisible()
  await expect
    .element(balance.getByRole('region', { name: 'Kurier' }))
    .toHaveTextContent(/bez obsady: 432 h/)
  // Which month it is depends on the day the test runs, so either 2 or 3 people will do.
  await expect.element(balance.getByText(/^Kurier: potrzeba jeszcze [23]\sosób/)).toBeVisible()
  await balance.getByRole('button', { name: /^Kuba/ }).click()
  await expect.element(balance).not.toBeInTheDocument()
  await expect.element(page.getByRole('dialog', { name: 'Kuba' })).toBeVisible()
})

test('a month that can’t be read leaves the one before, and says why', async () => {
  await signInAs('owner')
  await renderScreen(SchedulePage, { path: '/schedule' })
  await openBalance()
  const month = balance.getByText(/^\S+ 20\d\d$/)
  await expect.element(balance.getByText(/^Pełny etat/)).toBeVisible()
  // Read once the balance is there, to compare with after the failed step and after the successful
  // one.
  const before = month.element().textContent
  await simulate('/fault', { path: '/schedule/balance', status: 403, error: 'SCHEDULE_OWNER_ONLY' })
  await balance.getByRole('button', { name: 'Następny miesiąc' }).click()
  await expect.element(balance.getByText('To widzi tylko właściciel')).toBeVisible()
  await expect.element(month).toHaveTextContent(before ?? '')
  await simulate('/clear')
  await balance.getByRole('button', { name: 'Następny miesiąc' }).click()
  await expect.element(month).not.toHaveTextContent(before ?? '')
})

test('what the balance says of people is the owner’s alone', async () => {
  await signInAs('manager')
  await renderScreen(SchedulePage, { path: '/schedule' })
  await page.getByRole('button', { name: 'Więcej', exact: true }).click()
  // This entry proves that the menu is open; otherwise the missing one below would prove nothing.
  await expect.element(page.getByText('Plan obsady')).toBeVisible()
  await expect.element(page.getByText('Bilans etatów')).not.toBeInTheDocument()
})
