/*
 * Plays the work of a kitchen and a bar at the station queue, against a simulated server that can
 * refuse, delay or lose an answer. openKitchen signs in, connects the live channel and draws the
 * queue; ticket and press then act on the screen by dish. waiting and waitingTicket ask the server
 * directly, so a test can set what is shown against what the server holds. The live channel, the
 * notices and the list of heard sounds are shared by the tests, which is why each one begins by
 * clearing them.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { useSyncQueue } from '@/core/api/syncQueue'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { loadVenueSignals } from '@/device/signals/player'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import Queue from './StationQueue.vue'
import Screen from './StationScreen.vue'
import type { StationQueueSnapshot, StationTicket } from './records'
import { sendAfter } from './tickets/useExpectedTimes'

/** The venue's own recordings, as they are played. */
const heard: string[] = []
// The first test uploads each recording with its own kind as the content, so decoding what follows
// the comma in the data URL tells which one was played: "station.new" comes back as "station.new".
// It is a function and not an arrow because "this" must be the media element.
vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(function (this: HTMLMediaElement) {
  heard.push(atob(this.src.split(',')[1] ?? ''))
  return Promise.resolve()
})

beforeEach(async () => {
  // Disconnected before the reset, so that no event from it reaches the coming test.
  liveChannel.disconnect()
  await simulate('/reset')
  await simulate('/clear')
  notices.value = []
  // Emptied in place, since the spy on play goes on pushing to this same array.
  heard.length = 0
})
afterAll(() => liveChannel.disconnect())

/**
 * The text may stand anywhere in the card, so "2× Żurek" also settles the quantity. waitingTicket
 * compares the start of the server's name instead, which is why one dish is "Schabowy" here and
 * "Kotlet" there.
 */
const ticket = (dish: string) => page.getByRole('article').filter({ hasText: dish })
const press = (dish: string, name: string) => ticket(dish).getByRole('button', { name }).click()

async function openKitchen() {
  await signInAs('kitchen')
  liveChannel.connect()
  // The screen is drawn only once the channel is up, so that changes made on the server from then
  // on can reach it live.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  const screen = await renderScreen(Queue, { props: { kind: 'kitchen' } })
  // A device that has never seen the dishes' pictures moves the tickets as they come.
  await expect.element(page.getByTitle('Pokaż zdjęcie').first()).toBeVisible()
  return screen
}

/**
 * The server's own list, not the screen's: a dish that was marked without the network is still in
 * it until the mark has been sent.
 */
async function waiting(): Promise<StationTicket[]> {
  const query = { kind: 'kitchen', v: 2 }
  const { orders = [] } = await apiCall<StationQueueSnapshot>('/station/queue', { query })
  return orders as StationTicket[]
}

/**
 * Looks once and throws if the dish is missing, so a dish that was only just ordered has to be
 * awaited on the screen first.
 */
async function waitingTicket(dish: string): Promise<StationTicket> {
  const found = (await waiting()).find(({ name }) => name.startsWith(dish))
  if (!found) throw new Error(`No ${dish} waits`)
  return found
}

test('an order stands at its station with its sound as soon as it is sent', async () => {
  await signInAs('owner')
  for (const kind of ['station.new', 'station.overdue']) {
    const body = { dataUrl: `data:audio/wav;base64,${btoa(kind)}`, fileName: `${kind}.wav` }
    await apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
  }
  await loadVenueSignals()

  await openKitchen()
  // Opening the station plays the overdue sound alone; tickets that were already there aren't
  // announced as new.
  expect(heard).toEqual(['station.overdue'])
  await simulate('/guest/order', { table: '10', dish: 'zurek-na-zakwasie', qty: 2 })
  // Sooner than the station looks for itself.
  await expect.element(ticket('2× Żurek'), { timeout: 20_000 }).toHaveTextContent('10')
  // One order of two portions adds one sound, not two.
  expect(heard).toEqual(['station.overdue', 'station.new'])
})

test('a dish that is being made is cancelled only with its cook’s word', async () => {
  await openKitchen()
  await expect.element(ticket('Żeberka')).toHaveTextContent('Goście się rozmyślili')
  await press('Żeberka', 'Nie')
  // The ticket was visible before the answer too, so the question has to be gone before its
  // staying means anything.
  await expect.element(ticket('Żeberka')).not.toHaveTextContent('Anulować')
  await expect.element(ticket('Żeberka')).toBeVisible()
})

