/*
 * Runs the waiter's board in a real browser against a simulated server, and checks what a waiter
 * sees after taps, after other people's work and after failures. Each test opens the board through
 * openBoard, changes the world with simulate or apiCall, and then waits for the page to follow.
 * Elements are found by role and by their Polish text, so a changed wording breaks tests here. The
 * live connection and the notices live in modules and outlast a single test, which is why they are
 * cleared before each one.
 */
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { type Component, defineComponent, h, provide, ref, shallowRef } from 'vue'
import { frameBarKey } from '@/components/frameBar'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { TableState } from '@/floor/records'
import { resetVenueChannels } from '@/core/session/channels'
import { useReservationMarks } from '@/reservations/reservationMarks'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { isOpenLine } from './orderLines'
import type { SessionOrder } from './records'
import Board from './WaiterBoard.vue'

// Notices left from an earlier test would spoil the checks that compare the whole list, such as
// the one for an empty list. The connection is closed first, so that the next openBoard has to
// build its own.
beforeEach(async () => {
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
})
// The hook above disconnects before a test, so nothing else would close the connection of the last
// one.
afterAll(() => liveChannel.disconnect())

/** The board above the row that the frame has at the screen's lower edge. */
const FramedBoard = defineComponent(() => {
  // Null until the footer is mounted. The board is rendered before it, so it has to cope with a
  // place that comes later.
  const footPlace = shallowRef<HTMLElement | null>(null)
  provide(frameBarKey, { isShown: ref(false), backPlace: ref(null), footPlace })
  return () => [h(Board), h('footer', { ref: footPlace, style: 'position: fixed; bottom: 0' })]
})

/**
 * The order matters: the sign-in comes before the connection, and the board is rendered once the
 * connection stands. Otherwise an event that a test causes right after opening could be sent
 * before anybody listens. It doesn't wait for the rooms to load, so tests of a failed start can
 * use it, too.
 */
async function openBoard(board: Component = Board) {
  await signInAs('waiter')
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const screen = await renderScreen(board, { path: '/waiter' })
  const card = (name: string) => screen.getByRole('region', { name })
  // The helpers return locators, which search the page anew at each use. A test can therefore make
  // one before its row exists and go on using it after the row has gone.
  const row = (cardName: string, text: string | RegExp) =>
    card(cardName).getByRole('listitem').filter({ hasText: text })
  /** A table in the list view. */
  const table = (room: string, name: string | RegExp) => card(room).getByRole('button', { name })
  return { ...screen, card, row, table }
}

/**
 * Amounts and units may be joined by no-break spaces; they become plain ones here, so that
 * expected texts can be typed as usual. It reads the list at the moment of the call, so a notice
 * still to come needs expect.poll.
 */
function told() {
  return notices.value.map(({ text }) => String(text).replaceAll('\u00a0', ' '))
}

// The order dialog and the taken table are all the answer there is: a tap that worked adds no
// notice.
test('one tap seats guests at a free table and opens their order', async () => {
  const board = await openBoard()
  await board.table('Sala główna', '1 Wolny').click()
  await expect.element(board.getByRole('dialog', { name: /Zamówienie · 1/ })).toBeVisible()
  await expect.element(board.table('Sala główna', '1 Zajęty')).toBeInTheDocument()
  expect(told()).toEqual([])
})

test('where guests help themselves at the buffet, nobody is told to ask for a room', async () => {
  await simulate('/channels', { tableQrMode: 'no_tables' })
  resetVenueChannels()
  // Runs even if the test fails, so the changed channels don't reach the tests after it.
  onTestFinished(resetVenueChannels)
  await simulate('/fault', { path: '/venue/my-workplace', status: 200, data: { rooms: [] } })
  const board = await openBoard()
  // Waits for the buffet first. On a page that hasn't loaded yet, the text below would be missing
  // anyway, and its check would prove nothing.
  await expect.element(board.card('Bufet')).toBeVisible()
  await expect.element(board.getByText(/^Nie masz dziś przydzielonej sali/)).not.toBeInTheDocument()
})

