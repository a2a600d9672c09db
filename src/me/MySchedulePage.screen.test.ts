/*
 * Drives the mounted schedule page in a browser against a simulated server, whose state, faults
 * and live events are steered with simulate. A test reads the person's record through the API,
 * picks a day or a shift from it, acts on the page as that person would, and then checks the words
 * on the page, the notices or the requests that were sent. The API answers for whoever signed in
 * last, so the order of signing in and reading matters. Days are taken from the record and not
 * written down, since the outcome must not depend on the date.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { watchSessionResets } from '@/core/session/sessionReset'
import { addDays } from '@/core/time/days'
import MessagesStaffMessagesCenter from '@/messages/MessagesStaffMessagesCenter.vue'
import type { ScheduleState } from '@/schedule/records'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import MySchedulePage from './MySchedulePage.vue'
import type { MySchedule, MyShift, SwapOption } from './records'
import { ownDayText, shiftTimeText } from './shiftTime'

// The application's own start calls this, and it doesn't run here.
beforeAll(watchSessionResets)
beforeEach(async () => {
  await page.viewport(390, 844)
  // The connection of the test before is closed first; openAs opens one for its own role.
  liveChannel.disconnect()
  await simulate('/reset')
  // Whatever the clock says, people can be asked.
  await simulate('/night', { on: false })
  // The list outlives a test, and a notice left in it could satisfy the next one that polls told.
  notices.value = []
})
afterAll(() => liveChannel.disconnect())

/**
 * Reads the schedule of whoever is signed in at the moment of the call, not of the person the page
 * was opened for.
 */
const mine = () => apiCall<MySchedule>('/schedule/me')

/**
 * Signs in, connects, reads the record and only then draws the page. The record it returns is
 * therefore a snapshot from before anything was tapped; a test that needs the later state calls
 * mine again.
 */
async function openAs(
  role: VenueRole,
  { path = '/me', component = MySchedulePage as object } = {},
) {
  await signInAs(role)
  liveChannel.connect()
  // Waits until the live connection stands, so that no test sends an event before somebody
  // listens.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const record = await mine()
  await renderScreen(component, { path })
  // This card is the sign that the schedule has loaded. Tests may look for rows as soon as openAs
  // is done.
  await expect.element(card('Najbliższe dwa tygodnie')).toBeInTheDocument()
  return record
}

const card = (name: string | RegExp) => page.getByRole('region', { name })
/**
 * The row is found by the day as the page words it, and looked up anew at each use, so one locator
 * serves before and after a change.
 */
const dayRow = (day: string) =>
  card('Najbliższe dwa tygodnie')
    .getByRole('listitem')
    .filter({ hasText: ownDayText(day) })
const dialog = (name: string) => page.getByRole('dialog', { name })
/**
 * A function and not a value, so that expect.poll can read the notices again until the expected
 * one is there.
 */
const told = () => notices.value.map(({ text }) => String(text))

/** A day on which the person neither works nor has said anything. */
function freeDay({ today, shifts, marks }: MySchedule): string {
  // Shifts and marks both make a day taken, whatever kind of mark it is.
  const taken = new Set([...shifts, ...marks].map(({ day }) => day))
  // Today and the thirteen days after it: from 2026-11-11 they run to 2026-11-24. Later days have
  // no row in the card of two weeks.
  const days = Array.from({ length: 14 }, (_, later) => addDays(today, later))
  return days.find((day) => !taken.has(day)) ?? ''
}

/** The first one after today, so that it hasn't begun at any hour. */
const nextShift = ({ shifts, today }: MySchedule) =>
  found(shifts.find(({ busy, day }) => !busy && day > today))

/**
 * Stops the test with a clear reason, where an undefined shift would fail later in some locator.
 */
function found(shift: MyShift | undefined): MyShift {
  if (!shift) throw new Error('The demo has no such shift.')
  return shift
}

