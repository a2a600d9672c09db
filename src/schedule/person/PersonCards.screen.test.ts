/*
 * Plays through the card of a person on the rendered schedule page, against a simulated server.
 * Each test opens the card by the name in its row, acts as a manager or an owner would, and then
 * checks either the screen or the state that the API returns. The simulated world and the list of
 * notices are shared, so both are put back before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import type { VenueRole } from '@/core/session/roles'
import { addDays, deviceDay } from '@/core/time/days'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { ScheduleState } from '../records'
import SchedulePage from '../SchedulePage.vue'

beforeEach(async () => {
  await page.viewport(1280, 1800)
  await simulate('/reset')
  // The list lives in a module and outlasts a test. `told` joins all its texts, so an older notice
  // would stand in front and break a match that begins with `^`.
  notices.value = []
})

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const told = () => notices.value.map(({ text }) => String(text)).join(' ')
const state = () => apiCall<ScheduleState>('/schedule')
/**
 * Asks the server anew on each call, so that a check sees what was saved and not what the dialog
 * still shows.
 */
const personOf = async (name: string) => (await state()).people.find((one) => one.name === name)

async function openPerson(as: VenueRole, name: string) {
  await renderScreen(SchedulePage, { as, path: '/schedule' })
  await page
    .getByRole('rowheader')
    .getByRole('button', { name: new RegExp(`^${name}`) })
    .click()
}

test('a manager takes somebody out of the schedule, and their shifts go to others', async () => {
  await openPerson('manager', 'Piotr')
  const dialog = page.getByRole('dialog', { name: 'Piotr' })
  await expect.element(dialog.getByText('Etat 1/1')).toBeVisible()
  await expect.element(dialog.getByRole('textbox', { name: 'Stawka' })).not.toBeInTheDocument()
  // Read before the change, because afterwards the count is 0 and the number to expect in the
  // question and the notice would be gone.
  const before = await personOf('Piotr')
  await dialog.getByRole('checkbox', { name: 'Pracuje w grafiku' }).click()
  await expect
    .element(
      dialog.getByRole('checkbox', { name: new RegExp(`${before?.futureShifts}\\sprzyszł`) }),
    )
    .toBeChecked()
  await button('Zapisz').click()
  await expect.element(dialog).not.toBeInTheDocument()
  // `\s` also matches a no-break space between the number and its word.
  await expect.poll(told).toMatch(new RegExp(`^${before?.futureShifts}\\szmian`))
  expect(await personOf('Piotr')).toMatchObject({ inSchedule: false, futureShifts: 0 })
})

test('two people who plan the same person lose nothing that the other has set', async () => {
  await openPerson('manager', 'Piotr')
  const id = (await personOf('Piotr'))?.userId
  const skills = ['kitchen', 'waiter']
  // Saved behind the open dialog, which was filled before this. That makes the two versions
  // collide when the dialog is saved.
  await apiCall(`/schedule/people/${id}`, { method: 'PATCH', body: { skills, inSchedule: false } })
  await page.getByRole('dialog').getByRole('button', { name: 'Bar' }).last().click()
  await button('Zapisz').click()
  await button('Zostaw moje').click()
  // The skills were changed on both sides, so the dialog's choice wins and "waiter" is dropped.
  // `inSchedule` was changed only by the other side and stays false, although the dialog was
  // opened before that.
  await expect
    .poll(() => personOf('Piotr'))
    .toMatchObject({ skills: ['kitchen', 'bar'], inSchedule: false })
})

test('the owner plans a leave from the schedule and looks for who comes instead', async () => {
  await openPerson('owner', 'Piotr')
  const today = deviceDay()
  // On a Sunday their next shift stands in the week to come.
  const soon = `/schedule?from=${addDays(today, 1)}&to=${addDays(today, 7)}`
  const { shifts, people } = await apiCall<ScheduleState>(soon)
  const id = people.find(({ name }) => name === 'Piotr')?.userId
  // The leave below begins and ends on this shift's day, so it is sure to hit a shift that then
  // needs a substitute.
  const shift = shifts.find(({ userId }) => userId === id)
  await page
    .getByLabelText('Pierwszy dzień')
    .last()
    .fill(shift?.day ?? '')
  await page
    .getByLabelText('Ostatni dzień')
    .last()
    .fill(shift?.day ?? '')
  await button('Dodaj urlop').click()
  await page.getByRole('status').getByRole('button', { name: 'Znajdź zastępstwo' }).click()
  const search = page.getByRole('dialog', { name: 'Znajdź zastępstwo' })
  await expect.element(search.getByText('Wcześniej: Piotr')).toBeVisible()
  // A leave planned from here must not save the person's staff record along with it.
  expect(await requestsTo('PUT /venue/staff')).toEqual([])
})

test('of an owner the schedule only says how to reach them', async () => {
  await openPerson('owner', 'Olga')
  const dialog = page.getByRole('dialog', { name: 'Olga' })
  await expect.element(dialog.getByRole('button', { name: 'Zamknij' })).toBeVisible()
  await expect.element(button('Zapisz')).not.toBeInTheDocument()
  await expect.element(dialog.getByText('Pracuje w grafiku')).not.toBeInTheDocument()
})