test('on a weak network, the table shows that the tap counted', async () => {
  const board = await openBoard()
  const table = board.table('Sala główna', '1 Wolny')
  await expect.element(table).toBeVisible()
  // A minute's delay outlasts the checks, so the busy mark can be seen for certain. Clearing the
  // faults below lets the order open without waiting that long.
  await simulate('/fault', { path: '/sessions/open', delay: 60_000 })
  await table.click()
  await expect.element(table).toHaveAttribute('aria-busy', 'true')
  await simulate('/clear')
  await expect.element(board.getByRole('dialog', { name: /Zamówienie · 1/ })).toBeVisible()
})

// With lose, the work is done but its answer doesn't arrive. Four kinds of write go through this
// in turn: cleaning, seating a booked party, asking for a refill and opening a table. Each has to
// end as a success.
test('what is done although no answer came is never called failed', async () => {
  const board = await openBoard()
  // Limited to PATCH, so that reading under the same path still gets its answers; the POST for
  // reservations below is limited in the same way.
  await simulate('/fault', { path: '/sessions/', method: 'PATCH', lose: true })
  await simulate('/fault', { path: '/sessions/open', lose: true })
  await simulate('/fault', { path: '/reservations/', method: 'POST', lose: true })
  await simulate('/fault', { path: '/buffet/refill-request', lose: true })
  const failure = board.getByText('Serwer morenty nie odpowiada')

  // The anchor keeps the number 11 at the beginning of the row, so that a match further on in its
  // text doesn't count.
  await board.row('Do sprzątnięcia', /^11/).getByRole('button').click()
  await expect.poll(told).toEqual(['Posprzątane'])
  await expect.element(failure).not.toBeInTheDocument()

  // Neither does a second tap seat others at a table that has just been taken.
  await board.table('Sala główna', /^3 Zarezerwowany/).click()
  await board.getByRole('button', { name: 'Gość przyszedł' }).click()
  await expect.poll(told).toContain('Gość posadzony')
  // The dialog has to close as after any success; were it still open, a second tap would be
  // possible.
  await expect.element(board.getByRole('dialog')).not.toBeInTheDocument()

  await board.getByRole('button', { name: 'Poproś o dokładkę' }).click()
  const refill = board.getByRole('dialog', { name: 'Poproś o dokładkę' })
  await refill.getByRole('button', { name: 'Pierogi z kapustą' }).click()
  await refill.getByRole('button', { name: 'Wyślij prośbę' }).click()
  // The notice sums up the request: one portion of the one dish that was tapped.
  await expect.poll(told).toContain('Poproszono o dokładkę: 1 porc. · Pierogi z kapustą')
  await expect.element(refill).not.toBeInTheDocument()

  await board.table('Sala główna', /^1 Wolny/).click()
  const order = board.getByRole('dialog', { name: /Zamówienie · 1/ })
  await expect.element(order).toBeVisible()
  // Checked again at the end, because the lost answers since the first check could each have
  // brought the message up.
  await expect.element(failure).not.toBeInTheDocument()
})

test('whoever opens the table that calls has answered the call', async () => {
  const board = await openBoard()
  // Nobody marks the call as answered here; the tap that opens the order is all that happens.
  await board.row('Wymagają uwagi', 'Woła kelnera').getByRole('button').click()
  await expect.element(board.getByRole('dialog', { name: /Zamówienie · 6/ })).toBeVisible()
  await expect.element(board.row('Wymagają uwagi', 'Woła kelnera')).not.toBeInTheDocument()
})

