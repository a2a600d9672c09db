/*
 * Drives the station's queue screen in a real browser against a simulated platform, from a plan or
 * a waiter's request to the stock that is booked. Tests act through the platform's own calls and
 * through clicks on the Polish texts a cook sees, then compare the screen, the notices and the
 * platform's figures. The signed-in session, the live channel, the notices and the list of played
 * recordings are shared by all tests, so the set-up before each one has to put them back in a
 * fixed order.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import type { BuffetBoard } from '@/buffet/records'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { loadVenueSignals } from '@/device/signals/player'
import type { PrepPlan, PrepSemi, PrepTaskInput } from '@/prep/records'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Queue from '../StationQueue.vue'

/** The venue's own recordings, as they are played. */
const heard: string[] = []
// Each test recording holds nothing but its signal's name in base64, so decoding the part after
// the comma of the data URL tells which signal was played. The resolved promise stands in for a
// playback that has started.
vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(function (this: HTMLMediaElement) {
  heard.push(atob(this.src.split(',')[1] ?? ''))
  return Promise.resolve()
})

// The order matters. The channel is closed before the platform is emptied, the recordings are
// stored as owner and loaded before the kitchen signs in, and the channel opens with the kitchen's
// session. Waiting for the connection keeps a test from causing an event before the screen can
// hear of it. The two lists are emptied last, so that nothing from the set-up counts.
beforeEach(async () => {
  liveChannel.disconnect()
  localStorage.clear()
  await simulate('/reset')
  await simulate('/clear')
  await signInAs('owner')
  for (const kind of ['station.new', 'buffet.plan']) {
    const body = { dataUrl: `data:audio/wav;base64,${btoa(kind)}`, fileName: `${kind}.wav` }
    await apiCall(`/venue/signals/${kind}`, { method: 'PUT', body })
  }
  await loadVenueSignals()
  await signInAs('kitchen')
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  heard.length = 0
  notices.value = []
})
afterAll(() => liveChannel.disconnect())

const batch = (name: string) => page.getByRole('article').filter({ hasText: name })
const press = (name: string, button: string) =>
  batch(name).getByRole('button', { name: button }).click()

/**
 * Takes any component, so that a desk of several queues can be opened too. Such a desk has a
 * production tab for each station, which is why every matching tab is clicked and the first of the
 * matching dishes is enough to go on.
 */
async function openProduction(component: Parameters<typeof renderScreen>[0] = Queue) {
  const screen = await renderScreen(component, { props: { kind: 'kitchen' } })
  for (const tab of page.getByRole('tab', { name: /Produkcja/ }).elements()) {
    ;(tab as HTMLElement).click()
  }
  await expect.element(batch('Żeberka').first()).toBeVisible()
  return screen
}

/** The office plans a sauce and sends it to its station. */
async function release(given: PrepTaskInput = {}): Promise<string> {
  // 1387.5 ml reads as 1,39 l in the box, so a rounded figure sent back by mistake would show up
  // in the stock as 1390.
  const sauce = { refType: 'semi', ingredientId: 'sos-pomidorowy', quantity: 1387.5, unit: 'ml' }
  const body = { ...sauce, targetTime: '', note: '', ...given }
  const { tasks } = await apiCall<PrepPlan>('/prep/tasks', { method: 'POST', body })
  await apiCall('/prep/release', { method: 'POST', body: {} })
  // Relies on the answer listing the newly planned task last.
  return tasks.at(-1)?.id ?? ''
}

async function sauceInStock() {
  const semis = await apiCall<PrepSemi[]>('/prep/semis')
  return semis.find(({ name }) => name === 'Sos pomidorowy')?.stockQuantity ?? 0
}

