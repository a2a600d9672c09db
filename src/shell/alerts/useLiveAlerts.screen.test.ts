/*
 * Runs the live alerts inside the shell frame in a browser, against a simulated world that raises
 * events, loses answers and cuts streams. The tests sign in, open the frame, wait until it
 * listens, and then compare the visible notices and the requests sent with what should have
 * happened. They cover a change of user on the same device, an answer that gets lost, bookings
 * made during a gap in the connection, and a reply passed on to a guest.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h } from 'vue'
import { VApp } from 'vuetify/components'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { watchSessionResets } from '@/core/session/sessionReset'
import { useReservationMarks } from '@/reservations/reservationMarks'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Frame from '../ShellFrame.vue'

watchSessionResets()
// The channel is shared by the whole module, so each test starts with it closed and openFrame
// connects it again.
beforeEach(() => liveChannel.disconnect())
afterAll(() => liveChannel.disconnect())

/** With the parts that come after the first screen. */
async function openFrame(role: VenueRole, path = '/manager') {
  // The sign-in comes before rendering, so the frame starts with the right role.
  await signInAs(role)
  const bars = h('div', { id: 'frame-bars' })
  const screen = await renderScreen(() => h(VApp, () => [bars, h(Frame)]), { path })
  liveChannel.connect()
  // An event raised before the channel is open could be missed, so the tests get the screen only
  // after this.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  // The request for the desk serves as the sign that the parts which load later are running.
  await vi.waitFor(async () => {
    expect(await requestsTo('GET /venue/my-desk')).not.toHaveLength(0)
  })
  return screen
}

/**
 * The data may stay empty, because the alert functions accept events with missing fields.
 */
const raise = (type: string, data = {}) => simulate('/alert', { type, data })
const shown = () =>
  [...document.querySelectorAll('[data-notice]')].map((notice) => notice.textContent?.trim())

test('whoever takes over the device finds nothing of the one before', async () => {
  const screen = await openFrame('manager')
  await raise('delivery.unclaimed')
  await expect.element(screen.getByText('Nikt nie wziął tej dostawy')).toBeVisible()
  const question = screen.getByRole('button', { name: 'Kończy się:' })
  await expect.element(question).toBeVisible()

  // The frame is not rendered again: what the manager saw has to disappear from the running one.
  await signInAs('waiter')
  await expect.poll(shown).toEqual([])
  await expect.element(question).not.toBeInTheDocument()
  // The order is deliberate: once the notice of the later event is visible, the absence of a
  // dialog for the earlier one says something.
  await raise('roster.reminder')
  await raise('order.bulk')
  await expect.element(screen.getByText('Duże zamówienie od gościa')).toBeVisible()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
})

test('a question about a dish is answered once, also when the answer is lost', async () => {
  const screen = await openFrame('manager')
  await screen.getByRole('button', { name: 'Kończy się:' }).click()
  // Set after the question has loaded and before the click, so that it hits the answer to the
  // decision, three times in a row.
  await simulate('/fault', { path: '/restock/decisions/', method: 'POST', lose: true, times: 3 })
  const buyToday = screen.getByRole('button', { name: 'Kup dziś' })
  // Several questions can offer this button, so the test compares counts: exactly one may go,
  // although the answer was lost.
  const before = buyToday.elements().length
  await buyToday.first().click()
  await vi.waitFor(() => expect(buyToday.elements()).toHaveLength(before - 1))
  await expect.element(screen.getByText('Dopisano do listy pilnych zakupów')).toBeVisible()
})

test('what happened to the bookings while the device was cut off is told afterwards, once', async () => {
  // The counts below are exact, so bookings left over from other tests would upset them.
  await simulate('/reset')
  const screen = await openFrame('waiter')
  // Waits for a second request for the day, so that the stream is cut only after these loads have
  // been sent.
  await vi.waitFor(async () => {
    expect((await requestsTo('GET /reservations/day')).length).toBeGreaterThan(1)
  })
  const { newSinceEntry, ofTable } = useReservationMarks()
  await simulate('/streams/end')
  // Booked while the stream is down. It starts in half an hour because new bookings are announced
  // only when they are for today.
  await simulate('/guest/book', { table: '1', guestName: 'Ola Bąk', inMinutes: 30 })
  await expect.element(screen.getByText(/Nowa rezerwacja · 1 .* „Ola Bąk”/)).toBeVisible()
  expect([newSinceEntry.value, ofTable('Sala główna', '1')]).toEqual([1, 'new'])

  await simulate('/guest/cancel-booking', { guestName: 'Ola Bąk' })
  // Cancelling takes the booking out of the count of new ones, but the table keeps a mark, now
  // 'cancelled'.
  await expect.poll(() => newSinceEntry.value).toBe(0)
  expect(ofTable('Sala główna', '1')).toBe('cancelled')
})

test('an answer reaches the guest whom nobody at the station heard', async () => {
  // The question has to exist first, since its id goes into the event; without an id the alert
  // would have no button for answering.
  const { itemId } = await simulate<{ itemId: string }>('/guest/chat')
  const screen = await openFrame('waiter')
  await raise('chat.escalated', { orderItemId: itemId })
  await screen.getByRole('button', { name: 'Rozwiń' }).click()
  await screen.getByRole('button', { name: 'Odpowiedz' }).click()
  await userEvent.fill(screen.getByRole('textbox'), 'Tak, ma gluten')
  await screen.getByRole('button', { name: 'Wyślij' }).click()
  // Opening the dialog leaves the notice in place, so its disappearance shows that the answer was
  // sent.
  await expect.element(screen.getByText('Pytanie czeka na odpowiedź')).not.toBeInTheDocument()
  const [sent] = await requestsTo(`POST /station/items/${itemId}/chat/relay`)
  expect(sent?.body).toEqual({ text: 'Tak, ma gluten' })
})