test('guests who move in the middle of ordering take along what was chosen', async () => {
  const board = await openBoard()
  await board.table('Taras', 'T2 Wolny').click()
  const order = (label: string) => board.getByRole('dialog', { name: `Zamówienie · ${label}` })
  // Without exact, the name would also match longer ones that contain it.
  await order('T2').getByRole('button', { name: 'Sernik', exact: true }).click()
  await order('T2').getByRole('button', { name: 'Przenieś stolik' }).click()
  const tables = board.getByRole('dialog', { name: 'Przenieś cały stolik' })
  await expect.element(tables.getByText('T3')).toBeVisible()
  // Measures the list entry around the text, relative to its list, so that a new order of the
  // tables shows as another number.
  const place = () =>
    tables.getByText('T3').element().closest<HTMLElement>('.v-list-item')?.offsetTop
  const before = place()
  // A colleague seats others at a table above; the one that was meant stays under the finger.
  await simulate('/guest/arrive', { table: '21' })
  // The disabled entry proves that the colleague's guests have reached the open list. Measured
  // earlier, the place would be the same simply because nothing had happened yet.
  await vi.waitFor(() =>
    expect(tables.element().querySelector('.v-list-item--disabled')).toBeTruthy(),
  )
  expect(place()).toBe(before)
  await tables.getByText('T3').click()
  // The 1 in the button's name is the dish chosen at T2, which now waits to be sent from T3.
  const send = order('T3').getByRole('button', { name: /^Złóż zamówienie · 1/ })
  await expect.element(send).toBeEnabled()
})

// The writes go straight to the server instead of through the board's buttons, so the board has to
// learn of them from outside. The call for the waiter belongs to the party: after the move from T2
// it stands under table 1, and T2 is free.
test("a colleague's work shows at once", async () => {
  const board = await openBoard()
  await expect.element(board.table('Taras', 'T2 Wolny')).toBeVisible()
  const opening = { method: 'POST', body: { tableId: 'taras-T2' } }
  const party = await apiCall<{ id: string }>('/sessions/open', opening)
  await expect.element(board.table('Taras', 'T2 Zajęty')).toBeVisible()
  await simulate('/guest/call', { table: 'T2' })
  await expect.element(board.row('Wymagają uwagi', 'T2 · Taras')).toHaveTextContent('Woła kelnera')

  const moving = { method: 'PATCH', body: { tableId: 'sala-1' } }
  await apiCall(`/sessions/${party.id}/move`, moving)
  await expect.element(board.row('Wymagają uwagi', '1 · Sala')).toHaveTextContent('Woła kelnera')
  await expect.element(board.table('Taras', 'T2 Wolny')).toBeVisible()
})

test('a dish that its cook gave up is told until somebody opens the order', async () => {
  await simulate('/guest/order', { table: '4', dish: 'kotlet-schabowy' })
  let board = await openBoard()
  const table = board.table('Sala główna', '4 Zajęty')
  await expect.element(table).toBeVisible()
  const tables = await apiCall<TableState[]>('/sessions/floor', { query: { roomId: 'sala' } })
  const party = tables.find(({ label }) => label === '4')?.sessionId
  // Reads the order anew at each call and cancels the first line that is still open, so a line
  // given up earlier isn't picked twice. The test calls it three times and needs that many open
  // lines at the table.
  async function giveUpNext(reason: string) {
    const { items } = await apiCall<SessionOrder>(`/sessions/${party}/order`)
    const path = `/station/items/${items.find(isOpenLine)?.id}/cancel`
    await apiCall(path, { method: 'PATCH', body: { reason } })
  }

  const notice = board.row('Wymagają uwagi', 'Anulowano')
  await giveUpNext('Skończyło się mięso')
  await expect.element(notice).toHaveTextContent('Anulowano · 1× Kaczka · Skończyło się mięso')
  // The phone was in a pocket, and begins the page anew.
  await board.unmount()
  // The notice was seen but its order wasn't opened, so it has to survive the new start. The
  // locator made with the first board finds it on the second one.
  board = await openBoard()
  await expect.element(notice).toBeVisible()
  await notice.getByRole('button').click()
  const order = board.getByRole('dialog', { name: /Zamówienie · 4/ })
  await expect.element(notice).not.toBeInTheDocument()

  // Whoever has the order open sees it there.
  await giveUpNext('Przypalone')
  await expect.element(order).toHaveTextContent('Przypalone')
  await order.getByRole('button', { name: 'Schowaj' }).click()
  // The order has to be gone before the next dish is given up, or the waiter would count as having
  // seen it there.
  await expect.element(order).not.toBeInTheDocument()
  await giveUpNext('Brak kotletów')
  // Between the first × and the reason no second × may stand, so the notice lists one dish: those
  // seen before don't come back.
  await expect.element(notice).toHaveTextContent(/Anulowano · 1× [^×]+ · Brak kotletów/)
})