test('whoever says no while a colleague says yes reads that the dish is cancelled', async () => {
  await openKitchen()
  const { id } = await waitingTicket('Żeberka')
  const path = `/station/items/${id}/cancel-decision`
  // Holds back the cook's "no" for a minute, once only, so that the colleague's "yes" to the same
  // path isn't delayed.
  await simulate('/fault', { path, method: 'PATCH', delay: 60_000, times: 1 })
  await press('Żeberka', 'Nie')
  // The cook's request must have used up the delay before the colleague's is sent, or the wrong
  // one of the two would be held.
  await expect.poll(() => requestsTo(`PATCH ${path}`)).toHaveLength(1)
  await apiCall(path, { method: 'PATCH', body: { approve: true } })
  await expect.element(ticket('Żeberka')).not.toBeInTheDocument()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([['Pozycja anulowana', '2× Żeberka — 25']])
  await simulate('/clear')
})

test('a cancellation whose answer got lost is looked up before anybody calls it failed', async () => {
  await openKitchen()
  // Without live events the screen can't learn the outcome from a message that happens to arrive;
  // it has to ask.
  liveChannel.disconnect()
  // No limit on the times, so the answer is lost both for the "no" and for the cancellation that
  // follows.
  await simulate('/fault', { path: '/station/items', method: 'PATCH', lose: true })
  await press('Żeberka', 'Nie')
  await expect.element(ticket('Żeberka')).not.toHaveTextContent('Anulować')

  await press('Margherita', 'Szczegóły')
  await press('Margherita', 'Odwołaj pozycję')
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Odwołaj pozycję' }).click()
  await expect.element(ticket('Margherita')).not.toBeInTheDocument()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
})

test('a list that was never read says nothing about what waits, and is asked for again', async () => {
  await signInAs('kitchen')
  await simulate('/fault', { path: '/station/queue', status: 500, error: 'INTERNAL_ERROR' })
  await renderScreen(Queue, { props: { kind: 'kitchen' } })
  const again = page.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(again).toBeVisible()
  // The other tab has to admit the failure as well, and not pass an unread list off as an empty
  // one.
  await page.getByRole('tab', { name: 'Produkcja' }).click()
  await expect.element(again).toBeVisible()
  await expect.element(page.getByText('Nic do przygotowania')).not.toBeInTheDocument()
  await simulate('/clear')
  await again.click()
  await expect.element(page.getByRole('tab', { name: 'Zamówienia 9' })).toBeVisible()
})

test('a cancelled table waits for every station that makes something for it', async () => {
  await openKitchen()
  const { sessionId } = await waitingTicket('Żeberka')
  // This dish starts with a cancellation question of its own. It is answered first, so that the
  // next question can only be the one about the table.
  await press('Żeberka', 'Nie')
  await expect.element(ticket('Żeberka')).not.toHaveTextContent('Anulować')
  const body = { reason: 'Wyszli' }
  await apiCall(`/sessions/${sessionId}/cancel`, { method: 'PATCH', body })

  await expect.element(ticket('Żeberka')).toHaveTextContent('Anulować cały stolik?')
  await press('Żeberka', 'Tak')
  // The first "yes" leaves the ticket where it is, marked as waiting. Both dishes go only after
  // the second one is agreed to.
  await expect.element(ticket('Żeberka')).toHaveTextContent('czeka na pozostałe stanowiska')
  await press('Deska', 'Tak')
  await expect.element(ticket('Deska')).not.toBeInTheDocument()
  await expect.element(ticket('Żeberka')).not.toBeInTheDocument()
})

test('without the network the cook goes on, also after the page was loaded anew', async () => {
  const { unmount } = await openKitchen()
  const { waiting: writes, drain } = useSyncQueue()
  // Only PATCH fails. The list can still be read and still names both dishes, so what keeps them
  // off the screen must be the marks waiting to be sent.
  await simulate('/fault', { status: 503, method: 'PATCH' })
  const dishes = ['Margherita', 'Schabowy']
  for (const dish of dishes) {
    await press(dish, 'Gotowe do odbioru')
    await expect.element(ticket(dish)).not.toBeInTheDocument()
  }
  await expect.poll(() => writes.value).toBe(2)
  // Two marks are waiting, one for each dish, and the cook isn't bothered with an error about
  // either.
  expect(notices.value).toEqual([])

  await unmount()
  await openKitchen()
  for (const dish of dishes) await expect.element(ticket(dish)).not.toBeInTheDocument()

  // Looked up before the fault is cleared, while the server still has both waiting. After the
  // queue is sent they can't be found there.
  const made = [await waitingTicket('Margherita'), await waitingTicket('Kotlet')]
  await simulate('/clear')
  await drain()
  const sent = await requestsTo('PATCH /station/items')
  // The last two requests leave out the attempts that failed before. They must be in the order of
  // the taps, Margherita first.
  expect(sent.slice(-2).map(({ path }) => path)).toEqual(
    made.map(({ id }) => `/station/items/${id}/ready`),
  )
  const left = (await waiting()).map(({ id }) => id)
  expect(made.some(({ id }) => left.includes(id))).toBe(false)
})