test('a released plan is heard and seen at its station, and booked to the millilitre', async () => {
  await renderScreen(Queue, { props: { kind: 'kitchen' } })
  const tab = page.getByRole('tab', { name: /Produkcja/ })
  await expect.element(tab).toHaveTextContent('Produkcja 1')
  const before = await sauceInStock()
  await release()
  await expect.element(tab).toHaveTextContent('Produkcja 3')
  // The count went up by two, yet the signal sounded once: it goes with the release, not with each
  // card.
  expect(heard).toEqual(['station.new'])
  await tab.click()

  const made = batch('Sos pomidorowy').getByRole('textbox', { name: 'Zrobiona ilość' })
  await expect.element(made).toHaveValue('1,39')
  // Stepping into the box without typing must not turn the rounded 1,39 into an edit; the stock
  // has to grow by the full 1387.5 ml.
  await made.click()
  await press('Sos pomidorowy', 'Zrobione')
  await expect.element(batch('Sos pomidorowy')).not.toBeInTheDocument()
  expect(await sauceInStock()).toBe(before + 1387.5)

  await release()
  // The locator looks the box up again, so it now finds the second batch. 1,25 l differs from the
  // plan and is booked as 1250 ml on top of the first 1387.5.
  await made.fill('1,25')
  await press('Sos pomidorowy', 'Zrobione')
  await expect.element(batch('Sos pomidorowy')).not.toBeInTheDocument()
  expect(await sauceInStock()).toBe(before + 1387.5 + 1250)
})

test('what was made is booked once, though it was refused first and then no answer came', async () => {
  await openProduction()
  const before = await sauceInStock()
  await release()
  const done = '/prep/tasks'
  // Set only after the release, which posts to the same path itself and would use up the single
  // fault.
  await simulate('/fault', {
    path: done,
    status: 409,
    error: 'FORBIDDEN',
    method: 'POST',
    times: 1,
  })
  await press('Sos pomidorowy', 'Zrobione')
  await expect.element(page.getByText('Brak uprawnień')).toBeVisible()
  await expect.element(batch('Sos pomidorowy')).toBeVisible()

  // This time the answer gets lost instead of being a refusal. One press must still clear the
  // card, and the stock may grow by one batch only.
  await simulate('/fault', { path: done, lose: true, method: 'POST', times: 1 })
  await press('Sos pomidorowy', 'Zrobione')
  await expect.element(batch('Sos pomidorowy')).not.toBeInTheDocument()
  expect(await sauceInStock()).toBe(before + 1387.5)
})

test('of two cooks who finish the same batch, the second reads whose count holds', async () => {
  await openProduction()
  const id = await release()
  const made = batch('Sos pomidorowy').getByRole('textbox', { name: 'Zrobiona ilość' })
  await made.fill('1,25')
  // The news of the first one is still on its way.
  liveChannel.disconnect()
  // The first cook reports 900 ml while this screen, cut off from the news, still offers the batch
  // with 1,25 l typed in. The notice must name the 900 that were booked, not the second cook's
  // 1250.
  await apiCall(`/prep/tasks/${id}/done`, { method: 'POST', body: { producedQty: 900 } })
  await press('Sos pomidorowy', 'Zrobione')
  await expect.element(batch('Sos pomidorowy')).not.toBeInTheDocument()
  await expect
    .poll(() => notices.value.map(({ text }) => text))
    .toEqual(['Sos pomidorowy · Zrobił(a): Piotr · Zrobiona ilość: 900\u00a0ml'])
})

test('of two cooks who finish the same buffet dish, the second reads that it is ready', async () => {
  await openProduction()
  const ribs = async () => {
    const { services } = await apiCall<BuffetBoard>('/buffet')
    return services.flatMap(({ items }) => items).find(({ name }) => name.startsWith('Żeberka'))
  }
  const id = (await ribs())?.id ?? ''
  liveChannel.disconnect()
  await apiCall(`/buffet/items/${id}/prepared`, { method: 'POST', body: { qty: 3000 } })
  await press('Żeberka', 'Wydane')
  await expect.element(page.getByText(/^Żeberka.*Ta pozycja jest już gotowa/)).toBeVisible()
  await expect.element(batch('Żeberka')).not.toBeInTheDocument()
  // Still the 3000 of the first report: the second press has added nothing.
  expect((await ribs())?.prepareTotal).toBe(3000)
})

