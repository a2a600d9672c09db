import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { requestsSince } from '@/core/api/requestTracking'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Board from './CourierBoard.vue'

interface Words extends EventTarget {
  text: string
}

/**
 * Shared by all tests and not emptied between them: a test that counts words must clear it first.
 */
const spoken: Words[] = []
class Utterance extends EventTarget implements Words {
  constructor(readonly text: string) {
    super()
  }
}
/**
 * Blank texts are not recorded. Nothing here ever reports that speaking has ended; a test must
 * dispatch "end" itself, and so decides how long a text lasts.
 */
const voice = {
  getVoices: () => [{ lang: 'pl-PL', name: 'Zosia' }],
  speak: (words: Words) => words.text.trim() && spoken.push(words),
  cancel: () => undefined,
}
vi.stubGlobal('SpeechSynthesisUtterance', Utterance)
vi.stubGlobal('speechSynthesis', Object.assign(new EventTarget(), voice))

// The channel closes first, so that the board of the test before gets no news of the reset.
// Browser storage is not part of the simulated world and has to be cleared separately.
beforeEach(async () => {
  liveChannel.disconnect()
  localStorage.removeItem('morentaCourierCancelledSeen')
  await simulate('/reset')
  await simulate('/clear')
})
afterAll(() => {
  liveChannel.disconnect()
  vi.unstubAllGlobals()
})

/**
 * The exact name keeps "#105" from also finding the shared card "#105 + #106".
 */
const card = (codes: string) => page.getByRole('article', { name: codes, exact: true })
const button = (place: Locator, name: string) => place.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')

/**
 * The order matters: the request that makes the courier ready needs the sign-in, and the board is
 * drawn only once the channel is connected, so that no later event is missed.
 */
async function openBoard() {
  await signInAs('courier')
  await apiCall('/delivery/ready', { method: 'POST', body: { ready: true } })
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  return renderScreen(Board, { path: '/courier' })
}

/**
 * What is passed in comes last and wins over the defaults; `count: 2` places two orders for one
 * house.
 */
async function order(more: object = {}) {
  const delivery = { channel: 'delivery', made: true, ...more }
  await simulate('/guest/takeout', delivery)
}

/** Refused the first time, without an answer the second: it says why, and is done once. */
async function insist(act: () => Promise<unknown>, place: Pick<Locator, 'getByRole'> = page) {
  // A locator searches anew at each expectation, so this one serves both for the alert's coming
  // and for its going. `place` narrows the search to the dialog when the step is sent from there.
  const refusal = place.getByRole('alert').filter({ hasText: 'jeszcze za wcześnie' })
  // It hits one request only, the next POST below /delivery/, so it must be set right before the
  // act.
  await simulate('/fault', {
    method: 'POST',
    path: '/delivery/',
    status: 409,
    error: 'COURIER_TOO_EARLY',
    times: 1,
  })
  await act()
  await expect.element(refusal).toBeVisible()
  await simulate('/fault', { method: 'POST', path: '/delivery/', lose: true, times: 1 })
  await act()
  await expect.element(refusal).not.toBeInTheDocument()
  // What is sent again would take the next step's refusal.
  await expect.poll(() => requestsSince(0)).toBe(false)
}

// After a reset the first new order is #105; #102 is there from the start.
test('a courier brings an order though each step is refused once and its answer lost once', async () => {
  await order()
  await openBoard()
  const bag = card('#105')
  await insist(() => button(bag, 'Biorę').click())
  await insist(() => button(bag, 'Jadę').click())

  await button(bag, 'Zapytaj gościa').click()
  await dialog.getByRole('textbox').fill('Która klatka?')
  await insist(() => button(dialog, 'Wyślij').click(), dialog)
  await expect.element(dialog).not.toBeInTheDocument()

  await button(bag, 'Dostarczone').click()
  await dialog.getByRole('radio', { name: 'U sąsiada' }).click()
  await dialog.getByRole('textbox').fill('Pani spod 4')
  // An untouched canvas yields a real PNG, which the dialog can show as a preview; made-up bytes
  // would not load as an image.
  const canvas = document.createElement('canvas')
  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  const photo = new File([picture ?? ''], 'door.png', { type: 'image/png' })
  const input = document.querySelector<HTMLInputElement>('[data-photo-file-input]')
  await page.elementLocator(input as HTMLInputElement).upload(photo)
  await expect.element(dialog.getByRole('img')).toBeVisible()
  await insist(() => button(dialog, 'Dostarczone').click(), dialog)
  await expect.element(bag).not.toBeInTheDocument()

  // The refused attempt is over; what had no answer is the same wish.
  for (const step of ['take', 'depart', 'ask', 'delivered']) {
    // The paths differ by order, but end with the name of the step.
    const sent = (await requestsTo('POST /delivery/')).filter(({ path }) => path.endsWith(step))
    // The refused attempt has one key. The one that lost its answer has another and keeps it when
    // it is sent again, so three requests still make two keys.
    const keys = new Set(sent.map(({ headers }) => headers['idempotency-key']))
    // The step is compared along with the number so that a failure tells which one it was.
    expect([step, keys.size]).toEqual([step, 2])
  }
  // The last request is the one that counted, and it must still carry the outcome, the note and
  // the photo.
  const proofs = await requestsTo('POST /delivery/')
  const proof = { outcome: 'neighbor', note: 'Pani spod 4' }
  expect(proofs.at(-1)?.body).toMatchObject(proof)
  expect(proofs.at(-1)?.body).toHaveProperty('photoBase64')
})

