/*
 * Walks through the pages of the opening hours step, from days and times over a break and the last
 * order to the summary, and compares what is stored with what was answered. Saving touches two
 * places, the weekly hours and the venue's own settings, so a failure between them must be mended
 * by a second try. The other tests leave in the middle and come back, or let a colleague change a
 * day before the owner finishes.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { OpeningHours } from '../hours/records'
import HoursStep from './HoursStep.vue'

beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
})

const next = page.getByRole('button', { name: 'Dalej' })
const finish = page.getByRole('button', { name: 'Zapisz i zakończ' })

test('a week with a break is stored whole, also when the first try stopped half-way', async () => {
  const { router } = await renderScreen(HoursStep, { as: 'owner' })
  // All days but Sunday remain, which is why six days are counted below.
  await page.getByRole('button', { name: 'Niedziela' }).click()
  await page.getByRole('textbox', { name: 'Zamykamy o' }).fill('21:30')
  await next.click()
  await page.getByRole('checkbox', { name: 'Robimy przerwę' }).click()
  // The break is proposed from 15:00, so an end at 14:00 comes before its beginning and the page
  // can't be left.
  await page.getByRole('textbox', { name: 'Przerwa do' }).fill('14:00')
  await userEvent.tab()
  await expect.element(next).toBeDisabled()
  await expect.element(page.getByText('Nieprawidłowy przedział godzin')).toBeVisible()
  await page.getByRole('textbox', { name: 'Przerwa do' }).fill('17:00')
  await userEvent.tab()
  await next.click()
  await page.getByRole('button', { name: '45 min' }).click()
  await next.click()
  // The break lies within 10:00 to 21:30, so the day is split in two: up to 15:00 and again from
  // 17:00.
  const monday = page.getByRole('row', { name: /Poniedziałek/ })
  await expect.element(monday).toHaveTextContent('10:00–15:00, 17:00–21:30')

  // The last order time is stored by this request and the hours by another one, so one can be
  // stored while the other is refused.
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 500, times: 1 })
  await finish.click()
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  await finish.click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  const { weekly } = await apiCall<OpeningHours>('/venue/hours')
  // Six open days with two intervals each; a second try that added to the week instead of
  // replacing it would give more.
  expect(weekly).toHaveLength(12)
  expect(weekly.slice(0, 2)).toEqual([
    { dayOfWeek: 0, opensAt: '10:00', closesAt: '15:00' },
    { dayOfWeek: 0, opensAt: '17:00', closesAt: '21:30' },
  ])
  expect(await apiCall('/venue')).toMatchObject({ lastOrderKitchenMin: 45 })
})

test('whoever leaves goes on with the page where they were', async () => {
  const screen = await renderScreen(HoursStep, { as: 'owner' })
  await next.click()
  // Two presses lead from the first page to the third, and the page itself has to be remembered,
  // not just the answers.
  await next.click()
  await screen.unmount()
  await renderScreen(HoursStep, { as: 'owner' })
  await expect.element(page.getByText('Krok 3 / 4')).toBeVisible()
})

test('a day that a colleague changes meanwhile stays as they left it', async () => {
  const { router } = await renderScreen(HoursStep, { as: 'owner' })
  await page.getByRole('button', { name: 'Niedziela' }).click()
  // Waiting for each page number keeps a press from landing on the page before.
  for (const count of [2, 3, 4]) {
    await next.click()
    await expect.element(page.getByText(`Krok ${count} / 4`)).toBeVisible()
  }
  const { weekly } = await apiCall<OpeningHours>('/venue/hours')
  const lunch = { dayOfWeek: 0, opensAt: '12:00', closesAt: '15:00' }
  const changed = weekly.map((day) => (day.dayOfWeek === 0 ? lunch : day))
  // This replaces the whole week, so the other days are sent along as they were read.
  await apiCall('/venue/hours', { method: 'PUT', body: { weekly: changed } })

  await finish.click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  const stored = await apiCall<OpeningHours>('/venue/hours')
  // Sunday is gone as the owner wished, Monday keeps the colleague's lunch hours, and each of the
  // six days has one interval. Storing the owner's week as a whole would have overwritten Monday.
  expect(stored.weekly).toHaveLength(6)
  expect(stored.weekly.slice(0, 2)).toEqual([
    lunch,
    { dayOfWeek: 1, opensAt: '10:00', closesAt: '23:00' },
  ])
})