test('a changed plan stays marked until its cook has seen it, at each station of one desk', async () => {
  const hot = await release({ stationId: 'kitchen-hot' })
  const cold = await release({
    name: 'Sos',
    stationId: 'kitchen-cold',
    ingredientId: 'ciasto-na-pizze',
  })
  // Two queues of the same kind side by side, told apart by their station alone.
  const desk = () =>
    ['kitchen-hot', 'kitchen-cold'].map((stationId) => h(Queue, { kind: 'kitchen', stationId }))
  const first = await openProduction(desk)
  for (const id of [hot, cold]) {
    await apiCall(`/prep/tasks/${id}`, { method: 'PATCH', body: { quantity: 2000 } })
  }
  // Both tasks have the same planned quantity, so one text finds the mark at either station:
  // 1387.5 ml is shown as 1,39 l and 2000 ml as 2 l.
  const changes = page.getByRole('button', { name: 'plan: 1,39 l → 2 l' })
  await expect.element(changes.first()).toBeVisible()
  await expect.element(changes).toHaveLength(2)

  // Mounting the desk afresh drops what its components held, so marks that are still there have
  // been remembered elsewhere. Confirming one must then leave the other station's mark alone.
  await first.unmount()
  await openProduction(desk)
  await expect.element(changes).toHaveLength(2)
  await changes.first().click()
  await expect.element(changes).toHaveLength(1)
})

test('a waiter’s refill is handed out among the orders', async () => {
  await openProduction()
  const { services } = await apiCall<BuffetBoard>('/buffet')
  const dish = services[0]?.items.find(({ name }) => name.startsWith('Pierogi'))
  const body = { buffetItemId: dish?.id, qty: 450 }
  await apiCall('/buffet/refill-request', { method: 'POST', body })
  // Looks the mark up anew on each call, as polling needs. It has to appear on the orders tab
  // while the production tab is open, and be gone once the orders are opened.
  const unseen = () => document.querySelector('[data-kds-tab="orders"] [data-kds-new]')
  await expect.poll(unseen).not.toBeNull()
  await page.getByRole('tab', { name: /Zamówienia/ }).click()
  expect(unseen()).toBeNull()
  // 450 makes 3 portions of 150; the two figures touch because the text of neighbouring elements
  // is joined without a space.
  await expect.element(batch('Pierogi z kapustą')).toHaveTextContent('3 porc.450')
  await press('Pierogi z kapustą', 'Wydane')
  await expect.element(batch('Pierogi z kapustą')).not.toBeInTheDocument()
  expect(await requestsTo('POST /buffet/refills')).toHaveLength(1)
})

test('another number of guests is heard each time, and marked while it differs', async () => {
  await openProduction()
  const { services } = await apiCall<BuffetBoard>('/buffet')
  const serviceId = services[0]?.id
  const change = (guestsFrom: number, guestsTo: number) =>
    simulate('/event', { type: 'buffet.plan.changed', data: { serviceId, guestsFrom, guestsTo } })
  const marks = page.getByRole('button', { name: /^goście: 40 → 50/ })
  await change(40, 50)
  await expect.element(marks.first()).toBeVisible()
  // Back at the 40 the crew first knew, so the mark goes without a click, though the signal is
  // heard for this change as well.
  await change(50, 40)
  await expect.element(marks).not.toBeInTheDocument()
  expect(heard).toEqual(['buffet.plan', 'buffet.plan'])
  // The same change once more, this time ended by the cook's click instead of by the number going
  // back.
  await change(40, 50)
  await marks.first().click()
  await expect.element(marks).not.toBeInTheDocument()
})
