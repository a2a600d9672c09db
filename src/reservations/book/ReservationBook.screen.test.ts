/*
 * Drives the reservation book in a browser against a simulated server and checks what staff read,
 * which notices appear and which requests were sent. A test opens the screen through openBook or a
 * helper built on it, acts through the Polish labels, and plays other people by calling the API
 * directly. Faults set with simulate make answers late, lost or refused. The server's world, the
 * notices and the live channel are shared by the tests, so they are put back before each one.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { formatLongDay } from '@/core/i18n/dates'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'
import { venueClock, venueDateTime, venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { Reservation } from '@/floor/records'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Book from './ReservationBook.vue'

// The channel is closed before the reset, so each test connects anew to a fresh world. Notices
// live in a module and would otherwise turn up in the next test's told().
beforeEach(async () => {
  liveChannel.disconnect()
  await simulate('/reset')
  notices.value = []
})
afterAll(() => liveChannel.disconnect())

/**
 * The zone is read from the session at each call, so sign in before asking for a day.
 */
const inDays = (days: number) =>
  venueDay(Date.now() + days * 86_400_000, venueTimeZone(useAuthStore().venueTimezone))

/**
 * The order matters: the session comes first, then the live connection, and the screen is rendered
 * only once that stands. Changes made behind the page's back can then reach it from the start.
 */
async function openBook({ as = 'waiter' as VenueRole, query = '' } = {}) {
  await signInAs(as)
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const screen = await renderScreen(Book, { path: `/admin/reservations${query}` })
  return {
    ...screen,
    // Without exact, a name matches as part of a longer one, so '1 Wolny' would also find a table
    // 11.
    table: (name: string) => screen.getByRole('button', { name, exact: true }),
    row: (guest: string) => screen.getByRole('listitem').filter({ hasText: guest }),
    // Non-breaking spaces become plain ones, so that notices can be compared with texts typed
    // here.
    told: () => notices.value.map(({ text }) => String(text).replaceAll('\u00a0', ' ')),
  }
}

/** Nobody has booked for it yet; late guests of tonight may come tomorrow. */
const freeDay = () => inDays(2)

/** The plan of an evening on which every table is free. */
async function openFreeEvening(time = '18:00') {
  const book = await openBook()
  await book.getByRole('textbox', { name: 'Dzień' }).fill(freeDay())
  await book.getByLabelText('Godzina').fill(time)
  return book
}

/**
 * The dialog must be open already, since this only fills it in. The locator it gives is looked up
 * anew at each use, so it also finds a dialog of the same name that is opened later.
 */
async function fillIn(name = 'Anna Nowak', phone = '+48 601') {
  const dialog = page.getByRole('dialog', { name: 'Zarezerwuj' })
  await dialog.getByRole('textbox', { name: 'Imię' }).fill(name)
  await dialog.getByRole('textbox', { name: 'Telefon' }).fill(phone)
  return dialog
}

/** Somebody else books the table first. */
function bookFirst(tableId: string, time = '18:00', guestName = 'Jan') {
  // The booking goes straight to the API under the session of the test, past the page, on the same
  // free day that openFreeEvening shows. The hour is meant on the venue's clock, whatever zone the
  // browser runs in.
  const startAt = venueDateTime(freeDay(), time, 'Europe/Warsaw')
  const body = { tableId, partySize: 2, startAt, guestName, guestPhone: '600 100 200' }
  return apiCall('/reservations', { method: 'POST', body })
}

/** The day's list that holds the guests who are late now; after midnight that is yesterday's. */
async function openLateList(query = '?view=list') {
  const book = await openBook({ query })
  // At 00:10, 25 minutes ago was 23:45 of the day before, so the list has to be turned back one
  // day; at 20:00 both days are the same and the page stays where it opened.
  const startedAt = Date.now() - 25 * 60_000
  const lateDay = venueDay(startedAt, 'Europe/Warsaw')
  if (lateDay !== inDays(0)) await book.getByRole('textbox', { name: 'Dzień' }).fill(lateDay)
  return book
}