test('a whole table that is finished without the network takes no later dish along', async () => {
  await openKitchen()
  const { drain, waiting: writes } = useSyncQueue()
  await page.getByRole('button', { name: /^6 · 3/ }).click()
  await simulate('/fault', { status: 503, path: '/station/sessions' })
  await page.getByRole('button', { name: 'Cały stolik gotowy — 6 (3)' }).click()
  await expect.poll(() => writes.value).toBe(2)
  // Ordered after the tap but before the queue is drained, so by then the table has a dish that
  // the tap didn't mean.
  await simulate('/guest/order', { table: '6', dish: 'zurek-na-zakwasie' })
  await drain()
  await expect.element(ticket('Żurek')).toBeVisible()
  await expect.element(ticket('Margherita')).not.toBeInTheDocument()
  // One ticket is left for the table: the three that the button counted are gone and the later one
  // stays.
  expect((await waiting()).filter(({ tableLabel }) => tableLabel === '6')).toHaveLength(1)
})

test('a whole table takes along no dish that the cook hasn’t seen', async () => {
  await openKitchen()
  // Keeps the new dish from being announced to the screen, so the button still says 3 while the
  // server has four.
  liveChannel.disconnect()
  await simulate('/guest/order', { table: '6', dish: 'zurek-na-zakwasie' })
  await page.getByRole('button', { name: /^6 · 3/ }).click()
  await page.getByRole('button', { name: 'Cały stolik gotowy — 6 (3)' }).click()
  await expect.element(ticket('Margherita')).not.toBeInTheDocument()
  // Asked of the server, because that is where the unseen dish must still be waiting.
  const ofTable = async () => (await waiting()).filter(({ tableLabel }) => tableLabel === '6')
  await expect
    .poll(async () => (await ofTable()).map(({ name }) => name))
    .toEqual([expect.stringMatching('Żurek')])
})

test('what a stool ordered is handed out once, however often the button is tapped', async () => {
  await signInAs('bar')
  const [bar] = await apiCall<{ id: string }[]>('/sessions/bars')
  const body = { barElementId: bar?.id, stoolNo: 3 }
  const { id } = await apiCall<{ id: string }>('/sessions/open-stool', { method: 'POST', body })
  const lines = ['riesling', 'espresso'].map((menuItemId) => ({ menuItemId, qty: 1 }))
  await apiCall(`/sessions/${id}/order`, { method: 'POST', body: { lines } })
  await renderScreen(Queue, { props: { kind: 'bar' } })
  await page.getByRole('button', { name: /Hoker 3/ }).click()
  const button = page.getByRole('button', { name: /^Wszystko wydane/ })
  // Keeps the first request open, so that the second tap falls while it is still on its way.
  await simulate('/fault', { path: '/sessions/items', delay: 60_000 })
  await button.click()
  // The next tap goes straight to the element, since a locator's click would wait for a disabled
  // button to become enabled.
  await expect.element(button.getByRole('progressbar')).toBeVisible()
  ;(button.element() as HTMLElement).click()
  await simulate('/clear')
  await expect.element(button).not.toBeInTheDocument()
  const handedOut = async () => (await requestsTo('PATCH /sessions/items')).map(({ path }) => path)
  // Two different paths mean that both drinks were handed out. The set would hide a repeated
  // request, so the plain list is counted as well.
  await expect.poll(async () => new Set(await handedOut()).size).toBe(2)
  expect(await handedOut()).toHaveLength(2)
})

test('a mark that the server refuses brings the ticket back, and says why until it is read', async () => {
  await openKitchen()
  await simulate('/fault', { status: 409, error: 'FORBIDDEN', method: 'PATCH', times: 1 })
  await press('Margherita', 'Gotowe do odbioru')
  const refusal = page.getByText('1× Margherita — 6: Brak uprawnień')
  await expect.element(refusal).toBeVisible()
  await expect.element(ticket('Margherita')).toBeVisible()
  // A later mark that succeeds must not wipe away the message about the one that was refused.
  await press('Schabowy', 'Gotowe do odbioru')
  await expect.element(ticket('Schabowy')).not.toBeInTheDocument()
  await expect.element(refusal).toBeVisible()
  // Nothing is pressed here: the message goes by itself after a while.
  await expect.element(refusal).not.toBeInTheDocument()
})

