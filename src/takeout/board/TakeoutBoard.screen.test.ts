/*
 * Drives the takeout board in a browser against a simulated server, which the tests steer with
 * `simulate` and question with `requestsTo` and `apiCall`. Before each test the world, the
 * notices, the live channel and the venue's channels go back to their start. `openBoard` then
 * signs somebody in, connects and mounts, so that changes made past the board reach it as live
 * events. Cards are found by their pickup number, and the server is asked for what the screen
 * doesn't tell, such as statuses, request bodies and receipts.
 */
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { resetVenueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { printCode } from '../../../tests/screens/printCode'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { TakeoutOrder } from '../records'
import Board from './TakeoutBoard.vue'

// The live channel, the notices and the venue's channels live in modules and outlast a test. The
// channel is closed first, so that no board hears of the world being reset.
beforeEach(async () => {
  liveChannel.disconnect()
  notices.value = []
  await simulate('/reset')
  await simulate('/clear')
  resetVenueChannels()
})
afterAll(() => liveChannel.disconnect())

/**
 * Without `exact`, 'Numer 10' would match the card 'Numer 101' as well.
 */
const card = (number: string) => page.getByRole('article', { name: `Numer ${number}`, exact: true })
/**
 * Several cards carry the same actions, so a button is looked for inside the card of its order.
 */
const button = (number: string, name: string) =>
  card(number).getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name })
const dialog = page.getByRole('dialog')

/**
 * Waits for the live connection before it mounts, so that no change slips between the first list
 * and the first event. It returns once card 7 is there, which proves that the list has come; a
 * test that takes order 7 away can't call it again.
 */
async function openBoard(role: VenueRole = 'waiter') {
  await signInAs(role)
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const screen = await renderScreen(Board, { path: '/takeout' })
  await expect.element(card('7')).toBeVisible()
  return screen
}

/**
 * Asks the server as whoever is signed in. Its list still holds orders on the road, which the
 * board leaves out. A number that is missing throws, so that the test names it and doesn't fail
 * later on an undefined order.
 */
async function orderOf(number: string): Promise<TakeoutOrder> {
  const orders = await apiCall<TakeoutOrder[]>('/takeout')
  const order = orders.find(({ pickupCode }) => pickupCode === number)
  if (!order) throw new Error(`No order ${number}`)
  return order
}

async function press(digits: string) {
  for (const digit of digits) await dialog.getByRole('button', { name: digit, exact: true }).click()
}

/** A code on somebody's phone, which may show another one later. */
function holdBeforeCamera(text: string) {
  // Both pictures are printed with the same options, so a later code is drawn on the canvas at the
  // scale of the first.
  const print = { width: 500 }
  let code = printCode(text, print)
  let phone: HTMLCanvasElement | undefined
  // The decoder tells the console about every attempt.
  vi.spyOn(console, 'warn').mockReturnValue()
  // Each request for the camera gets a canvas of its own, and `phone` points to the latest, which
  // is the one that the film below goes on painting.
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => {
    phone = printCode(text, print)
    return phone.captureStream()
  })
  // No hand is quite still: a code that can't be read from one distance can be from the next.
  let frames = 0
  // A captured canvas gives a new frame when something is painted on it, so painting goes on all
  // the time. Ticks before the camera is asked for find no canvas and do nothing.
  const film = setInterval(() => {
    const pen = phone?.getContext('2d')
    if (!phone || !pen) return
    // Eight sizes in turn: 1, 0.95, 0.9 and so on down to 0.65, then 1 again, which makes a round
    // of 800 ms.
    const nearness = 1 - (frames++ % 8) / 20
    // White goes over the whole canvas first; otherwise the edges of the larger picture would stay
    // around the smaller one.
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, phone.width, phone.height)
    pen.drawImage(code, 0, 0, code.width * nearness, code.height * nearness)
  }, 100)
  onTestFinished(() => clearInterval(film))
  // Only the picture is swapped. The next tick paints it into the stream that is already open, as
  // when a guest opens another code before a running camera.
  return { change: (next: string) => (code = printCode(next, print)) }
}

