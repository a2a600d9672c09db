/*
 * Fills in rows of e-mail addresses and follows the invitations sent from them, one request per
 * address. Each row has its own outcome: sent, refused or unknown, and a later try sends only what
 * is still open. The last test passes the step without inviting anyone.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import StaffStep from './StaffStep.vue'

beforeEach(async () => {
  sessionStorage.clear()
  await simulate('/reset')
})

/**
 * The rows share one label, so they are told apart by position, counted from 0.
 */
const address = (row: number) => page.getByRole('textbox', { name: 'Adres e-mail' }).nth(row)
const send = page.getByRole('button', { name: 'Wyślij zaproszenia' })
const invited = async () =>
  (await requestsTo('POST /venue/staff')).map(({ body }) => (body as { email: string }).email)

test('one refused address keeps nobody else from being invited, and only it is sent again', async () => {
  await renderScreen(StaffStep, { as: 'owner' })
  await expect.element(send).toBeDisabled()
  // The blanks around the address are cut off before sending, as the list at the end shows.
  await address(0).fill(' nowa@demo.pl ')
  await address(1).fill('waiter@demo.pl')
  await page.getByRole('button', { name: 'Jeszcze jedna osoba' }).click()
  await address(2).fill('nowy@demo')
  await expect.element(send).toBeDisabled()
  // Focus has to leave the third row before its error is shown.
  await address(0).click()
  await expect.element(page.getByText('Nieprawidłowy adres e-mail: nowy@demo')).toBeVisible()
  await address(2).fill('nowy@demo.pl')

  await send.click()
  await expect.element(page.getByText('Zaproszenia wysłane · 2')).toBeVisible()
  await expect.element(page.getByText('Ten adres e-mail jest już zajęty.')).toBeVisible()
  // Once somebody has been invited, going on without a crew is no longer offered.
  await expect
    .element(page.getByRole('button', { name: 'Na razie bez załogi' }))
    .not.toBeInTheDocument()
  await address(1).fill('inny@demo.pl')
  await send.click()
  await expect.element(page.getByText('Zaproszenia wysłane · 3')).toBeVisible()
  // Three requests from the first try and one from the second: the two addresses that went through
  // aren't repeated.
  expect(await invited()).toEqual([
    'nowa@demo.pl',
    'waiter@demo.pl',
    'nowy@demo.pl',
    'inny@demo.pl',
  ])
})

test('an invitation whose answer was lost goes out once', async () => {
  const screen = await renderScreen(StaffStep, { as: 'owner' })
  await address(0).fill('nowa@demo.pl')
  // No number of times is given, so the fault lasts until it is cleared below.
  await simulate('/fault', { path: '/venue/staff', method: 'POST', lose: true })
  await send.click()
  // The application tries again by itself for a while.
  await expect.element(send).toHaveAttribute('aria-busy', 'true')
  // Busy has to be seen first; this check alone could pass before the sending had begun.
  await expect.element(send).not.toHaveAttribute('aria-busy', 'true')
  // The invitation may have arrived although its answer didn't, so the address can't be changed
  // before the next try settles it.
  await expect.element(address(0)).toHaveAttribute('readonly')
  await simulate('/clear')
  await send.click()
  await expect.element(page.getByText('Zaproszenia wysłane · 1')).toBeVisible()
  await screen.unmount()
  await renderScreen(StaffStep, { as: 'owner' })
  // With everything sent, no draft is left to bring the address back.
  await expect.element(address(0)).toHaveValue('')
})

test('an owner without a crew passes the step', async () => {
  const { router } = await renderScreen(StaffStep, { as: 'owner' })
  await page.getByRole('button', { name: 'Na razie bez załogi' }).click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/start')
  expect(await requestsTo('POST /venue/onboarding/mark')).toMatchObject([
    { body: { step: 'staff' } },
  ])
})