test('people see at once when they work next; a tap says that they want to, can’t, or neither', async () => {
  const record = await openAs('waiter')
  // A shift that has started counts only while it is also marked as soon; otherwise the next one
  // in the list is taken.
  const next = found(record.shifts.find(({ started, soon }) => !started || soon))
  // In the viewport and not just in the document: on a phone's screen it must be seen without
  // scrolling.
  await expect.element(page.getByText(shiftTimeText(next))).toBeInViewport()

  const mark = dayRow(freeDay(record)).getByRole('button')
  await expect.element(mark).toHaveTextContent('Wolne')
  // The day starts as “Wolne”, and three taps lead round to it again. Each word is awaited before
  // the next tap, so no tap meets a state that is still changing.
  for (const word of ['Chcę pracować', 'Nie mogę', 'Wolne']) {
    await mark.click()
    await expect.element(mark).toHaveTextContent(word)
  }
})

test('a wish whose answer got lost isn’t called failed where the schedule shows it', async () => {
  const record = await openAs('waiter')
  const mark = dayRow(freeDay(record)).getByRole('button')
  await simulate('/fault', { path: '/schedule/me/availability', lose: true })
  await mark.click()
  await expect.element(mark).toHaveTextContent('Chcę pracować')
  // Once the button is free again the attempt is over. Only then does the absence of an error,
  // which is looked up once and without waiting, mean anything.
  await expect.element(mark).toHaveAttribute('aria-disabled', 'false')
  expect(page.getByText(/nie odpowiada/).query()).toBeNull()
})

test('what a manager has written into a day, only a manager changes', async () => {
  await signInAs('kitchen')
  const record = await mine()
  // Chosen while the kitchen is signed in, because the record read as a manager would be the
  // manager's own.
  const day = freeDay(record)
  await signInAs('manager')
  const body = { userId: record.me.userId, day, kind: 'off' }
  await apiCall(`/schedule/marks?from=${day}&to=${day}`, { method: 'PUT', body })

  await openAs('kitchen')
  await expect.element(dayRow(day)).toHaveTextContent('zmienia menadżer')
  // Forced, as an ordinary click would wait for the button to become enabled. The point is that
  // even a tap that gets there sends nothing.
  await dayRow(day).getByRole('button').click({ force: true })
  expect(await requestsTo('PUT /schedule/me')).toEqual([])
})

test('a shift is given away once, although the answer got lost', async () => {
  const shift = nextShift(await openAs('kitchen'))
  // Only the first request for the shift's details fails, so “Spróbuj ponownie” gets through.
  const refusal = { status: 500, error: 'INTERNAL_ERROR', times: 1 }
  await simulate('/fault', { path: '/schedule/me/shifts', ...refusal })
  await dayRow(shift.day).getByRole('button', { name: 'Oddaj albo zamień' }).click()
  await page.getByText('Oddaj zmianę', { exact: true }).click()
  const form = dialog('Oddaj zmianę')
  await form.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  // This fault isn't limited to one time, so it lasts until it is cleared below. The first
  // “Zapytaj” loses its answer, and the form stays open for a second.
  await simulate('/fault', { path: '/schedule/me/giveaway', lose: true })
  await form.getByRole('button', { name: /^Zapytaj/ }).click()
  await expect.element(form).toHaveTextContent('nic się nie podwoi')
  await simulate('/clear')
  await form.getByRole('button', { name: /^Zapytaj/ }).click()
  await expect.element(form).not.toBeInTheDocument()

  await expect.element(card('Twoje prośby')).toHaveTextContent(shiftTimeText(shift))
  await expect.element(dayRow(shift.day)).toHaveTextContent('Prośba wysłana')
  // The button must be the only one of its name to be clicked, so a request made twice would show
  // here. Once it is withdrawn, the row offers the shift again.
  await card('Twoje prośby').getByRole('button', { name: 'Wycofaj prośbę' }).click()
  await expect
    .element(dayRow(shift.day).getByRole('button', { name: 'Oddaj albo zamień' }))
    .toBeVisible()
})

test('a colleague is asked for their shift in place of one’s own', async () => {
  const shift = nextShift(await openAs('waiter'))
  await dayRow(shift.day).getByRole('button', { name: 'Oddaj albo zamień' }).click()
  await page.getByText('Zamień się', { exact: true }).click()
  const form = dialog('Z kim się zamieniasz?')
  await expect.element(form.getByRole('button', { name: 'Zaproponuj zamianę' })).toBeDisabled()
  // Marek may have several shifts to offer; any of them will do.
  await form
    .getByRole('radio', { name: /^Marek/ })
    .first()
    .click()
  await form.getByRole('button', { name: 'Zaproponuj zamianę' }).click()
  // The pattern also fixes the order: the colleague, the exchange, then the state of waiting.
  await expect.element(card('Twoje prośby')).toHaveTextContent(/Zamiana z: Marek.*⇄.*Czeka/)
})

