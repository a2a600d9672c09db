/*
 * Drives the page of monthly costs in a browser against a simulated server: saving on leaving a
 * field, copying a month, adding, deleting, and two people at one cost. Faults refuse, delay or
 * lose answers, and the tests then compare what the page shows with what the server holds. Most of
 * them start from last month, which has costs, while the current month starts empty.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import OverheadPage from './OverheadPage.vue'
import type { OverheadMonth } from './records'

// The tests change stored costs and set faults, so each needs a fresh server.
beforeEach(() => simulate('/reset'))

const card = (name: string) => page.getByRole('region', { name })
const fixed = card('Koszty stałe')
const rows = fixed.getByRole('listitem')
/**
 * The label holds the cost's name, so after a renaming the field is found under the new name only.
 */
const amountOf = (name: string) => page.getByRole('textbox', { name: `Kwota: ${name}` })
/**
 * The rows have a field of this name too; the one for a new cost comes after them.
 */
const newName = fixed.getByRole('textbox', { name: 'Za co' }).last()
/**
 * Without "exact" the fields labelled "Kwota: …" would match as well.
 */
const newAmount = fixed.getByRole('textbox', { name: 'Kwota', exact: true })
const addCost = fixed.getByRole('button', { name: 'Dodaj koszt' })
const stepBack = page.getByRole('button', { name: 'Poprzedni miesiąc' })
const stepOn = page.getByRole('button', { name: 'Następny miesiąc' })
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

const thisMonth = new Date().toISOString().slice(0, 7)
/**
 * One millisecond before the first of the month, in UTC: from 2024-03 it steps to 2024-02-29 and
 * gives "2024-02".
 */
const lastMonth = new Date(Date.parse(`${thisMonth}-01`) - 1).toISOString().slice(0, 7)
/**
 * Asks the server itself, past whatever the page shows.
 */
const stored = (month: string) =>
  apiCall<OverheadMonth>('/overhead-costs', { query: { month } }).then(({ rows: costs }) => costs)

async function openLastMonth() {
  await renderScreen(OverheadPage, { as: 'owner' })
  await stepBack.click()
  // Waits for the rows, so that no test types into a month that is still loading.
  await expect.element(amountOf('Czynsz')).toHaveValue('18500')
}

test('a cost is saved when its field is left, rounded, and only if it is one and has changed', async () => {
  await openLastMonth()
  await amountOf('Czynsz').fill('12,6')
  await userEvent.tab()
  await expect.element(amountOf('Czynsz')).toHaveValue('13')
  // No cost can be negative, so the field falls back to the 13 saved before.
  await amountOf('Czynsz').fill('-5')
  await userEvent.keyboard('{Enter}')
  await expect.element(amountOf('Czynsz')).toHaveValue('13')
  const name = rows.first().getByRole('textbox', { name: 'Za co' })
  await name.fill(' ')
  await userEvent.tab()
  await expect.element(name).toHaveValue('Czynsz')
  // Three fields were left, but only the first held a valid change; the name goes along untouched.
  expect(await bodies('PATCH /overhead-costs')).toEqual([{ amount: 13, name: 'Czynsz' }])
})

test('this month takes over the last one’s costs once, however the answers come', async () => {
  await renderScreen(OverheadPage, { as: 'owner' })
  const copy = page.getByRole('button', { name: `Skopiuj z ${lastMonth}` })
  // The first copy is refused, so the button must stay for a second press.
  await simulate('/fault', { path: '/overhead-costs/copy', status: 409, error: 'BOOM', times: 1 })
  await copy.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await copy.click()
  await expect.element(rows.first()).toBeVisible()
  await expect.element(copy).not.toBeInTheDocument()
  // Equal lengths show that the two presses didn't double the costs.
  expect(await stored(thisMonth)).toHaveLength((await stored(lastMonth)).length)
})

test('a cost is added once: after Enter twice, a refusal and a lost answer', async () => {
  await renderScreen(OverheadPage, { as: 'owner' })
  await newName.fill('Czynsz')
  await newAmount.fill('-3')
  await expect.element(addCost).toBeDisabled()
  await newAmount.fill('900')
  // Limited to POST, so that reading the month still works.
  const adding = { path: '/overhead-costs', method: 'POST' }
  await simulate('/fault', { ...adding, status: 409, error: 'BOOM', times: 1 })
  await addCost.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // The delay keeps the first request under way while the second Enter arrives.
  await simulate('/fault', { ...adding, delay: 300, times: 1 })
  await newAmount.click()
  await userEvent.keyboard('{Enter}{Enter}')
  await expect.element(newName).toHaveFocus()
  await expect.element(newName).toHaveValue('')
  // What was refused before is done now.
  await expect.element(page.getByText('BOOM')).not.toBeInTheDocument()

  await newName.fill('Prąd')
  await newAmount.fill('300')
  await simulate('/fault', { ...adding, lose: true })
  await addCost.click()
  await expect.element(fixed.getByText(/nic się nie podwoi/)).toBeVisible()
  // With the outcome unknown the fields are locked, so the next press can only repeat the same
  // cost.
  await expect.element(newName).toBeDisabled()
  await simulate('/clear')
  await addCost.click()
  await expect.poll(() => rows.elements()).toHaveLength(2)
  // Each name stands there once, although both costs were sent more than once.
  expect((await stored(thisMonth)).map(({ name }) => name)).toEqual(['Czynsz', 'Prąd'])
})

