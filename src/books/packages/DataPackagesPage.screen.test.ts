/*
 * Drives the data packages page in a browser against a simulated server, whose faults, mails and
 * recorded requests are reached through simulate and requestsTo. The tests set a fault, press a
 * button, wait for the text on the page, and compare what was sent. They cover ordering and
 * downloading, mailing to the accountant, and the switch for automatic sending. Each starts from a
 * reset, so counts of requests and mails hold for that test alone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { formatMonth } from '@/core/i18n/dates'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import DataPackagesPage from './DataPackagesPage.vue'

beforeEach(() => simulate('/reset'))

const card = (name: string) => page.getByRole('region', { name })
const monthly = card('Paczka dla księgowości')
const button = (name: string) => monthly.getByRole('button', { name })
const email = page.getByRole('textbox', { name: 'E-mail księgowości' })
const automatic = page.getByRole('checkbox', { name: 'Wysyłaj automatycznie' })
/**
 * A locator looks the page up at each use, so this is whichever package stands first at that
 * moment, also after a new order.
 */
const newest = card('Przygotowane paczki').getByRole('listitem').first()
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)
const mails = async () =>
  (await simulate<{ email: string; file?: string }[]>('/mail')).filter(({ file }) => file)

const now = new Date()
/**
 * Day 0 of a month is the last day of the one before: in January 2027 this gives 2026-12-31, hence
 * 2026-12. Building it in UTC keeps toISOString from moving it to another day.
 */
const lastMonth = new Date(Date.UTC(now.getFullYear(), now.getMonth(), 0)).toISOString().slice(0, 7)

test('last month’s package is ordered once, followed until it is ready, and kept as a file', async () => {
  await renderScreen(DataPackagesPage, { as: 'owner' })
  await expect.element(page.getByText('Hasło do pliku ZIP: 1234563218 (NIP')).toBeVisible()
  const ordering = { path: '/venue/exports', method: 'POST' }
  await simulate('/fault', { ...ordering, status: 409, error: 'EXPORT_TOO_MANY', times: 1 })
  await button('Pobierz').click()
  await expect.element(page.getByText('Poczekaj, aż poprzednie paczki będą gotowe.')).toBeVisible()
  // Here the answer gets lost, not the order, so the next press repeats something that may already
  // be stored.
  await simulate('/fault', { ...ordering, lose: true })
  await button('Pobierz').click()
  await expect.element(page.getByText(/nie odpowiada/)).toBeVisible()
  await simulate('/clear')
  await button('Pobierz').click()
  await expect.element(page.getByText('pojawi się niżej na liście')).toBeVisible()
  expect((await bodies('POST /venue/exports')).at(-1)).toEqual({
    kind: 'monthly',
    period: lastMonth,
  })
  // The repeated order must not leave a second package; the list would be longer then.
  expect(await apiCall('/venue/exports')).toHaveLength(6)

  await expect
    .element(newest)
    .toHaveTextContent(new RegExp(`${formatMonth(lastMonth)}.*Gotowa.* kB`))
  // Without the mock the browser would really save a file. The contexts it collects are the links
  // that were clicked, with the file name in their download attribute.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined)
  const download = newest.getByRole('button', { name: 'Pobierz' })
  await simulate('/fault', { path: '/venue/exports/', status: 503, times: 1 })
  await download.click()
  await expect.element(page.getByText('Nie udało się pobrać pliku (błąd 503)')).toBeVisible()
  await download.click()
  // Exactly one link was clicked over both tries, so the refused one saved nothing.
  await expect.poll(() => saved.mock.contexts.length).toBe(1)
  expect(saved.mock.contexts[0]).toMatchObject({ download: `demo-${lastMonth}.zip` })
  saved.mockRestore()
})

test('nothing goes to the accountant before the address that stands there is saved', async () => {
  await renderScreen(DataPackagesPage, { as: 'owner' })
  await email.fill('anna')
  await button('Wyślij księgowości').click()
  await expect.element(page.getByText('To nie wygląda na adres e-mail.')).toBeVisible()
  await expect.element(email).toHaveValue('anna')
  expect(await bodies('POST /venue/exports')).toEqual([])

  // With the save held back for 300 ms, a send that didn't wait for it would go to the address of
  // before.
  await simulate('/fault', { method: 'PATCH', delay: 300, times: 1 })
  await email.fill('anna@biuro.pl')
  const send = newest.getByRole('button', { name: 'Wyślij księgowości' })
  await send.click()
  await expect.element(page.getByText('Wysłano na anna@biuro.pl').first()).toBeVisible()
  expect((await mails()).map((mail) => mail.email)).toEqual(['anna@biuro.pl'])
  await simulate('/fault', {
    path: '/venue/exports/',
    method: 'POST',
    status: 502,
    error: 'EXPORT_SEND_FAILED',
    times: 1,
  })
  await send.click()
  await expect.element(page.getByText('plik dalej tu czeka')).toBeVisible()
})

test('the automatic sending goes back when it is refused, and off with the address', async () => {
  await renderScreen(DataPackagesPage, { as: 'owner' })
  await expect.element(automatic).toBeChecked()
  await simulate('/fault', { method: 'PATCH', status: 409, error: 'BOOM', times: 1 })
  await automatic.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(automatic).toBeChecked()
  await email.fill('')
  await userEvent.tab()
  await expect.element(automatic).not.toBeChecked()
  await expect.element(automatic).toBeDisabled()
  await expect.element(button('Wyślij księgowości')).toBeDisabled()
  // The refused change counts as a request too. Emptying the address sends no autoMonthly of its
  // own: the switch follows the settings that come back.
  expect(await bodies('PATCH /venue/exports')).toEqual([
    { autoMonthly: false },
    { accountantEmail: '' },
  ])
})

test('a switch that only lost its answer stands as the server has it', async () => {
  await renderScreen(DataPackagesPage, { as: 'owner' })
  await expect.element(automatic).toBeChecked()
  await simulate('/fault', { method: 'PATCH', lose: true })
  await automatic.click()
  await expect.element(page.getByText('Zapisano.')).toBeVisible()
  await expect.element(automatic).not.toBeChecked()
})

test('the accountant’s address that another owner has changed, too, is asked about before anything goes there', async () => {
  await renderScreen(DataPackagesPage, { as: 'owner' })
  await email.fill('anna@biuro.pl')
  const body = { accountantEmail: 'jan@biuro.pl' }
  // This goes past the page, which still knows the old address and so has two different changes to
  // settle.
  await apiCall('/venue/exports/settings', { method: 'PATCH', body })
  await newest.getByRole('button', { name: 'Wyślij księgowości' }).click()
  const question = page.getByRole('dialog')
  await expect.element(question).toHaveTextContent('anna@biuro.pljan@biuro.pl')
  expect(await mails()).toEqual([])
  await question.getByRole('button', { name: 'Weź zapisane' }).click()
  // The send that was waiting for the answer goes on by itself, with the address that was chosen.
  await expect.element(page.getByText('Wysłano na jan@biuro.pl').first()).toBeVisible()
  await expect.element(email).toHaveValue('jan@biuro.pl')
})