test('a dish that can’t be cancelled any more says so in its dialog, and only there', async () => {
  await openKitchen()
  await press('Margherita', 'Szczegóły')
  await press('Margherita', 'Odwołaj pozycję')
  // Refuses the first attempt only; the second press in the same dialog, further down, succeeds.
  await simulate('/fault', { status: 409, error: 'ORDER_LINE_PAID', method: 'PATCH', times: 1 })
  const dialog = page.getByRole('dialog')
  await expect.element(dialog).toHaveTextContent('1× Margherita — 6')
  await dialog.getByRole('button', { name: 'Odwołaj pozycję' }).click()
  await expect.element(dialog).toHaveTextContent('Ta pozycja jest już opłacona')
  // A single match on the whole page shows that no notice repeats what the dialog says.
  expect(page.getByText('Ta pozycja jest już opłacona').elements()).toHaveLength(1)

  await dialog.getByRole('button', { name: 'Odwołaj pozycję' }).click()
  await expect.element(ticket('Margherita')).not.toBeInTheDocument()
  expect(notices.value).toEqual([])
})

test('a dish that a colleague has finished meanwhile is no longer cancelled', async () => {
  await openKitchen()
  const { id } = await waitingTicket('Margherita')
  await press('Margherita', 'Szczegóły')
  await press('Margherita', 'Odwołaj pozycję')
  const dialog = page.getByRole('dialog')
  await expect.element(dialog).toBeVisible()
  // Sent past the screen, as from a colleague's device, while the dialog is open. The dialog
  // stays, but its button can't be used any more.
  await apiCall(`/station/items/${id}/ready`, { method: 'PATCH' })
  await expect.element(dialog).toHaveTextContent('Ta pozycja już tu nie czeka')
  await expect.element(dialog.getByRole('button', { name: 'Odwołaj pozycję' })).toBeDisabled()
})

test('several taps set one expected time', async () => {
  await openKitchen()
  const { prepTimeMinutes = 0 } = await waitingTicket('Kotlet')
  await press('Schabowy', 'Szczegóły')
  const later = ticket('Schabowy').getByRole('button', { name: '+1 min' })
  await expect.element(later).toBeVisible()
  // With the timeouts held still, the three taps fall within one wait, which is then ended by
  // moving the clock on by sendAfter.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (let tap = 0; tap < 3; tap++) (later.element() as HTMLElement).click()
  vi.advanceTimersByTime(sendAfter)
  vi.useRealTimers()
  await expect.element(ticket('Schabowy')).toHaveTextContent(`${prepTimeMinutes + 3} min`)
  // One request carries the sum. From 20 minutes, three taps send 23 once, and not 21, 22 and 23.
  await expect
    .poll(async () => (await requestsTo('PATCH /station/items')).map(({ body }) => body))
    .toEqual([{ minutes: prepTimeMinutes + 3 }])
})

test('a dish that is ready needs no expected time any more', async () => {
  await openKitchen()
  await press('Schabowy', 'Szczegóły')
  const later = ticket('Schabowy').getByRole('button', { name: '+1 min' })
  await expect.element(later).toBeVisible()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  ;(later.element() as HTMLElement).click()
  await press('Schabowy', 'Gotowe do odbioru')
  await expect.element(ticket('Schabowy')).not.toBeInTheDocument()
  // Gives a time that was still waiting its chance to be sent. sendAfter must not grow beyond
  // these 5000 ms, or the check would show nothing.
  vi.advanceTimersByTime(5000)
  vi.useRealTimers()
  // The result isn't needed; the round trip gives a stray request time to arrive before they are
  // counted.
  await waiting()
  const sent = await requestsTo('PATCH /station/items')
  expect(sent.map(({ path }) => path.split('/').pop())).toEqual(['ready'])
})

