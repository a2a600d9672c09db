/*
 * Types into the loyalty page as an owner would and compares three things: what the page shows,
 * what the server stores and which changes were sent. There is no save button in these tests: a
 * rule goes out while it is typed or chosen, so the order of requests, incomplete rules and other
 * owners' changes all matter. Writes made with change() go past the page and play the second
 * owner.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { login } from '@/core/session/calls'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import LoyaltyPage from './LoyaltyPage.vue'
import type { LoyaltyProgram, LoyaltyRules } from './records'

beforeEach(() => simulate('/reset'))

/**
 * Asks the server itself, so that a value which only the page shows doesn't pass as stored.
 */
const stored = () => apiCall<LoyaltyProgram>('/venue/loyalty')
const change = (body: Partial<LoyaltyRules>) => apiCall('/venue/loyalty', { method: 'PATCH', body })
const sent = async () => (await requestsTo('PATCH /venue/loyalty')).map(({ body }) => body)
const field = (name: string) => page.getByRole('textbox', { name, exact: true })
const choose = (name: string) => page.getByRole('button', { name, exact: true }).click()
const target = field('Ile pieczątek na nagrodę')
const running = page.getByLabelText(/^Karta stałego klienta włączona/)

/**
 * Selects the old text and types key by key, unlike fill(), which sets the text at once. So 25
 * passes through 2, and the page may store both.
 */
async function type(box: typeof target, text: string) {
  await box.click()
  await userEvent.keyboard(`{Control>}a{/Control}${text}`)
}

test('every typed number is stored in its turn, and an older one never comes back', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  await expect.element(target).toHaveValue('10')
  // The answer to the first digit is lost, and it is sent again while the second is typed.
  await simulate('/fault', { path: '/venue/loyalty', method: 'PATCH', lose: true, times: 1 })
  await type(target, '25')
  await expect
    .element(page.getByText('Gość zbiera 25 pieczątek i dostaje: Flat white'))
    .toBeVisible()
  await expect.element(target).toHaveValue('25')
  expect((await stored()).target).toBe(25)
  const numbers = (await sent()).map((body) => (body as LoyaltyRules).target)
  // A repeated request is logged again, so the numbers may be 2, 2, 25; the set drops the repeats.
  // It would also accept 2, 25, 2, which is why the last number is checked on its own.
  expect([...new Set(numbers)]).toEqual([2, 25])
  expect(numbers.at(-1)).toBe(25)
})

test('a running card is never left without its reward or its least bill', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  // Neither choice is sent yet: the card is running, and loyaltyChange gives nothing while the
  // least bill or the reward is missing. Ten percent without a cap is still incomplete, even once
  // its field is left.
  await choose('Za rachunek od kwoty')
  await choose('Procent od rachunku')
  await type(field('Ile procent'), '10{Tab}')
  // What else is changed meanwhile takes nothing of it back.
  await type(field('Ile miesięcy ważna jest nagroda'), '0')
  await expect.element(page.getByText('0 — nagroda nigdy nie przepada.')).toBeVisible()
  // Only the months have gone out, although the page holds an unsent mode and reward by now.
  await expect.poll(sent).toEqual([{ expiryMonths: 0 }])
  await expect.element(field('Ile procent')).toHaveValue('10')

  // The cap completes the reward, so its kind, percentage and cap go out in one change. The least
  // bill then takes the mode along in the same way.
  await type(field('Najwyżej'), '20')
  await userEvent.keyboard('{Tab}')
  await type(field('Najmniejszy rachunek'), '5')
  await expect
    .poll(sent)
    .toEqual([
      { expiryMonths: 0 },
      { rewardKind: 'percent', rewardPercent: 10, rewardCap: 20 },
      { mode: 'amount', minAmount: 5 },
    ])
  await expect.element(page.getByText('−10% rachunku, najwyżej 20 zł')).toBeVisible()
})

test('a refused change says why, and the switch says what is so', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  await running.click()
  await expect.element(running).not.toBeChecked()
  await expect.poll(async () => (await stored()).enabled).toBe(false)
  // While the card is off, an incomplete reward may be stored.
  await choose('Procent od rachunku')
  await expect.poll(async () => (await stored()).rewardKind).toBe('percent')
  // Switching on isn't checked by loyaltyChange, which passes the field on alone. The refusal
  // comes from the server, and the switch must fall back to off.
  await running.click()
  await expect.element(page.getByText(/^Procent musi mieć limit/)).toBeVisible()
  await expect.element(running).not.toBeChecked()
})

