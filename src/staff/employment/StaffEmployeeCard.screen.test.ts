/*
 * Runs the employment card in a real browser against a simulated server. Each test starts from a
 * reset world with an owner signed in, works the form by its Polish labels, and then compares what
 * was sent with what is stored. Calls that go straight to the API while the card is open play the
 * second owner, and simulated faults play a failing connection.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { addDays } from '@/core/time/days'
import type { ScheduleState } from '@/schedule/records'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { EmploymentCard, StaffMember } from '../records'
import StaffEmployeeCard from './StaffEmployeeCard.vue'

let piotr: string

beforeEach(async () => {
  await page.viewport(420, 2600)
  await simulate('/reset')
  await signInAs('owner')
  const people = await apiCall<StaffMember[]>('/venue/staff')
  // Looked up again after the reset; without a match the id is empty and the card paths lead to
  // nobody.
  piotr = people.find(({ firstName }) => firstName === 'Piotr')?.userId ?? ''
})

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const storedCard = () => apiCall<EmploymentCard>(`/venue/staff/${piotr}/card`)
/**
 * Writes past the open form and sends no editVersion, so the form is left holding an older card.
 */
const change = (body: object) => apiCall(`/venue/staff/${piotr}/card`, { method: 'PUT', body })
const saves = async () => (await requestsTo('PUT /venue/staff')).map(({ body }) => body)

async function openCard(props: Record<string, unknown> = {}) {
  const screen = await renderScreen(StaffEmployeeCard, {
    props: { modelValue: true, personId: piotr, name: 'Piotr', ...props },
  })
  return screen
}

const rate = page.getByRole('textbox', { name: 'Stawka' })

test('a raise from next month on is agreed, and can be dropped again', async () => {
  const screen = await openCard()
  const { today } = await storedCard()
  const day = addDays(today, 30)
  await rate.fill('45,5')
  await page.getByLabelText('Obowiązuje od').fill(day)
  await button('Zapisz').click()
  // Waiting for the event makes sure the save is through before its request is read.
  await expect.poll(() => screen.emitted('saved')).toEqual([[0]])
  // Only the changed part travels, with the version the card was opened at; the typed "45,5" has
  // become the number 45.5.
  expect(await saves()).toEqual([
    { terms: expect.objectContaining({ hourlyRate: 45.5, validFrom: day }), editVersion: 1 },
  ])

  // Closing and unmounting makes the next card read the planned terms from the server instead of
  // keeping them from the form.
  await screen.rerender({ modelValue: false })
  await screen.unmount()
  await openCard()
  const planned = page.getByRole('list', { name: 'Zaplanowane zmiany' })
  await expect.element(planned).toHaveTextContent(/45,5 zł/)
  await planned.getByRole('button', { name: /^Usuń zaplanowaną zmianę/ }).click()
  await button('Usuń').click()
  await expect.element(planned).not.toBeInTheDocument()
  expect((await storedCard()).planned).toEqual([])
})

test('two owners at one card: what only one of them changed is kept, the rest is asked about', async () => {
  await openCard()
  await button('Bar').last().click()
  await change({ period: { workFrom: '2026-05-01', workUntil: null } })
  await button('Zapisz').click()
  await expect.poll(storedCard).toMatchObject({
    skills: ['kitchen', 'bar'],
    workFrom: '2026-05-01',
  })
  // The direct write has used the same method and path, so the form's request is the last one. It
  // carries version 2, which that write has led to, and leaves out the period the form never
  // touched.
  expect((await saves()).at(-1)).toEqual({ skills: ['kitchen', 'bar'], editVersion: 2 })
})

