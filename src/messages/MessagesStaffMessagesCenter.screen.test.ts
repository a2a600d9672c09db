/*
 * Tests the staff message centre in a real browser against a simulated server. Messages come in
 * over the live channel, are confirmed, answered or withdrawn, and the tests look at the card, the
 * messenger and the requests that went out. Several of them follow a half-written text that an
 * incoming message pushes aside. The channel, the notices and the messenger's open state are
 * shared by the whole module, so the hooks put them back between tests.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { openMessenger, staffMsg } from '@/components/staffPanels'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { nameOf } from '../../platform/seed/people'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import StaffMessagesCenter from './MessagesStaffMessagesCenter.vue'
import type { StaffMessage, StaffMessageRecipient } from './records'

beforeEach(async () => {
  // Cut before the reset, so that each test begins without a connection; workAs makes a new one
  // for the role it signs in.
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
})
// Runs after a failed test too: fake timers or an open messenger would otherwise reach into the
// next one.
afterEach(() => {
  vi.useRealTimers()
  staffMsg.value = false
})
afterAll(() => liveChannel.disconnect())

/**
 * Must come before the first simulated message. The wait makes sure that the channel is up by
 * then, so that what follows arrives live.
 */
async function workAs(role: VenueRole) {
  await signInAs(role)
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  return renderScreen(StaffMessagesCenter)
}

/**
 * Without a name this fits the card and the messenger alike; where both may be open, the tests
 * look for a dialog by the colleague's name.
 */
const message = page.getByRole('dialog')
const button = (name: string) => message.getByRole('button', { name, exact: true })
const told = () => notices.value.map(({ text }) => text)

test('what colleagues write shows at once and stays until it is confirmed', async () => {
  await workAs('waiter')
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Żurek na 7 gotowy' })
  await expect.element(message).toHaveTextContent('Żurek na 7 gotowy')
  await simulate('/message', { from: 'bar@demo.pl', text: 'Kawy czekają' })
  // The older message stays in front, and the newer one is only counted.
  await expect.element(message).toHaveTextContent(/Piotr.*\+1/)

  // Escape must not take the card away: the first click below still has the kitchen's message to
  // confirm, and the second the bar's.
  await userEvent.keyboard('{Escape}')
  await button('OK, wiem').click()
  await expect.element(message).toHaveTextContent(/Basia.*Kawy czekają/)
  await button('OK, wiem').click()
  await expect.element(message).not.toBeInTheDocument()
  expect(await requestsTo('POST /staff-messages/')).toHaveLength(2)
})

test('a tap that was aimed at something else confirms no message that has just come', async () => {
  await workAs('waiter')
  // With the timeouts faked, the short pause after a message appears ends when the test says so,
  // not when a slow run lets it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Żurek na 7 gotowy' })
  await expect.element(button('OK, wiem')).toBeVisible()
  // Forced, so that the click lands at once, as a stray tap would, instead of waiting until the
  // button accepts it.
  await button('OK, wiem').click({ force: true })
  expect(await requestsTo('POST /staff-messages/')).toEqual([])
  vi.advanceTimersByTime(500)
  await button('OK, wiem').click()
  await expect.element(message).not.toBeInTheDocument()
})

test('what somebody was writing when a message came isn’t sent half, and goes on after it', async () => {
  await workAs('waiter')
  openMessenger()
  await message.getByText(nameOf('kitchen')).click()
  const text = page.getByRole('textbox')
  await expect.element(text).toBeVisible()
  // Faked before the text is written, so that the countdown to its sending runs on the test's
  // clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await text.fill('Stolik 7 bez')
  await simulate('/message', { from: 'bar@demo.pl', text: 'Kawy czekają' })
  const card = page.getByRole('dialog', { name: nameOf('bar') })
  await expect.element(card).toBeVisible()
  // Far more than the 3 seconds after which a text goes out by itself: a countdown still running
  // behind the card would have sent the half sentence.
  vi.advanceTimersByTime(10_000)
  await card.getByRole('button', { name: 'OK, wiem' }).click()
  await expect.element(text).toHaveFocus()
  // The countdown begins anew once the card is gone.
  await expect.element(page.getByText('Zaraz wyślę…')).toBeVisible()
  // This one request is the confirmation of the bar's message; the unfinished text would make a
  // second.
  expect(await requestsTo('POST /staff-messages')).toHaveLength(1)
})