/** In an hour, whatever the clock says. */
async function planShiftSoon(userId: string): Promise<string> {
  // Leaves the manager signed in, so the caller has to sign in again as the person concerned.
  await signInAs('manager')
  const { now } = await apiCall<ScheduleState>('/schedule')
  // Minutes of the day, wrapped at midnight: at 23:30 (1410) the start is 1470 % 1440 = 30. That
  // is less than 1410, so the shift belongs to the next day.
  const start = (now.min + 60) % 1440
  const day = start < now.min ? addDays(now.day, 1) : now.day
  const body = { day, skill: 'kitchen', also: [], start, end: start + 120, userId }
  await apiCall(`/schedule/shifts?from=${day}&to=${day}`, { method: 'POST', body })
  await apiCall('/schedule/publish', { method: 'POST', body: { from: day, to: day } })
  return day
}

test('whoever can’t come to a shift that begins soon is told whom to phone, and sees who knows of it', async () => {
  await signInAs('kitchen')
  // The id is read before planShiftSoon begins, thus still as the kitchen.
  const day = await planShiftSoon((await mine()).me.userId)
  const { shifts } = await openAs('kitchen')
  // The day may hold another shift besides the planned one, each with its own button.
  await dayRow(day).getByRole('button', { name: 'Nie przyjdę' }).first().click()
  const form = dialog('Nie przyjdę do pracy')
  // At some hours another shift of that day has begun.
  const isAtWork = shifts.some((shift) => shift.day === day && shift.started)
  await expect
    .element(form)
    .toHaveTextContent(isAtWork ? 'Twoja zmiana już trwa' : 'mniej niż 2 godziny')
  await expect
    .element(form.getByRole('link', { name: 'Zadzwoń: Marek' }))
    .toHaveAttribute('href', expect.stringMatching(/^tel:\+48\d{9}$/))

  await expect.element(form.getByRole('button', { name: 'Zgłoś nieobecność' })).toBeDisabled()
  await form.getByRole('button', { name: 'Chore dziecko' }).click()
  // Refuses the first attempt only. The form must stay open and keep the chosen reason, so that
  // the same button works the second time.
  await simulate('/fault', {
    path: '/schedule/me/absence',
    status: 409,
    error: 'FORBIDDEN',
    times: 1,
  })
  await form.getByRole('button', { name: 'Zgłoś nieobecność' }).click()
  await expect.element(form).toHaveTextContent('Brak uprawnień')
  await form.getByRole('button', { name: 'Zgłoś nieobecność' }).click()
  await expect
    .element(card('Twoje zgłoszenia'))
    .toHaveTextContent('Menadżer jeszcze tego nie widział')
  // The last request is the one that was accepted after the refusal. The tapped reason arrives as
  // its code, and a single day as equal ends.
  expect((await requestsTo('POST /schedule/me/absence')).at(-1)?.body).toEqual({
    from: day,
    to: day,
    reason: 'child',
  })
})

test('a message leads to the days that somebody asks about, and they are filled in', async () => {
  await signInAs('manager')
  const { today } = await apiCall<ScheduleState>('/schedule')
  // Days 40 to 60 lie far beyond the two weeks that the page lists anyway, so they can only be
  // filled in through the card for the asked days.
  const [from, to] = [addDays(today, 40), addDays(today, 60)]
  const body = { from, to, deadline: addDays(today, 10) }
  await apiCall(`/schedule/availability-requests?from=${today}&to=${today}`, {
    method: 'POST',
    body,
  })

  await openAs('waiter', { path: '/me?avail=1' })
  // A pattern, because the name of the month depends on the day the test runs.
  const month = card(/^Dyspozycyjność na/)
  await expect.element(month).toBeInViewport()
  const first = month.getByRole('button').first()
  await first.click()
  await expect.element(first).toHaveAccessibleName(/: Chcę pracować$/)
  await month.getByRole('button', { name: 'Gotowe, wyślij' }).click()
  await expect.element(month).toHaveTextContent('Wysłane')
})