test('nobody gets an order that isn’t paid, and its money is taken once though answers are lost', async () => {
  await openBoard()
  await expect.element(button('7', 'Jeszcze niezapłacone')).toBeDisabled()

  // No answer comes at all: the list says that the money is taken.
  await simulate('/fault', { method: 'PATCH', path: '/takeout', lose: true })
  // The ways to pay may be drawn as list items or as options, so either role will do.
  const payCash = async () => {
    await button('7', 'Pobierz płatność').click()
    await page
      .getByRole('listitem')
      .or(page.getByRole('option'))
      .filter({ hasText: 'Gotówka' })
      .click()
  }
  await payCash()
  await expect.element(button('7', 'Wydaj')).toBeEnabled()
  const payments = await requestsTo('PATCH /takeout')
  // More than one request shows that the payment really was sent again. All of them carry one
  // idempotency key, and a single receipt shows that the repeats weren't booked as payments of
  // their own.
  expect(payments.length).toBeGreaterThan(1)
  expect(new Set(payments.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
  expect(await simulate<unknown[]>('/printer/receipts')).toHaveLength(1)
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()

  // Status changes go out as PATCH under /takeout, too, so the fault has to be lifted before the
  // order can be handed over.
  await simulate('/clear')
  await button('7', 'Wydaj').click()
  await expect.element(card('7')).not.toBeInTheDocument()
})

test('a guest who has paid ahead gets the order with the code that belongs to it', async () => {
  await openBoard()
  await tab('Odbiór').click()
  // The money is there, but nobody has shown yet that the order is theirs: the tap brings an
  // explanation, and the card stays.
  await button('101', 'Wydaj').click()
  await expect.element(page.getByRole('alert').filter({ hasText: 'opłacone z góry' })).toBeVisible()

  await button('101', 'Sprawdź, kto odbiera').click()
  // Three digits aren't enough to confirm. The fourth makes 1234, which is complete but wrong, so
  // it is refused only after it has been confirmed.
  await press('123')
  await expect.element(dialog.getByRole('button', { name: 'Potwierdź' })).toBeDisabled()
  await press('4')
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(dialog).toHaveTextContent('Ten PIN nie pasuje')
  await dialog.getByRole('button', { name: 'Wyczyść' }).click()
  await press('4821')
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // 'Wydaj' isn't pressed again: a successful check leads to handOverChecked, which loads the list
  // anew and hands over what may be handed over.
  await expect.element(card('101')).not.toBeInTheDocument()
})

test('another order’s code is refused, and the right one is read without further ado', async () => {
  await openBoard()
  const { sessionId } = await orderOf('101')
  const other = await orderOf('103')
  const shown = holdBeforeCamera(`pickup:${other.sessionId}`)

  await tab('Odbiór').click()
  await button('101', 'Sprawdź, kto odbiera').click()
  await dialog.getByRole('tab', { name: 'Zeskanuj kod' }).click()
  // The refusal has to be seen before the code changes, or else the wrong one might never have
  // been read.
  await expect.element(dialog).toHaveTextContent('To kod do innego zamówienia')
  shown.change(`pickup:${sessionId}`)
  await expect.element(card('101')).not.toBeInTheDocument()
})

test('a guest without a phone is asked first, and what was read for one isn’t shown for the next', async () => {
  await openBoard()
  const [{ number }] = await simulate<[{ number: string }]>('/guest/takeout')
  await tab('Odbiór').click()
  await button('101', 'Sprawdź, kto odbiera').click()
  await dialog.getByRole('tab', { name: 'Bez telefonu' }).click()
  await expect.element(dialog).toHaveTextContent('magda@demo.pl')
  // The dialog is closed after it has read the details of order 101, so that whatever it kept
  // would turn up when it opens for the next order.
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  // This one isn't made yet, so that it can be checked and not handed over.
  await button(number, 'Sprawdź, kto odbiera').click()
  await expect.element(dialog).not.toHaveTextContent('magda@demo.pl')
  await dialog.getByRole('tab', { name: 'Bez telefonu' }).click()
  await dialog.getByRole('button', { name: 'Zgadza się', exact: true }).click()
  await expect.element(card(number)).toHaveTextContent('Sprawdzono po danych')
  // The check is kept on the card, but handOverChecked stops at canHandOver, and the status stays
  // as it was.
  expect((await orderOf(number)).status).toBe('placed')
})

test('an order that is made is cancelled with a reason, and one that is paid by those in charge', async () => {
  await openBoard()
  await button('7', 'Odwołaj zamówienie').click()
  await page.getByText('Odwołaj zamówienie · #7').click()
  const confirm = dialog.getByRole('button', { name: 'Odwołaj zamówienie' })
  // No reason, no cancelling. The blanks around the one typed below are gone from the body that is
  // sent.
  await expect.element(confirm).toBeDisabled()
  await dialog.getByRole('textbox', { name: 'Co się stało?' }).fill(' Gość wyszedł ')
  await confirm.click()
  await expect.element(card('7')).not.toBeInTheDocument()
  const [sent] = await requestsTo('PATCH /takeout')
  expect(sent?.body).toEqual({ status: 'cancelled', reason: 'Gość wyszedł' })

  // The last order "here" is gone, so the board goes on with those to go.
  await expect.element(card('104')).toBeVisible()
  // The waiter whom openBoard signs in gets no button here, because this order is paid.
  await expect.element(button('104', 'Odwołaj zamówienie')).not.toBeInTheDocument()
  // Whoever has cancelled it knows.
  expect(notices.value).toEqual([])
})

test('an order that somebody else cancels doesn’t leave the counter without a word', async () => {
  await openBoard('manager')
  const { sessionId } = await orderOf('7')
  const body = { status: 'cancelled', reason: 'GUEST' }
  // Sent past the board, so the board learns of it only from the live channel, just as if a
  // colleague had done it elsewhere.
  await apiCall(`/takeout/${sessionId}/status`, { method: 'PATCH', body })
  await expect.element(card('7')).not.toBeInTheDocument()
  // The notice needn't come in the same moment in which the card goes, so it is waited for.
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual(['Anulowano zamówienie #7'])
})

test('a courier shows their code, and the bag is on its way', async () => {
  await signInAs('courier')
  // The id is read while the courier is signed in; openBoard puts a waiter in their place.
  const { id } = (await apiCall<{ user: { id: string } }>('/auth/me')).user
  holdBeforeCamera(`courier:${id}`)
  await openBoard()
  await tab('Dostawa').click()
  await button('102', 'Zeskanuj kod kuriera').click()
  await expect.element(card('102')).not.toBeInTheDocument()
  // The card is gone because the board leaves out what is 'delivering', not because the order is
  // closed.
  expect((await orderOf('102')).status).toBe('delivering')
})

test('missing couriers are told of only where guests can order a delivery', async () => {
  const { unmount } = await openBoard()
  const warning = page.getByText(/^Nikt dziś nie dowozi/)
  await expect.element(warning).toBeVisible()
  // The first board goes before the settings change, and the channels it has loaded are forgotten,
  // so that the second one has to ask for them again.
  await unmount()
  await simulate('/channels', { takeoutEnabled: false })
  resetVenueChannels()
  await openBoard()
  await expect.poll(() => requestsTo('GET /venue/channels')).not.toHaveLength(0)
  await expect.element(warning).not.toBeInTheDocument()
})

test('orders that can’t be read aren’t called none, and come with the next good answer', async () => {
  // openBoard is no use here: it waits for card 7, which can't come while the list fails.
  await signInAs('waiter')
  await simulate('/fault', { path: '/takeout', method: 'GET', status: 500, error: 'LIST_LOST' })
  await renderScreen(Board, { path: '/takeout' })
  await expect.element(page.getByText('LIST_LOST')).toBeVisible()
  await expect.element(page.getByText('Brak zamówień')).not.toBeInTheDocument()
  await simulate('/clear')
  // Stands in for a live channel that has come back. Without it the board would try again only at
  // its next tick, up to 30 seconds later.
  dispatchEvent(new CustomEvent('morenta:sse:reconnected'))
  await expect.element(card('7')).toBeVisible()
  await expect.element(page.getByText('LIST_LOST')).not.toBeInTheDocument()
})

test('of forty orders only the one that changed is drawn anew', async () => {
  await openBoard()
  const [{ sessionId, number }] = await simulate<[{ sessionId: string; number: string }]>(
    '/guest/takeout',
    { count: 34 },
  )
  await tab('Odbiór').click()
  await expect.element(card(number)).toBeVisible()
  // The mark of what is new goes by itself.
  await expect.poll(() => document.querySelector('.is-fresh')).toBeNull()

  // Gathers the labels of all cards in which anything changes. A changed text is a node without
  // `closest`, so its parent is asked; changes outside the cards come in as '' and are dropped
  // before the comparison.
  const drawn = new Set<string>()
  const watcher = new MutationObserver((changes) => {
    for (const { target } of changes) {
      const element = target instanceof Element ? target : target.parentElement
      drawn.add(element?.closest('article')?.getAttribute('aria-label') ?? '')
    }
  })
  // Attributes and texts are watched, too, so a card that merely gets another class counts as
  // drawn anew.
  watcher.observe(document.body, {
    subtree: true,
    childList: true,
    characterData: true,
    attributes: true,
  })
  await apiCall(`/station/sessions/${sessionId}/ready?kind=kitchen`, { method: 'PATCH' })
  await expect.element(button(number, 'Wydaj')).toBeVisible()
  watcher.disconnect()
  drawn.delete('')
  // Holds only as long as orders that haven't changed keep their identity from one list to the
  // next, which is what keepUnchanged is for in useBoardTabs.
  expect([...drawn]).toEqual([`Numer ${number}`])
})