test('a dish given up while the phone slept is told, though as much was ordered since', async () => {
  const duck = { table: '5', dish: 'kaczka-z-jablkami' }
  await simulate('/guest/order', duck)
  let board = await openBoard()
  await expect.element(board.table('Sala główna', '5 Zajęty')).toBeVisible()
  // With the board gone, nothing on the page can notice the cancellation while it happens; the
  // next board has to find it out from what it reads.
  await board.unmount()

  const findTable = async () => {
    const tables = await apiCall<TableState[]>('/sessions/floor', { query: { roomId: 'sala' } })
    return tables.find(({ label }) => label === '5')
  }
  // Read while the first duck is still in the total. One duck is then taken off and another added,
  // which brings the total back to the same sum.
  const before = await findTable()
  const { items } = await apiCall<SessionOrder>(`/sessions/${before?.sessionId}/order`)
  await apiCall(`/station/items/${items.at(-1)?.id}/cancel`, { method: 'PATCH', body: {} })
  await simulate('/guest/order', duck)
  // Makes sure of the case itself: with an equal total, a board that compared totals alone would
  // miss the cancelled dish.
  expect((await findTable())?.orderTotal).toBe(before?.orderTotal)

  board = await openBoard()
  await expect.element(board.row('Wymagają uwagi', 'Anulowano · 1× Kaczka')).toBeVisible()
})

test('a table that was booked a moment ago stands out', async () => {
  const board = await openBoard()
  const booked = board.table('Taras', 'T6 Wolny')
  // Shows that the mark below comes from the note and wasn't there from the start.
  await expect.element(booked).not.toHaveAttribute('data-reservation-mark')
  // The booking joins two tables in one label, and T6 has to be found as a part of it.
  useReservationMarks().note('new', { roomName: 'Taras', tableLabel: 'T3 + T6' })
  await expect.element(booked).toHaveAttribute('data-reservation-mark', 'new')
})

test('a whole table is served with one tap, and all tables are cleaned with another', async () => {
  const board = await openBoard()
  // The 3 counts the dishes that are ready for T1.
  await board.getByRole('button', { name: /Doniesiono cały stolik — T1 \(3\)/ }).click()
  await expect.element(board.row('Gotowe do odbioru', 'Flat white')).not.toBeInTheDocument()
  // The duck stays, so the tap served one table and not the whole card.
  await expect.element(board.row('Gotowe do odbioru', 'Kaczka')).toBeVisible()

  await board.getByRole('button', { name: 'Wszystkie posprzątane' }).click()
  // The card goes away together with its last row; an empty one isn't shown.
  await expect.element(board.card('Do sprzątnięcia')).not.toBeInTheDocument()
  await expect.element(board.table('Taras', 'T5 Wolny')).toBeVisible()
})