test('a number that is being typed outlives changes of the schedule and on the person’s other device', async () => {
  await openAs('waiter')
  const phone = page.getByRole('textbox', { name: 'Telefon tej osoby' })
  const save = card('Kontakt do Ciebie').getByRole('button', { name: 'Zapisz' })
  await phone.fill('60012')
  await expect.element(save).toBeDisabled()
  // Counted before the event: only when the number has grown has the page read the schedule again,
  // and only then does the untouched field prove something.
  const read = (await requestsTo('GET /schedule/me')).length
  await simulate('/event', { type: 'schedule.changed', data: { by: 'marek' } })
  await expect.poll(async () => (await requestsTo('GET /schedule/me')).length).toBeGreaterThan(read)
  await expect.element(phone).toHaveValue('60012')
  await phone.fill('600123456')
  // Stands for the other device: it changes the emergency name while the phone number here is
  // typed but not saved.
  const body = { ...(await mine()).profile, emergencyName: 'Mama' }
  await apiCall('/auth/contact', { method: 'POST', body })
  await save.click()
  await expect.poll(told).toContain('Zapisano')
  // Both changes must survive, so saving here may not send back the old, empty name. The nine
  // typed digits come back with +48 before them.
  const saved = { emergencyName: 'Mama', emergencyPhone: '+48600123456' }
  expect((await mine()).profile).toMatchObject(saved)
})

/** Kasia asks Marek for one of his shifts. */
async function askForSwap() {
  // Leaves the waiter signed in; both tests that use this open the page as the manager afterwards.
  await signInAs('waiter')
  const shiftId = nextShift(await mine()).id
  const options = await apiCall<SwapOption[]>(`/schedule/me/shifts/${shiftId}/swap-options`)
  const otherShiftId = options.find(({ name }) => name === 'Marek')?.otherShiftId
  await apiCall('/schedule/me/swap', { method: 'POST', body: { shiftId, otherShiftId } })
}

test('a yes that only lost its answer has arrived', async () => {
  await askForSwap()
  await openAs('manager')
  await simulate('/fault', { path: '/schedule/me/offers', lose: true })
  await card('Prośby do Ciebie').getByRole('button', { name: 'Zgadzam się' }).click()
  await expect.element(card('Prośby do Ciebie')).toHaveTextContent('Czeka na zgodę menadżera')
  // The notice is awaited first, so a late error would have had time to appear before the single
  // look below.
  await expect.poll(told).toContainEqual(expect.stringContaining('menadżer'))
  expect(page.getByText(/nie odpowiada/).query()).toBeNull()
})

test('a question that is answered in its message is answered in the open schedule, too', async () => {
  await signInAs('manager')
  // Messages that were already pending are acknowledged, so that the swap is the one that asks.
  for (const { id } of await apiCall<{ id: string }[]>('/staff-messages/pending')) {
    await apiCall(`/staff-messages/${id}/ack`, { method: 'POST' })
  }
  await askForSwap()

  // The page and the message centre are drawn side by side in one application, so an answer in the
  // dialog has to reach the card without a reload.
  const component = defineComponent(() => () => [h(MySchedulePage), h(MessagesStaffMessagesCenter)])
  await openAs('manager', { component })
  await expect.element(card('Prośby do Ciebie')).toHaveTextContent('Kasia proponuje zamianę')
  await dialog('Kasia').getByRole('button', { name: 'Zgadzam się' }).click()
  await expect.element(card('Prośby do Ciebie')).toHaveTextContent('Czeka na zgodę menadżera')
})

test('whoever deletes their account here reads that it is gone', async () => {
  await openAs('waiter')
  await page.getByRole('button', { name: 'Usuń konto' }).click()
  const question = dialog('Usunąć konto na zawsze?')
  await question.getByLabelText('Wpisz hasło').fill('morenta1')
  // The first button only opens the question; the account goes after the password and this second
  // button.
  await question.getByRole('button', { name: 'Usuń konto na zawsze' }).click()
  await expect.element(page.getByText('Konto zostało usunięte.')).toBeVisible()
  await page.getByRole('button', { name: 'Zamknij' }).click()
})
