/*
 * Tests the messenger alone in a real browser: choosing a colleague, the countdown that sends a
 * text by itself, and what remains on screen when a sending fails. Most timing runs on fake
 * timeouts, so seconds pass only where a test advances them. What went out is read from the
 * requests that the simulated server received.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { dictationActive } from '@/device/voice/dictation/dictationState'
import { nameOf } from '../../platform/seed/people'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import StaffMessenger from './MessagesStaffMessenger.vue'

beforeEach(() => simulate('/reset'))
// The dictation flag is shared by the module; left on, it would keep the next test from sending.
afterEach(() => {
  dictationActive.value = false
  vi.useRealTimers()
})

const messenger = page.getByRole('dialog')
const text = messenger.getByRole('textbox')
const waiting = messenger.getByText('Zaraz wyślę…')

async function writeToPiotr() {
  await renderScreen(StaffMessenger, { as: 'waiter', props: { modelValue: true } })
  await messenger.getByText(nameOf('kitchen')).click()
  await expect.element(text).toBeVisible()
  // Faked only once the text box is there, so that loading runs in real time and the countdown on
  // the test's clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
}

async function sentTexts() {
  const sent = await requestsTo('POST /staff-messages')
  return sent.map(({ body }) => (body as { text: string }).text)
}

test('a text goes out 3 seconds after it stopped growing, unless it is held back', async () => {
  await writeToPiotr()
  await text.fill('Stolik 7 prosi o chleb i masło')
  await expect.element(waiting).toBeVisible()
  vi.advanceTimersByTime(2000)
  await text.fill('Stolik 7 prosi o chleb')
  // Going back after 2 of the 3 seconds holds the text back. Five more seconds pass without a
  // sending, as the single entry at the end shows.
  await messenger.getByRole('button', { name: 'Powrót' }).click()
  vi.advanceTimersByTime(5000)

  await messenger.getByText(nameOf('bar')).click()
  // The text belongs to no addressee yet, so it is kept when another colleague is chosen.
  await expect.element(text).toHaveValue('Stolik 7 prosi o chleb')
  await text.fill('Stolik 7 prosi o chleb.')
  await expect.element(waiting).toBeVisible()
  vi.advanceTimersByTime(2000)
  // Shortening doesn't restart the countdown: 2000 ms before it and 1000 ms after make up the 3
  // seconds, and what goes out is the text as it stands then.
  await text.fill('Stolik 7')
  vi.advanceTimersByTime(1000)
  await expect.element(messenger).toHaveTextContent(`Wysłano do: ${nameOf('bar')}`)
  expect(await sentTexts()).toEqual(['Stolik 7'])
})

test('nothing is sent in the middle of a dictation', async () => {
  await writeToPiotr()
  // Set before the text is filled in, so that no countdown can begin in between.
  dictationActive.value = true
  await text.fill('Stolik 7')
  await expect.element(messenger.getByRole('button', { name: 'Wyślij' })).toBeDisabled()
  // Long enough for several countdowns, so one that ran on during the dictation would show up in
  // the empty list below.
  vi.advanceTimersByTime(10_000)
  dictationActive.value = false
  await expect.element(waiting).toBeVisible()
  expect(await sentTexts()).toEqual([])
  // The full 3 seconds count from the end of the dictation, not from the last word.
  vi.advanceTimersByTime(3000)
  await expect.element(messenger).toHaveTextContent(`Wysłano do: ${nameOf('kitchen')}`)
})

test('what could not be sent says why and stays written', async () => {
  await writeToPiotr()
  await simulate('/fault', { path: '/staff-messages', status: 403, error: 'FORBIDDEN', times: 1 })
  await text.fill('Stolik 7')
  await messenger.getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(messenger.getByRole('alert')).toHaveTextContent('Brak uprawnień')
  await expect.element(text).toHaveValue('Stolik 7')
})

test('whoever has gone home gets no message, and can’t be chosen any more', async () => {
  await renderScreen(StaffMessenger, { as: 'waiter', props: { modelValue: true } })
  await messenger.getByText(nameOf('kitchen')).click()
  // Leaves after having been chosen, so it is the sending that finds it out, not the list.
  await simulate('/clock-in', { email: 'kitchen@demo.pl', out: true })
  await text.fill('Stolik 7')
  await messenger.getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(messenger.getByRole('alert')).toHaveTextContent('nie ma teraz w pracy')
  await messenger.getByRole('button', { name: 'Powrót' }).click()
  await expect.element(messenger.getByText(nameOf('bar'))).toBeVisible()
  // Going back brings a list without the colleague who left, and clears the error that was about
  // them.
  await expect.element(messenger.getByText(nameOf('kitchen'))).not.toBeInTheDocument()
  await expect.element(messenger.getByRole('alert')).not.toBeInTheDocument()
})

test('a message whose answer got lost reaches the colleague once', async () => {
  await renderScreen(StaffMessenger, { as: 'waiter', props: { modelValue: true } })
  await messenger.getByText(nameOf('kitchen')).click()
  await text.fill('Stolik 7 czeka na zupę')
  const send = messenger.getByRole('button', { name: 'Wyślij' })
  // The sending gets through but its answer doesn't, so the sender sees an error although the
  // message may have arrived.
  await simulate('/fault', { path: '/staff-messages', method: 'POST', lose: true })
  await send.click()
  await expect.element(messenger.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await send.click()
  await expect.element(messenger).toHaveTextContent(`Wysłano do: ${nameOf('kitchen')}`)
  const sent = await requestsTo('POST /staff-messages')
  // Repeated sendings of one text must share one key, by which the server can tell a repeat from a
  // new message. The set counts different keys, not requests, so 1 means that the key was kept.
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
})