test('two owners change different things, and both stay', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  await expect.element(target).toHaveValue('10')
  // The page still shows the old months when the target is typed. Since only the target is sent,
  // the 3 survives and then appears in the field.
  await change({ expiryMonths: 3 })
  await type(target, '8')
  await expect.element(field('Ile miesięcy ważna jest nagroda')).toHaveValue('3')
  await expect.poll(stored).toMatchObject({ target: 8, expiryMonths: 3 })
})

test('two owners who change the same number are asked whose counts, once it is typed', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  await expect.element(target).toHaveValue('10')
  const dialog = page.getByRole('dialog')
  const row = dialog.getByRole('row', { name: /^Ile pieczątek/ })

  // The page knows 10, the server now says 7 and 12 is being typed. The question must show the
  // whole 12, not the 1 on the way to it.
  await change({ target: 7 })
  await type(target, '12')
  await expect.element(row).toHaveTextContent(/12.*7/)
  // Nothing is written while the question is open.
  expect((await stored()).target).toBe(7)
  await dialog.getByRole('button', { name: /moje/i }).click()
  await expect.poll(async () => (await stored()).target).toBe(12)

  await expect.element(dialog).not.toBeInTheDocument()
  await change({ target: 6 })
  await type(target, '15')
  await expect.element(row).toHaveTextContent(/15.*6/)
  // Cancelling drops the typed 15, and the field takes over the stored 6.
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(target).toHaveValue('6')
  expect((await stored()).target).toBe(6)
})

test('a rule that is typed without a network is stored once it is back', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  await simulate('/fault', { path: '/venue/loyalty', method: 'PATCH', status: 502 })
  await type(target, '8')
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // No key is pressed after the fault is cleared: the event alone must send the waiting rule
  // again.
  dispatchEvent(new Event('morenta:sse:reconnected'))
  await expect.poll(async () => (await stored()).target).toBe(8)
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
})

test('a rule that the server couldn’t take goes out again when its field is left', async () => {
  await renderScreen(LoyaltyPage, { as: 'owner' })
  const trouble = { status: 500, error: 'INTERNAL_ERROR' }
  await simulate('/fault', { path: '/venue/loyalty', method: 'PATCH', ...trouble })
  await type(target, '8')
  await expect.element(page.getByText('Serwer nie poradził sobie z tym')).toBeVisible()
  await simulate('/clear')
  // Entering and leaving the field without typing is enough to send the rule again.
  await target.click()
  await userEvent.tab()
  await expect.poll(async () => (await stored()).target).toBe(8)
  await expect.element(page.getByText('Serwer nie poradził sobie')).not.toBeInTheDocument()
})

test('another venue joins the card once its owner has read what that means', async () => {
  // The other tests let renderScreen log in as the owner. Here the session is set up by hand,
  // before the page is rendered, with an account that has another venue.
  const auth = useAuthStore()
  const { user, activeVenueId, venueRole } = await login('founder@demo.pl', 'morenta1')
  auth.setLoggedIn(user.id)
  auth.setActiveVenue(activeVenueId, venueRole)
  await renderScreen(LoyaltyPage)
  const other = page.getByRole('checkbox', { name: /^Demo/ })
  await other.click()
  const dialog = page.getByRole('dialog')
  await expect.element(dialog).toHaveTextContent('przejmie ustawienia programu')
  await expect.element(other).not.toBeChecked()
  const missing = { error: 'LOYALTY_GROUP_DISH_MISSING', data: { venue: 'Park', dish: 'Latte' } }
  // The slash at the end aims the fault at joining a venue, not at reading the list. It holds
  // once, so the second click in the dialog, which stays open, succeeds.
  await simulate('/fault', { path: '/venue/loyalty/group/', status: 409, times: 1, ...missing })
  await dialog.getByRole('button', { name: 'Połącz' }).click()
  await expect.element(dialog).toHaveTextContent(/W lokalu „.*” nie ma dania/)
  await dialog.getByRole('button', { name: 'Połącz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(other).toBeChecked()
  await expect.element(page.getByText(/^Wspólna karta z: Demo/)).toBeVisible()
})