test('a guest is answered about the dish, once though no answer came, and has been read', async () => {
  await openKitchen()
  const { id } = await waitingTicket('Kotlet')
  await simulate('/guest/chat', { table: '4', itemId: id, text: 'Bez soli też można?' })
  await press('Schabowy', 'Szczegóły')
  // The guest's unread question is counted on the ticket before the chat is opened.
  await expect.element(ticket('Schabowy').getByText('1', { exact: true })).toBeVisible()
  await press('Schabowy', 'Zapytaj gościa')
  const chat = page.getByRole('dialog')
  await expect.element(chat).toHaveTextContent('Bez soli też można?')
  await chat.getByRole('textbox').fill('Oczywiście')
  await simulate('/fault', { path: `/station/items/${id}/chat`, method: 'POST', lose: true })
  await chat.getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(chat.getByRole('listitem').last()).toHaveTextContent('TyOczywiście')
  await expect.element(chat.getByRole('textbox')).toHaveValue('')
  // The question and one answer make two. An answer stored twice would make three, and unread is 0
  // because the chat was opened.
  expect((await waitingTicket('Kotlet')).chat).toEqual({ count: 2, unread: 0 })
})

test('a chat that can’t be read doesn’t look like one in which nobody has written', async () => {
  await openKitchen()
  const { id } = await waitingTicket('Kotlet')
  await simulate('/guest/chat', { table: '4', itemId: id, text: 'Mam alergię na orzechy' })
  await press('Schabowy', 'Szczegóły')
  const path = `/station/items/${id}/chat`
  await simulate('/fault', { path, status: 409, error: 'FORBIDDEN' })
  await press('Schabowy', 'Zapytaj gościa')
  const chat = page.getByRole('dialog')
  await expect.element(chat).toHaveTextContent('Brak uprawnień')
  await simulate('/clear')
  // Nobody presses anything: the event alone makes the open chat read again, now that the fault is
  // cleared.
  await simulate('/event', { type: 'chat.changed' })
  await expect.element(chat).toHaveTextContent('Mam alergię na orzechy')
  await expect.element(chat).not.toHaveTextContent('Brak uprawnień')
})

test('of two hundred tickets only those that change are drawn anew', async () => {
  await simulate('/big-venue', { tables: 60, tickets: 285 })
  await openKitchen()
  await expect.element(page.getByRole('tab', { name: /Zamówienia 2\d\d/ })).toBeVisible()
  // Each article sits in a row of its own, so the list is two levels up.
  const list = page.getByRole('article').first().element().parentElement?.parentElement
  // Of the first six rows the first is left out, the second is cancelled and the other four are
  // watched.
  const [, second, ...others] = [...(list?.children ?? [])].slice(0, 6) as HTMLElement[]
  // Pictures that came in late would count as changes, so they have to be there before the
  // watching begins.
  await expect.poll(() => others.every((row) => row.querySelector('img'))).toBe(true)
  const redrawn: Node[] = []
  const watcher = new MutationObserver((changes) => {
    redrawn.push(...changes.map(({ target }) => target))
  })
  for (const row of others)
    watcher.observe(row, { subtree: true, childList: true, characterData: true })

  await apiCall(`/station/items/${second?.dataset.row}/cancel`, { method: 'PATCH' })
  await expect.poll(() => second?.isConnected).toBe(false)
  // The four rows may move up, but nothing inside them may be added, removed or rewritten. Changes
  // to attributes aren't watched.
  expect(redrawn).toEqual([])
  watcher.disconnect()
})

test('a dish that the waiter cancels doesn’t leave the cook’s screen without a word', async () => {
  await openKitchen()
  await simulate('/guest/order', { table: '10', dish: 'zurek-na-zakwasie', qty: 2 })
  await expect.element(ticket('2× Żurek')).toBeVisible()
  // The quantity is compared too, so that another portion of the same soup isn't taken for this
  // one.
  const soup = (await waiting()).find(({ name, qty }) => name.startsWith('Żurek') && qty === 2)
  await apiCall(`/station/items/${soup?.id}/cancel`, { method: 'PATCH', body: {} })
  await expect.element(ticket('2× Żurek')).not.toBeInTheDocument()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual([['Pozycja anulowana', '2× Żurek — 10']])

  // A dish that is finished leaves without a word, so the only notice is still the one about the
  // soup.
  const board = await waitingTicket('Deska')
  await apiCall(`/station/items/${board.id}/ready`, { method: 'PATCH' })
  await expect.element(ticket('Deska')).not.toBeInTheDocument()
  await expect.poll(() => notices.value).toHaveLength(1)
})

test('no tablet is so narrow that a station slides sideways', async () => {
  await signInAs('kitchen')
  await page.viewport(700, 900)
  await renderScreen(Screen, { props: { kind: 'kitchen' } })
  await expect.element(page.getByRole('article').first()).toBeVisible()
  // Content that is too wide makes the document's scroll width larger than the window.
  expect(document.documentElement.scrollWidth).toBe(innerWidth)
  // The size outlasts the test, so the wide one is not left behind.
  await page.viewport(412, 892)
})