test('what could not be done says why and stays to be done', async () => {
  const board = await openBoard()
  // The fault strikes once, so the same button works at the second tap. It is set after the board
  // has opened and meets the next PATCH, whatever its path.
  await simulate('/fault', { method: 'PATCH', status: 409, error: 'ORDER_NOT_OPEN', times: 1 })
  const dirty = board.row('Do sprzątnięcia', 'T5')
  await dirty.getByRole('button').click()
  const failure = board.getByRole('alert')
  await expect.element(failure).toHaveTextContent('To zamówienie jest już zamknięte')
  // No success may be told beside the failure.
  expect(told()).toEqual([])
  await dirty.getByRole('button').click()
  await expect.element(dirty).not.toBeInTheDocument()
  await expect.poll(told).toEqual(['Posprzątane'])
  // The message of the first try has to leave once the second one has worked.
  await expect.element(failure).not.toBeInTheDocument()
})

test('a wish that the server never heard is done stays to be done', async () => {
  const board = await openBoard()
  const wish = board.row('Prośby gości', 'Krzesełko')
  await expect.element(wish).toBeVisible()
  // Neither the mark nor the look at what is left gets through.
  await simulate('/fault', { path: '/guest-requests', status: 503 })
  await wish.getByRole('button', { name: 'Zrobione' }).click()
  // The first read belongs to the start of the board; a second one shows that it looked again
  // after the tap. Without this wait, the row could still be there merely because nothing had been
  // tried yet.
  await expect.poll(async () => (await requestsTo('GET /guest-requests')).length).toBeGreaterThan(1)
  await expect.element(wish).toBeVisible()
})

test('on a phone, the tables in sight stay under the finger when a dish gets ready', async () => {
  // The size is set before rendering, so the board is laid out for a phone from the start.
  await page.viewport(360, 740)
  const board = await openBoard()
  const free = board.table('Sala główna', '1 Wolny')
  await expect.element(free).toBeVisible()
  // The distance to the window's upper edge, not to the page's: scrolling that makes up for a new
  // row above leaves it as it was.
  const top = () => Math.round(free.element().getBoundingClientRect().top)
  // The last card above the tables is in sight, too.
  scrollBy(0, board.card('Sala główna').element().getBoundingClientRect().top - 300)
  const before = top()
  await simulate('/guest/pay-failed', { table: '10' })
  // A failed payment adds a row above the tables. It may well lie out of sight, so being in the
  // document is enough.
  await expect.element(board.row('Wymagają uwagi', '10 · Sala')).toBeInTheDocument()
  // One pixel is allowed for, since positions are rounded and scrolling may not hit fractions.
  expect(Math.abs(top() - before)).toBeLessThanOrEqual(1)
})

test('on a phone, one tap leads past all that is to be done to the tables', async () => {
  await page.viewport(360, 740)
  // The plain board has no foot place around it; the frame supplies the one at the lower edge.
  const board = await openBoard(FramedBoard)
  const jump = board.getByRole('button', { name: 'Stoliki' })
  const calling = board.table('Sala główna', '6 Woła')
  await expect.element(calling).not.toBeInViewport()
  await expect.element(jump).toBeVisible()

  // Behind another tab of the desk there is nothing to jump to.
  const { style } = board.container
  // Hides the board without unmounting it, so the button has to go because of what can be seen,
  // not because its component ended.
  style.display = 'none'
  await expect.element(jump).not.toBeInTheDocument()
  style.display = ''
  await jump.click()
  await expect.element(calling).toBeInViewport()
  // Once the tables are in sight, the button has done its work and makes room.
  await expect.element(jump).not.toBeInTheDocument()
})