test('a rate that two owners have set is one of both, and whose is said', async () => {
  await openCard()
  const { current, today } = await storedCard()
  await rate.fill('50')
  // Terms are one part of the card, so a different rate on each side is enough to make the two
  // owners' changes collide.
  await change({ terms: { ...current, validFrom: today, hourlyRate: 44 } })
  await button('Zapisz').click()
  const question = page.getByRole('dialog').filter({ hasText: '44 zł/godz.' }).last()
  await expect.element(question).toHaveTextContent(/Olga/)
  // Cancelling settles nothing: the field keeps 50, the server keeps 44, and the next save has to
  // ask again.
  await question.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(rate).toHaveValue('50,00')
  expect(await storedCard()).toMatchObject({ current: { hourlyRate: 44 } })
  await button('Zapisz').click()
  await button('Zostaw moje').click()
  await expect.poll(storedCard).toMatchObject({ current: { hourlyRate: 50 } })
})

test('dropping planned terms doesn’t take another owner’s changes back', async () => {
  const { current, today } = await storedCard()
  // Terms that start nine days from now are planned, so the current rate stays as it is until
  // then.
  await change({ terms: { ...current, validFrom: addDays(today, 9), hourlyRate: 60 } })
  await openCard()
  await rate.fill('47')
  // Comes after the rate was typed, so dropping the planned terms happens with an unsaved 47 in
  // the form and newer skills on the server.
  await change({ skills: ['kitchen', 'waiter'] })
  await button(/^Usuń zaplanowaną zmianę/).click()
  await button('Usuń').click()
  await expect.element(button('Usuń')).not.toBeInTheDocument()
  await expect.element(rate).toHaveValue('47,00')
  await button('Zapisz').click()
  await expect.poll(storedCard).toMatchObject({
    current: { hourlyRate: 47 },
    skills: ['kitchen', 'waiter'],
    planned: [],
  })
})

test('a card that can’t be read shows no form; a save without an answer happens once', async () => {
  await simulate('/fault', {
    path: `/venue/staff/${piotr}/card`,
    method: 'GET',
    status: 500,
    error: 'INTERNAL',
    times: 3,
  })
  await openCard()
  await expect.element(button('Spróbuj ponownie')).toBeVisible()
  await expect.element(button('Zapisz')).toBeDisabled()
  await expect.element(rate).not.toBeInTheDocument()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await rate.fill('48')
  // The answers to the save are lost, not the save itself. The card starts at version 1, so ending
  // at 2 after a second click shows that one write was made; a repeated one would have given 3.
  await simulate('/fault', {
    path: `/venue/staff/${piotr}/card`,
    method: 'PUT',
    lose: true,
    times: 9,
  })
  await button('Zapisz').click()
  await expect.element(page.getByRole('alert').first()).toBeVisible()
  await simulate('/clear')
  await button('Zapisz').click()
  await expect.poll(storedCard).toMatchObject({ current: { hourlyRate: 48 }, editVersion: 2 })
})

test('a leave frees shifts, for which somebody can be found from the schedule', async () => {
  const { today } = await storedCard()
  const period = `from=${today}&to=${addDays(today, 7)}`
  const state = await apiCall<ScheduleState>(`/schedule?${period}`)
  const person = state.people.find(({ userId }) => userId === piotr)
  // A day after today, within the week that was asked for, so that a leave on it has a shift to
  // free.
  const shift = state.shifts.find(({ userId, day }) => userId === piotr && day > today)
  const screen = await openCard({ person })
  await page
    .getByLabelText('Pierwszy dzień')
    .last()
    .fill(shift?.day ?? '')
  await page
    .getByLabelText('Ostatni dzień')
    .last()
    .fill(shift?.day ?? '')
  // Both dates are the same day, hence one freed shift. Enter has to send the leave alone: the
  // last check finds no write to the card.
  await userEvent.keyboard('{Enter}')
  // The \s also matches a no-break space between the number and the word.
  await expect.element(page.getByText(/1\szmiana czeka na obsadę/)).toBeVisible()
  await button('Znajdź zastępstwo').click()
  expect(screen.emitted('find')).toEqual([[{ ids: [shift?.id], day: shift?.day }]])
  expect(await saves()).toEqual([])
})