test('a guest on the telephone gets a table with a few taps', async () => {
  const book = await openFreeEvening()
  // One tap more makes a party of three, as the request below shows, so the form starts from two.
  await book.getByRole('button', { name: 'Ile osób +1' }).click()
  await book.table('1 Wolny').click()
  const dialog = page.getByRole('dialog', { name: 'Zarezerwuj' })
  await expect.element(dialog).toHaveTextContent('Godzina: 18:00 · Miejsca: 4')
  await expect.element(dialog).toHaveTextContent('Brakuje: Imię, Telefon')
  await fillIn()
  await dialog.getByRole('button', { name: 'Zarezerwuj' }).click()

  // Waiting for the dialog to go comes first, because told() reads the notices once and doesn't
  // wait for them.
  await expect.element(dialog).not.toBeInTheDocument()
  expect(book.told()).toEqual(['Zarezerwowano'])
  await expect.element(book.table('1 Zarezerwowany')).toBeVisible()
  const [request] = await requestsTo('POST /reservations')
  expect(request?.body).toEqual({
    tableId: 'sala-1',
    partySize: 3,
    startAt: venueDateTime(freeDay(), '18:00', 'Europe/Warsaw')?.toISOString(),
    guestName: 'Anna Nowak',
    guestPhone: '+48 601',
  })
})

test('whoever comes second reads that the table is gone, and picks another one', async () => {
  const book = await openFreeEvening()
  await book.table('1 Wolny').click()
  const dialog = await fillIn()
  // The table is taken while the form is already open, so the page offered it in good faith and
  // only the server can refuse it.
  await bookFirst('sala-1')
  await dialog.getByRole('button', { name: 'Zarezerwuj' }).click()
  await expect.element(dialog).toHaveTextContent('Ten stolik jest już zajęty')
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // This click waits until the plan shows the table as booked. No form for table 1 may come of it,
  // since the next dialog must be the one for table 2, with the name typed before gone.
  await book.table('1 Zarezerwowany').click()
  await book.table('2 Wolny').click()
  await expect.element(dialog).toHaveTextContent('Stolik 2')
  await expect.element(dialog.getByRole('textbox', { name: 'Imię' })).toHaveValue('')
})