test('a guest who is late can be charged; one who is expected only seated', async () => {
  const board = await openBoard()
  // Set after the board has opened, and for one request, so that it meets the look at the bookings
  // when the table is tapped and lets the retry through.
  await simulate('/fault', { path: '/reservations/day', status: 500, error: 'BOOM', times: 1 })
  await board.table('Sala główna', /^2 Wkrótce/).click()
  const expected = board.getByRole('dialog', { name: '2' })
  // Without knowing of the booking, nobody else is seated there.
  await expect.element(expected.getByRole('alert')).toHaveTextContent('BOOM')
  await expected.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(expected).toHaveTextContent(/Anna Kowalska.*Nieprzyjście oznaczysz od/)
  // Before the time that the dialog names, a missing guest can't be marked, so there is nothing to
  // charge.
  await expect
    .element(expected.getByRole('button', { name: 'Nieprzyjście' }))
    .not.toBeInTheDocument()
  await expected.getByRole('button', { name: 'Gość przyszedł' }).click()
  await expect.element(board.table('Sala główna', /^2 Zajęty/)).toBeVisible()

  await board.table('Sala główna', /^3 Zarezerwowany/).click()
  const late = board.getByRole('dialog', { name: '3' })
  await late.getByRole('button', { name: 'Nieprzyjście' }).click()
  const question = board.getByRole('dialog', { name: 'Nieprzyjście' })
  await expect.element(question).toHaveTextContent('Tomasz Lis')
  // The button is looked up inside the question, because the table's dialog behind it has one of
  // the same name.
  await question.getByRole('button', { name: 'Nieprzyjście' }).click()
  await expect.poll(told).toContain('Opłata pobrana · 50,00 zł')
  await expect.element(board.table('Sala główna', '3 Wolny')).toBeVisible()
})

test('a booking that ends while the waiter looks at it is charged nothing', async () => {
  const board = await openBoard()
  await board.table('Sala główna', /^3 Zarezerwowany/).click()
  const late = board.getByRole('dialog', { name: '3' })
  await late.getByRole('button', { name: 'Nieprzyjście' }).click()
  await expect.element(board.getByRole('dialog', { name: 'Nieprzyjście' })).toBeVisible()

  await simulate('/guest/cancel-booking', { guestName: 'Tomasz Lis' })
  // Closes by itself: nobody taps here, and the question has lost the booking that it was about.
  await expect.element(board.getByRole('dialog', { name: 'Nieprzyjście' })).not.toBeInTheDocument()
  // The table's own dialog stays open and shows the new state. The space is optional, as the
  // number and the state may stand in separate elements.
  await expect.element(late).toHaveTextContent(/^3 ?Wolny/)
  await expect.element(late.getByRole('button', { name: 'Nieprzyjście' })).not.toBeInTheDocument()
})

test('after closing time the buffet goes on, and the tables are back with the next day', async () => {
  const board = await openBoard()
  const lunch = { id: 'lunch', name: 'Obiad', time: '13:00' }
  await simulate('/day', { open: false, carriedOpen: [lunch] })
  // The event makes the board read again and find the day closed. What it finds matters here, not
  // the orders that the event's type speaks of.
  await simulate('/event', { type: 'order.changed' })
  await expect.element(board.getByText('Dzień zakończony · trwa: Obiad · 13:00')).toBeVisible()
  // The tables go while the buffet stays, since the carried lunch is still running.
  await expect.element(board.card('Sala główna')).not.toBeInTheDocument()
  await expect.element(board.card('Bufet')).toBeVisible()

  await simulate('/day', { open: true, carriedOpen: [] })
  await expect.element(board.card('Sala główna')).toBeVisible()
})

test('a failed start is no missing room, and heals with the next look', async () => {
  // The board may look again by itself at any moment, and the next look heals it.
  await simulate('/fault', { path: '/venue/my-workplace', status: 500, error: 'BOOM' })
  const board = await openBoard()
  // The failure is seen before the fault is cleared; otherwise the test might pass without a
  // failed start.
  await expect.element(board.getByRole('alert').filter({ hasText: 'BOOM' })).toBeVisible()
  await simulate('/clear')
  // Stands for the next look: no button is tapped to try again.
  await simulate('/event', { type: 'order.changed' })
  await expect.element(board.card('Taras')).toBeVisible()
  // The rooms alone aren't enough; the old message has to be gone as well.
  await expect.element(board.getByRole('alert')).not.toBeInTheDocument()
})