test('what was asked without an answer can be asked once more at the next door', async () => {
  await openBoard()
  const bag = card('#102')
  await button(bag, 'Biorę').click()
  await button(bag, 'Jadę').click()
  const ask = async () => {
    await button(bag, 'Zapytaj gościa').click()
    await dialog.getByRole('textbox').fill('Które wejście?')
    await button(dialog, 'Wyślij').click()
  }
  // Without `times` the fault stays until "/clear", so sending the question again by itself gets
  // no answer either.
  await simulate('/fault', { path: '/delivery/', method: 'POST', lose: true })
  await ask()
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // Closing the dialog gives up the first question. The same words asked afterwards are a new wish
  // with a new key; under the old one the server could take them for a repetition.
  await button(dialog, 'Anuluj').click()
  await expect.element(dialog).not.toBeInTheDocument()

  await ask()
  await expect.element(dialog).not.toBeInTheDocument()
  // However often the first question was sent, its requests share a key and count once in the set.
  const keys = (await requestsTo('POST /delivery/'))
    .filter(({ path }) => path.endsWith('/ask'))
    .map(({ headers }) => headers['idempotency-key'])
  expect(new Set(keys).size).toBe(2)
})

test('of two bags for one house, one that could not be closed keeps the dialog open for itself', async () => {
  await order({ count: 2 })
  await openBoard()
  await button(card('#105 + #106'), 'Biorę').click()
  await button(card('#105 + #106'), 'Jadę').click()
  await button(card('#105 + #106'), 'Dostarczone').click()
  // One of the two requests fails, and which one is left open: the patterns below accept #105 as
  // well as #106.
  await simulate('/fault', { method: 'POST', path: '/delivery/', status: 500, times: 1 })
  await button(dialog, 'Dostarczone').click()
  await expect.element(dialog.getByText(/Doręczenie · #10[56]$/)).toBeVisible()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent(/^#10[56]: /)
  await button(dialog, 'Dostarczone').click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(page.getByText('Twoje dostawy')).not.toBeInTheDocument()
  // The server's own queue shows that both bags were closed and that #102 was left alone.
  expect(await apiCall('/delivery/queue?v=2')).toMatchObject({ orders: [{ pickupCode: '102' }] })
})

test('guests on the way are heard one after the other, and once', async () => {
  await order()
  const { unmount } = await openBoard()
  await button(card('#105'), 'Biorę').click()
  await button(card('#105'), 'Jadę').click()
  await expect.element(button(card('#105'), 'Dostarczone')).toBeVisible()
  // Drops what was spoken up to now, in this test or an earlier one, and keeps the array the voice
  // writes to.
  spoken.length = 0
  await simulate('/guest/chat', { number: '105', text: 'Kod do bramy 12' })
  await simulate('/guest/chat', { number: '105', text: 'Trzecie piętro' })
  await expect.element(card('#105').getByText('Trzecie piętro')).toBeVisible()
  // The second message is already on the screen here, so a single spoken text means that it waits
  // for its turn.
  await expect.poll(() => spoken.map(({ text }) => text)).toEqual(['Kod do bramy 12'])
  spoken[0]?.dispatchEvent(new Event('end'))
  await expect.poll(() => spoken.length).toBe(2)
  spoken[1]?.dispatchEvent(new Event('end'))

  await unmount()
  await renderScreen(Board, { path: '/courier' })
  await expect.element(card('#105').getByText('Trzecie piętro')).toBeVisible()
  // Counted only after the new board shows the messages; earlier, the number would prove nothing.
  expect(spoken).toHaveLength(2)
})

test('the notice of a cancelled delivery is closed for good', async () => {
  const { unmount } = await openBoard()
  await expect.element(card('#102')).toBeVisible()
  // The board stays open while the manager cancels; the courier signs in again before the notice
  // is looked for.
  await signInAs('manager')
  const [bag] = (await apiCall<{ sessionId: string; pickupCode: string }[]>('/takeout')).filter(
    ({ pickupCode }) => pickupCode === '102',
  )
  await apiCall(`/takeout/${bag?.sessionId}/status`, {
    method: 'PATCH',
    body: { status: 'cancelled', reason: 'GUEST' },
  })
  await signInAs('courier')
  const notice = page.getByRole('alert').filter({ hasText: 'Odwołana dostawa #102' })
  await expect.element(notice).toHaveTextContent('gość zrezygnował')
  await notice.getByRole('button').click()
  await expect.element(notice).not.toBeInTheDocument()
  await unmount()
  await renderScreen(Board, { path: '/courier' })
  // Waiting for the empty board first makes sure it has loaded, so the missing notice is not
  // merely late.
  await expect.element(page.getByText('Nie ma teraz dostaw.')).toBeVisible()
  await expect.element(notice).not.toBeInTheDocument()
})