test('two people type over one cost: what only one changed stays, and about the rest they are asked', async () => {
  await openLastMonth()
  const [rent] = await stored(lastMonth)
  // Writes past the page, which therefore still holds the old values.
  const colleagues = (body: object) =>
    apiCall(`/overhead-costs/${rent?.id}`, { method: 'PATCH', body })
  await amountOf('Czynsz').fill('9000')
  // The colleague changes the name and the page the amount, so both can be kept without a
  // question.
  await colleagues({ name: 'Czynsz z mediami' })
  await userEvent.tab()
  await expect.element(amountOf('Czynsz z mediami')).toHaveValue('9000')
  await expect
    .poll(() => stored(lastMonth))
    .toContainEqual({
      ...rent,
      name: 'Czynsz z mediami',
      amount: 9000,
    })

  await amountOf('Czynsz z mediami').fill('8000')
  // Now both have changed the amount, from 9000 to 8000 here and to 8500 there, and somebody must
  // choose.
  await colleagues({ amount: 8500 })
  await userEvent.tab()
  const question = page.getByRole('dialog')
  // The dots stand for whatever space the number format puts between the digits and before the
  // currency.
  await expect.element(question).toHaveTextContent(/8.000.zł.*8.500.zł/)
  await question.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(amountOf('Czynsz z mediami')).toHaveValue('8500')

  await simulate('/fault', { method: 'DELETE', status: 409, error: 'BOOM', times: 1 })
  const bin = rows.first().getByRole('button', { name: /^Usuń/ })
  await bin.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // The refused deletion must have left the row in place, or there would be nothing to press.
  await bin.click()
  await expect.element(amountOf('Czynsz z mediami')).not.toBeInTheDocument()
})

test('what only lost its answer is done; nobody knows, it can still be typed back', async () => {
  await openLastMonth()
  // The server deletes the cost and only the answer is lost; reading the month again shows that it
  // is gone.
  await simulate('/fault', { method: 'DELETE', lose: true })
  await rows.first().getByRole('button', { name: /^Usuń/ }).click()
  await expect.element(amountOf('Czynsz')).not.toBeInTheDocument()

  const [next] = await stored(lastMonth)
  const amount = amountOf(next?.name ?? '')
  await simulate('/fault', { method: 'PATCH', lose: true })
  await amount.fill('2000')
  await userEvent.tab()
  // The read after the lost answer finds 2000 stored, so it counts as saved and no error appears.
  await expect.poll(() => notices.value.map(({ text }) => text)).toContain('Zapisano')
  await expect.element(page.getByText('Serwer morenty')).not.toBeInTheDocument()

  // The read before it is answered, and the one after it isn't.
  await simulate('/fault', { method: 'GET', every: 2, status: 409, error: 'BOOM' })
  await amount.fill('3000')
  await userEvent.tab()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await simulate('/clear')
  // The page still takes 2000 for the stored amount, though 3000 may have arrived. Typing 2000
  // back must therefore be sent, not dropped as unchanged.
  await amount.fill('2000')
  await userEvent.tab()
  await expect.poll(async () => (await stored(lastMonth))[0]?.amount).toBe(2000)
  await expect.element(amount).toHaveValue('2000')
})

test('costs stay under their own month, whatever is late or doesn’t come', async () => {
  await openLastMonth()
  // The answer comes only after the page has moved on to the next month.
  await simulate('/fault', { method: 'PATCH', delay: 400, times: 1 })
  await amountOf('Czynsz').fill('9100')
  await stepOn.click()
  await expect.element(page.getByRole('button', { name: `Skopiuj z ${lastMonth}` })).toBeVisible()
  await expect.poll(async () => (await stored(lastMonth))[0]?.amount).toBe(9100)
  // The late answer belongs to last month and must not put its row here.
  expect(rows.elements()).toHaveLength(0)

  await stepBack.click()
  await expect.element(amountOf('Czynsz')).toHaveValue('9100')
  const heading = page.getByRole('heading', { level: 2 }).first()
  const month = heading.element().textContent
  // If the other month can't be read, heading and costs must both stay, so that no cost stands
  // under a wrong month.
  await simulate('/fault', { path: '/overhead-costs', status: 409, error: 'BOOM', times: 1 })
  await stepBack.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(heading).toHaveTextContent(month)
  await expect.element(amountOf('Czynsz')).toHaveValue('9100')
})