test('a booking whose answer was lost is made once', async () => {
  const book = await openFreeEvening()
  await book.table('1 Wolny').click()
  const dialog = await fillIn()
  // The answer is lost, so the page can't know whether the booking was stored. The form stays open
  // with an alert and is sent a second time unchanged.
  await simulate('/fault', { method: 'POST', path: '/reservations', lose: true })
  await dialog.getByRole('button', { name: 'Zarezerwuj' }).click()
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await dialog.getByRole('button', { name: 'Zarezerwuj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  // The day is read from the API rather than from the screen: nobody else has booked for it, so a
  // second copy would make the length 2.
  const day = await apiCall<Reservation[]>('/reservations/day', { query: { date: freeDay() } })
  expect(day).toHaveLength(1)
})

test('an hour at which the venue is closed is booked after a second word', async () => {
  const book = await openFreeEvening('04:00')
  await book.table('1 Wolny').click()
  const dialog = await fillIn()
  await dialog.getByRole('button', { name: 'Zarezerwuj' }).click()
  await expect.element(dialog).toHaveTextContent('Lokal jest o tej porze zamknięty.')
  await dialog.getByRole('button', { name: 'Zapisz mimo to' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  const requests = await requestsTo('POST /reservations')
  // The first request goes out without force and is refused; only 'Zapisz mimo to' sends the same
  // booking with force set to true.
  expect(requests.map(({ body }) => (body as { force?: true }).force)).toEqual([undefined, true])
})

test('a quarter of an hour on, the evening ends in the next day', async () => {
  const book = await openFreeEvening('23:45')
  // The last of the two '15 min' buttons goes forward, the first goes back. From 23:45 on the free
  // day, two days from now, a quarter more is 00:00 three days from now, so the day field must
  // move along with the time.
  await book.getByRole('button', { name: '15 min' }).last().click()
  await expect.element(book.getByLabelText('Godzina')).toHaveValue('00:00')
  await expect.element(book.getByRole('textbox', { name: 'Dzień' })).toHaveValue(inDays(3))
  // Jan is booked on the free day, not on the day now shown. The list is therefore empty until it
  // is turned back by one day.
  await bookFirst('sala-1', '18:00')
  await book.getByRole('button', { name: 'Lista' }).click()
  await expect.element(book.getByText('Brak rezerwacji na ten dzień')).toBeVisible()
  await book.getByRole('button', { name: 'Poprzedni dzień' }).click()
  await expect.element(book.row('Jan')).toBeVisible()
})

test('the hour that comes twice in autumn is gone through both times', async () => {
  const book = await openBook()
  await book.getByRole('textbox', { name: 'Dzień' }).fill('2027-10-31')
  await book.getByLabelText('Godzina').fill('03:00')
  // Nine quarters are 135 minutes. Back from 03:00, four lead to 02:00, four more go through the
  // same hour again, and the ninth gives 01:45; if the hour were passed once, it would be 00:45.
  // The clock text is alike in both hours, which is why useBookMoment also keeps the exact moment
  // in turnedTo.
  for (let quarter = 0; quarter < 9; quarter++) {
    await book.getByRole('button', { name: '15 min' }).first().click()
  }
  await expect.element(book.getByLabelText('Godzina')).toHaveValue('01:45')
})

test('in the hour that spring leaves out, a table is booked for the one after it', async () => {
  const book = await openBook()
  // On this night the clocks go from 02:00 straight to 03:00, so 02:30 doesn't exist; the form
  // must show the hour that will be booked, 03:30, and not the one typed.
  await book.getByRole('textbox', { name: 'Dzień' }).fill('2028-03-26')
  await book.getByLabelText('Godzina').fill('02:30')
  await book.table('1 Wolny').click()
  await expect
    .element(page.getByRole('dialog', { name: 'Zarezerwuj' }))
    .toHaveTextContent('Godzina: 03:30')
})

test('guests come with one more, and are seated', async () => {
  const book = await openLateList()
  await book.row('Tomasz Lis').getByRole('button', { name: 'Zmień rezerwację' }).click()
  const dialog = page.getByRole('dialog', { name: 'Zmień rezerwację' })
  await dialog.getByRole('button', { name: 'Ile osób +1' }).click()
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  const [change] = await requestsTo('PATCH /reservations/')
  // Name and phone weren't touched, so they stay out of the request and can't overwrite what
  // somebody else has changed in them. The start is sent along even though only the party grew,
  // here from four to five.
  expect(Object.keys(change?.body ?? {})).toEqual(['startAt', 'partySize'])

  await expect.element(book.row('Tomasz Lis')).toHaveTextContent('Sala główna · 5')
  await book.row('Tomasz Lis').getByRole('button', { name: 'Gość przyszedł' }).click()
  await expect.element(book.row('Tomasz Lis')).toHaveTextContent('Przy stole')
})

test('whoever turns to the list before the page has begun finds the bookings there', async () => {
  // The first reading of the floor is held back for a minute, so the test turns to the list while
  // the plan is still waiting for its answer.
  const tonight = { path: '/reservations/floor-availability', delay: 60_000, times: 1 }
  await simulate('/fault', tonight)
  const book = await openBook()
  await book.getByRole('button', { name: 'Lista' }).click()
  await simulate('/clear')
  await expect.element(book.getByRole('listitem').first()).toBeVisible()
})

test('guests of the evening who come after midnight are expected that night', async () => {
  const book = await openFreeEvening()
  await bookFirst('sala-1', '22:00')
  await book.getByRole('button', { name: 'Lista' }).click()
  await book.row('Jan').getByRole('button', { name: 'Zmień rezerwację' }).click()
  const dialog = page.getByRole('dialog', { name: 'Zmień rezerwację' })
  const nextDay = formatLongDay(inDays(3))
  // At 22:00 the form doesn't name the next day. At 00:30 the same evening has run past midnight,
  // so the date appears, and the hour isn't taken for the early morning before.
  await expect.element(dialog).not.toHaveTextContent(nextDay)
  await dialog.getByLabelText('Godzina').fill('00:30')
  await expect.element(dialog).toHaveTextContent(nextDay)
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  // The booking has left the day on which it was opened: that list is empty, and Jan stands on the
  // following day at 00:30.
  await expect.element(book.getByText('Brak rezerwacji na ten dzień')).toBeVisible()
  await book.getByRole('button', { name: 'Następny dzień' }).click()
  await expect.element(book.row('Jan')).toHaveTextContent('00:30')
})

test('a booking that was changed or cancelled without an answer is so, and nobody reads otherwise', async () => {
  const book = await openBook({ query: '?view=list' })
  await book.getByRole('textbox', { name: 'Dzień' }).fill(freeDay())
  await bookFirst('sala-1')
  // The change reaches its end without an answer, yet the form must close as if it had been
  // answered. The test doesn't clear the fault before it goes on to cancel the booking.
  await simulate('/fault', { path: '/reservations/', method: 'PATCH', lose: true })
  await book.row('Jan').getByRole('button', { name: 'Zmień rezerwację' }).click()
  const form = page.getByRole('dialog', { name: 'Zmień rezerwację' })
  await form.getByRole('button', { name: 'Ile osób +1' }).click()
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(form).not.toBeInTheDocument()

  await book.row('Jan').getByRole('button', { name: 'Odwołaj rezerwację' }).click()
  const question = page.getByRole('dialog', { name: 'Odwołaj rezerwację' })
  // The dialog, its button and the button in the row share one name, so the button is looked for
  // inside the question.
  const cancel = question.getByRole('button', { name: 'Odwołaj rezerwację' })
  await cancel.click()
  await expect.element(question).not.toBeInTheDocument()
  await expect.element(book.row('Jan')).not.toBeInTheDocument()
  expect(book.told()).not.toContain('Serwer morenty nie odpowiada')
})

test('two people change one booking: only what both changed is asked about', async () => {
  // Booking through the API needs a session, and the booking has to exist before the page opens;
  // openBook signs in again later.
  await signInAs('waiter')
  await bookFirst('sala-1')
  const readBooking = async () => {
    const day = await apiCall<Reservation[]>('/reservations/day', { query: { date: freeDay() } })
    return day[0]
  }
  const booking = await readBooking()
  // A colleague's change sends start and party together, so a party of 2 in the first call leaves
  // that field as it was and only moves the hour.
  const colleague = (time: string, partySize: number) =>
    apiCall(`/reservations/${booking?.id}`, {
      method: 'PATCH',
      body: {
        startAt: venueDateTime(freeDay(), time, 'Europe/Warsaw')?.toISOString(),
        partySize,
      },
    })
  const book = await openBook({ query: '?view=list' })
  await book.getByRole('textbox', { name: 'Dzień' }).fill(freeDay())
  await book.row('Jan').getByRole('button', { name: 'Zmień rezerwację' }).click()
  const dialog = page.getByRole('dialog', { name: 'Zmień rezerwację' })
  await dialog.getByRole('textbox', { name: 'Telefon' }).fill('600 100 201')
  // Only the hour changes elsewhere and only the phone changes here, so the open form takes over
  // 19:30 and keeps the typed number without asking.
  await colleague('19:30', 2)
  await expect.element(dialog.getByLabelText('Godzina')).toHaveValue('19:30')
  await expect.element(dialog.getByRole('textbox', { name: 'Telefon' })).toHaveValue('600 100 201')

  await dialog.getByRole('button', { name: 'Ile osób +1' }).click()
  // Now both sides have changed the party from 2, to 3 here and to 4 there. The hour, untouched
  // here, still follows the colleague to 20:00.
  await colleague('20:00', 4)
  await expect.element(dialog.getByLabelText('Godzina')).toHaveValue('20:00')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  const question = page.getByRole('dialog').filter({ hasText: 'Zostaw moje' })
  // The text is the label followed directly by both values, 3 for mine and 4 for theirs; neither
  // the hour nor the phone is asked about.
  await expect.element(question).toHaveTextContent('Ile osób34')
  await question.getByRole('button', { name: 'Zostaw moje' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  // The stored booking is a mixture: party and phone from this form, the hour from the colleague.
  const stored = await readBooking()
  expect(stored).toMatchObject({ partySize: 3, guestPhone: '600 100 201' })
  expect(venueClock(Date.parse(stored?.startAt ?? ''), 'Europe/Warsaw')).toBe('20:00')
})

test('an alert leads to the guest who stayed away; a refused card is charged again', async () => {
  await signInAs('waiter')
  // The day is reckoned from three hours ago, so at 01:30 the guest is looked for on yesterday's
  // list.
  const date = venueDay(Date.now() - 180 * 60_000, 'Europe/Warsaw')
  const day = await apiCall<Reservation[]>('/reservations/day', { query: { date } })
  const late = day.find(({ guestName }) => guestName === 'Piotr Sowa')
  const book = await openBook()
  await book.getByRole('textbox', { name: 'Dzień' }).fill(date)
  // The address arrives while the page is already open, so the page has to follow a change of
  // query and not only the one it began with.
  await book.router.push(`/admin/reservations?view=list&mark=${late?.id}&from=alert`)

  const question = page.getByRole('dialog', { name: 'Nieprzyjście' })
  await expect.element(question).toHaveTextContent(/pobrać opłatę 50,00.zł\?Piotr Sowa · Stolik T3/)
  // View and mark are used up and leave the address once the question is open; 'from' stays.
  expect(book.router.currentRoute.value.fullPath).toBe('/admin/reservations?from=alert')
  await question.getByRole('button', { name: 'Nieprzyjście' }).click()
  await expect.element(book.row('Piotr Sowa')).toHaveTextContent('Pobranie nieudane')
  // The notice is polled for, since it needn't be there yet when the row has changed.
  await expect.poll(() => notices.value.at(-1)?.color).toBe('error')

  await book.row('Piotr Sowa').getByRole('button', { name: 'Pobierz ponownie' }).click()
  // Charging again asks through a dialog of the same name, so the same locator serves for both.
  await question.getByRole('button', { name: 'Nieprzyjście' }).click()
  await expect.element(book.row('Piotr Sowa')).toHaveTextContent(/Opłata pobrana · 50,00.zł/)

  await book.row('Piotr Sowa').getByRole('button', { name: 'Cofnij nieprzyjście' }).click()
  const undo = page.getByRole('dialog', { name: 'Cofnij nieprzyjście' })
  await undo.getByRole('button', { name: 'Cofnij nieprzyjście' }).click()
  await expect.element(book.row('Piotr Sowa')).toHaveTextContent('Zarezerwowana')
  expect(book.told()).toContain('Nieprzyjście cofnięte · Opłata zwrócona')
})

test('a courier reads that guests are late, and charges nobody', async () => {
  const book = await openBook({ as: 'courier', query: '?view=list' })
  await book
    .getByRole('textbox', { name: 'Dzień' })
    .fill(venueDay(Date.now() - 25 * 60_000, 'Europe/Warsaw'))
  // Waiting for the row first gives the next check its meaning: a button is also missing while the
  // list hasn't been read.
  await expect.element(book.row('Tomasz Lis')).toHaveTextContent('Gość nie dotarł')
  await expect
    .element(book.row('Tomasz Lis').getByRole('button', { name: /Gość|Nieprzyjście/ }))
    .not.toBeInTheDocument()
})

test('a day that cannot be read is not called empty; the day in hand stays', async () => {
  const book = await openLateList()
  await expect.element(book.row('Tomasz Lis')).toBeVisible()
  await simulate('/fault', { path: '/reservations/day', status: 500, error: 'SERVER_ERROR' })
  // The event stands in for a live connection that came back, which makes the page read the day
  // again, this time into the fault.
  dispatchEvent(new CustomEvent('morenta:sse:reconnected'))
  // Without waiting for another request, the next check could pass before the failing read had
  // even begun.
  await vi.waitFor(async () => {
    expect((await requestsTo('GET /reservations/day')).length).toBeGreaterThan(1)
  })
  await expect.element(book.row('Tomasz Lis')).toBeVisible()
  // The fault still holds, so this day can't be read either. The old rows must go, because they
  // belong to another day, and an alert takes their place instead of the text for an empty day.
  await book.getByRole('textbox', { name: 'Dzień' }).fill(inDays(3))
  await expect.element(book.row('Tomasz Lis')).not.toBeInTheDocument()
  await expect.element(book.getByRole('alert')).toBeVisible()
  await expect.element(book.getByText('Brak rezerwacji na ten dzień')).not.toBeInTheDocument()
})

test('what was cancelled is shown today, hidden on other days and never printed', async () => {
  const book = await openFreeEvening()
  await Promise.all(
    ['1', '2', '3'].map((table) => bookFirst(`sala-${table}`, '18:00', `Gość ${table}`)),
  )
  await book.getByRole('button', { name: 'Lista' }).click()
  await book.row('Gość 2').getByRole('button', { name: 'Odwołaj rezerwację' }).click()
  const question = page.getByRole('dialog', { name: 'Odwołaj rezerwację' })
  await question.getByRole('button', { name: 'Odwołaj rezerwację' }).click()
  // Of three bookings one was cancelled, and the count leaves it out just as the list does.
  await expect.element(book.getByText('2 rezerwacje')).toBeVisible()
  await expect.element(book.row('Gość 2')).not.toBeInTheDocument()
  // The box stays ticked while the list is printed, so the paper must leave the cancelled booking
  // out even when the screen shows it.
  await book.getByRole('checkbox', { name: 'Pokaż odwołane' }).click()
  await expect.element(book.row('Gość 2')).toHaveTextContent(/Odwołana · przez obsługę/)

  await book.getByRole('button', { name: 'Drukuj' }).click()
  const { body } = printedWindow().document
  expect(body.textContent).toContain('18:00–19:30')
  expect(body.textContent).toContain('Gość 3')
  expect(body.textContent).not.toContain('Gość 2')
})