test('whoever answers a message first finds what they were writing to somebody else after it', async () => {
  await workAs('waiter')
  openMessenger()
  await message.getByText(nameOf('kitchen')).click()
  const text = page.getByRole('textbox')
  await text.fill('Stolik 7 bez')
  await simulate('/message', { from: 'bar@demo.pl', text: 'Ile kaw?' })
  await page
    .getByRole('dialog', { name: nameOf('bar') })
    .getByRole('button', { name: 'Odpowiedz' })
    .click()
  // The messenger carries its addressee in its name, which tells it from a card that bears just
  // the sender's.
  const to = (name: string) => page.getByRole('dialog', { name: `Komunikat do: ${nameOf(name)}` })
  // The reply begins empty: what was meant for the kitchen must not go to the bar.
  await expect.element(to('bar').getByRole('textbox')).toHaveValue('')
  // A locator is looked up anew at each use, so the same one now finds the box of the reply to the
  // bar.
  await text.fill('Trzy')
  await to('bar').getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(to('kitchen').getByRole('textbox')).toHaveValue('Stolik 7 bez')
  // A text that was brought back waits for its author; no countdown runs for it.
  await expect.element(page.getByText('Zaraz wyślę…')).not.toBeInTheDocument()

  // What is being written to them may be the answer already.
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Co z siódemką?' })
  // Exact, because the messenger's name also contains the colleague's and would match as well.
  await page
    .getByRole('dialog', { name: nameOf('kitchen'), exact: true })
    .getByRole('button', { name: 'Odpowiedz' })
    .click()
  await expect.element(to('kitchen').getByRole('textbox')).toHaveValue('Stolik 7 bez')
})

test('each message that was left for another one is gone on with, but none that has arrived', async () => {
  await workAs('waiter')
  openMessenger()
  await message.getByText(nameOf('kitchen')).click()
  const text = page.getByRole('textbox')
  const to = (name: string) => page.getByRole('dialog', { name: `Komunikat do: ${nameOf(name)}` })
  const send = (name: string) => to(name).getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(text).toBeVisible()
  // Nothing is sent by itself, however long the next message takes.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Takes a message in and answers it, which sets aside whatever was being written. The 500 ms let
  // the pause pass in which a tap on a new card doesn't count.
  const answer = async (name: string, words: string) => {
    await simulate('/message', { from: `${name}@demo.pl`, text: 'Halo?' })
    const card = page.getByRole('dialog', { name: nameOf(name), exact: true })
    await expect.element(card).toBeVisible()
    vi.advanceTimersByTime(500)
    await card.getByRole('button', { name: 'Odpowiedz' }).click()
    await expect.element(to(name).getByRole('textbox')).toHaveValue('')
    await text.fill(words)
  }
  await text.fill('Stolik 7 bez')
  await answer('bar', 'Trzy')
  // Two texts are now set aside, the kitchen's and then the bar's; they come back in reverse
  // order, the latest first.
  await answer('manager', 'Już idę')
  await send('manager')
  await expect.element(to('bar').getByRole('textbox')).toHaveValue('Trzy')

  // Holds up the sending to the bar for a minute, so that the manager's next message comes while
  // it is still under way.
  await simulate('/fault', { path: '/staff-messages', method: 'POST', delay: 60_000, times: 1 })
  await send('bar')
  await answer('manager', 'Tak')
  await simulate('/clear')
  await send('manager')
  // The bar's text was set aside later than this one, but it has arrived in the meantime and must
  // not be offered again.
  await expect.element(to('kitchen').getByRole('textbox')).toHaveValue('Stolik 7 bez')
})

test('a message that is read without a network is out of the way, and the sender hears of it later', async () => {
  await workAs('waiter')
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Żurek na 7 gotowy' })
  // Given without a number of times, so it lasts until it is cleared and a repeated confirmation
  // fails as well.
  await simulate('/fault', { path: '/staff-messages', method: 'POST', status: 503 })
  await button('OK, wiem').click()
  await expect.element(message).not.toBeInTheDocument()
  await simulate('/clear')
  await simulate('/message', { from: 'bar@demo.pl', text: 'Kawy czekają' })
  await expect.element(message).toHaveTextContent('Kawy czekają')
  // The message that was read without a network must not be counted as still waiting.
  await expect.element(message).not.toHaveTextContent('+1')
  // Asks the server and not the screen: the older message leaves this list only when its
  // confirmation has got through after all. That happens in the background, hence the polling.
  const unread = () => apiCall<StaffMessage[]>('/staff-messages/pending')
  await expect.poll(unread).toMatchObject([{ text: 'Kawy czekają' }])
})

test('a message for somebody else shows to nobody here', async () => {
  await workAs('waiter')
  await simulate('/message', { to: 'kitchen@demo.pl', text: 'Nie dla kelnera' })
  // Sent second on purpose: once this one shows, the other would have had its chance to show or to
  // be counted.
  await simulate('/message', { text: 'Dla kelnera' })
  await expect.element(message).toHaveTextContent('Dla kelnera')
  await expect.element(message).not.toHaveTextContent('+1')
})

test('one tap answers a question; a refused answer keeps it', async () => {
  await workAs('manager')
  const atWork = await apiCall<StaffMessageRecipient[]>('/staff-messages/recipients')
  // The action needs the colleague's user id, which is found by name in the list of recipients.
  const id = atWork.find(({ name }) => name === nameOf('kitchen'))?.userId ?? ''
  const action = { kind: 'noshow', id }
  await simulate('/message', { to: 'manager@demo.pl', text: 'Piotr nie przyszedł.', action })
  // Strikes once, so the first tap is refused and the second, on the same button, goes through.
  await simulate('/fault', { path: '/schedule', status: 409, error: 'FORBIDDEN', times: 1 })

  await button('Oznacz nieobecność').click()
  await expect.element(message.getByRole('alert')).toHaveTextContent('Brak uprawnień')
  // A refused action must not confirm the message, or the question would be gone without an
  // answer.
  expect(await requestsTo('POST /staff-messages/')).toEqual([])

  await button('Oznacz nieobecność').click()
  await expect.element(message).not.toBeInTheDocument()
  await expect.poll(told).toContain('Nieobecność zapisana.')
  expect(await requestsTo('POST /staff-messages/')).toHaveLength(1)
})

test('a question that opens a page is read; one that was settled elsewhere goes away', async () => {
  const { router } = await workAs('waiter')
  await simulate('/message', { text: 'Kiedy możesz pracować?', action: { kind: 'avail', id: '' } })
  await button('Wypełnij').click()
  await expect.poll(() => router.currentRoute.value.fullPath).toBe('/me?avail=1')
  // Opening the page is enough to settle the question; nobody has to confirm it as well.
  await expect.element(message).not.toBeInTheDocument()

  const { id } = await simulate<{ id: string }>('/message', {
    text: 'Weźmiesz zmianę?',
    action: { kind: 'offer', id: 'x' },
  })
  // Waits for the card first; otherwise the check after the withdrawal would also pass if the
  // message had not shown yet.
  await expect.element(button('Biorę')).toBeVisible()
  await simulate('/message/withdraw', { id })
  await expect.element(message).not.toBeInTheDocument()
})

test('a number is dialled without its blanks, and the message stays', async () => {
  await workAs('manager')
  // The number holds blanks and hyphens; the link keeps the plus sign and the digits.
  const action = { kind: 'late', id: 'kuba', sub: '+48 600-100-200' }
  await simulate('/message', { to: 'manager@demo.pl', text: 'Kuba się spóźnia.', action })
  await expect
    .element(message.getByRole('link', { name: 'Zadzwoń' }))
    .toHaveAttribute('href', 'tel:+48600100200')
})

test('a reply opens on the sender; the next message is for whomever one chooses', async () => {
  await workAs('waiter')
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Ile osób przy 7?' })
  await button('Odpowiedz').click()
  const messenger = page.getByRole('dialog', { name: `Komunikat do: ${nameOf('kitchen')}` })
  await messenger.getByRole('textbox').fill('Cztery')
  await messenger.getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(message).toHaveTextContent(`Wysłano do: ${nameOf('kitchen')}`)
  await button('Napisz następny').click()
  // The whole list is offered again, beginning with the owner, instead of the sender just
  // answered.
  await expect.element(message.getByRole('listitem').first()).toHaveTextContent(nameOf('owner'))
})

test('a reply goes out by itself, although the next message waits below it', async () => {
  await workAs('waiter')
  await simulate('/message', { from: 'kitchen@demo.pl', text: 'Ile osób przy 7?' })
  await simulate('/message', { from: 'bar@demo.pl', text: 'Kawy czekają' })
  await expect.element(message).toHaveTextContent(/Piotr.*\+1/)
  await button('Odpowiedz').click()
  await page.getByRole('textbox').fill('Cztery')
  // A message that was waiting before the reply began doesn't stop the countdown, unlike one that
  // comes in while somebody writes.
  await expect.element(page.getByText('Zaraz wyślę…')).toBeVisible()
})
