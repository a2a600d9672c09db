/*
 * Runs the wake alerts in a real browser, from the event on the window to the board that a touch
 * or key clears. The tests dispatch the event themselves and move the clock ahead, because the
 * board comes only when nobody has used the device for a while. Signing in as somebody else
 * partway through also shows what is kept from one person to the next.
 */
import { afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { watchSessionResets } from '@/core/session/sessionReset'
import { useKeepAwake } from '@/device/keepAwake'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import StaffWakeAlerts from './StaffWakeAlerts.vue'

const board = page.getByRole('alert')
/** The board is gone before the finger is up again. */
const touch = () => board.click({ force: true })
/**
 * The default is worked out at each call, so after another sign-in the alert goes to the person
 * signed in then.
 */
const wake = (alert: object, userIds = [useAuthStore().userId]) =>
  dispatchEvent(new CustomEvent('morenta:sse:staff.wake', { detail: { userIds, alert } }))

beforeAll(watchSessionResets)

/**
 * Keeps growing across the tests, so each rest lies at least a minute beyond the last one, even
 * after the real clock was restored in between.
 */
let ahead = 0
/** A minute goes by in which nobody touches the device. */
function restHands() {
  ahead += 60_000
  // Built on the performance clock: time still runs on between rests, and the mock doesn't call
  // the function it replaces.
  vi.spyOn(Date, 'now').mockImplementation(() => performance.timeOrigin + performance.now() + ahead)
}
afterEach(() => vi.restoreAllMocks())

/** A dish that must not be marked by the touch that wakes the tablet. */
async function openStation() {
  const pressed = vi.fn()
  // The button fills the whole viewport, so a touch that got through the board would land on it
  // and be counted.
  const ready = h('button', { onClick: pressed, style: 'position:fixed;inset:0' }, 'Gotowe')
  const screen = await renderScreen(() => [ready, h(StaffWakeAlerts)], { as: 'kitchen' })
  return { ...screen, pressed }
}

test('the touch or key that clears the board presses nothing beneath it', async () => {
  const { pressed } = await openStation()
  const button = page.getByRole('button', { name: 'Gotowe' })
  // This also leaves the focus on the button, where Enter or a space would press it if the board
  // let the key through.
  await button.click()
  expect(pressed).toHaveBeenCalledTimes(1)

  for (const press of [
    () => touch(),
    () => userEvent.keyboard('{Enter}'),
    () => userEvent.keyboard(' '),
  ]) {
    restHands()
    // A fresh key for each round, as an alert whose key has rung before doesn't ring again.
    wake({ key: crypto.randomUUID(), kind: 'order', table: '4', count: 2 })
    await expect.element(board).toHaveTextContent(/Nowe zamówienie.*4 · 2 pozycje/)
    await press()
    await expect.element(board).not.toBeInTheDocument()
    expect(pressed).toHaveBeenCalledTimes(1)
  }
  await userEvent.keyboard('{Enter}')
  await button.click()
  // One press before the board came, none from the three that cleared it, then Enter and a click:
  // 1 + 0 + 2 = 3.
  expect(pressed).toHaveBeenCalledTimes(3)
})

test('twenty alerts stay readable; each rings once, and for its own people only', async () => {
  await page.viewport(360, 740)
  await openStation()
  restHands()
  wake({ key: 'other', kind: 'call', table: '9' }, ['somebody else'])
  for (let table = 1; table <= 20; table++) {
    wake({ key: `call-${table}`, kind: 'message', from: `Ola ${table}`, text: 'Chodź '.repeat(30) })
  }
  // Of twenty alerts the newest twelve stay, 9 to 20, which is why Ola 9 is looked for below.
  await expect.poll(() => board.getByRole('listitem').elements()).toHaveLength(12)
  await expect.element(board.getByText('Ola 20')).toBeInViewport({ ratio: 1 })
  await expect.element(board.getByText('Ola 9')).toBeInViewport({ ratio: 1 })
  await expect.element(board.getByText('Dotknij ekranu')).toBeInViewport({ ratio: 1 })

  await signInAs('bar')
  await expect.element(board).not.toBeInTheDocument()
  restHands()
  // This key rang before the change of user and stays silent now, so the one item expected is the
  // bill.
  wake({ key: 'call-20', kind: 'call' })
  wake({ key: 'new', kind: 'bill', table: '7' })
  await expect.poll(() => board.getByRole('listitem').elements()).toHaveLength(1)
  await touch()
})

test('the board stays away from a station where somebody works, and comes once it lies dark', async () => {
  const station = defineComponent(() => {
    useKeepAwake({ idle: true })
    return () => h(StaffWakeAlerts)
  })
  await renderScreen(station, { as: 'kitchen' })
  wake({ key: 'at work', kind: 'order', table: '4', count: 2 })
  for (let minutes = 0; minutes < 6; minutes++) restHands()
  wake({ key: 'alone', kind: 'order', table: '5', count: 1 })
  // A single item, for table 5: the alert that came during work isn't made up for later.
  await expect.poll(() => board.getByRole('listitem').elements()).toHaveLength(1)
  await expect.element(board).toHaveTextContent('5 · 1 pozycja')
  await touch()
})

test('who writes loses no letter to the board: it waits until the hands rest', async () => {
  const note = h('textarea', { 'aria-label': 'Uwaga' })
  await renderScreen(() => [note, h(StaffWakeAlerts)], { as: 'kitchen' })
  // Only these two are faked, so the waiting can be skipped while the rest of the browser's timing
  // stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const field = page.getByRole('textbox', { name: 'Uwaga' })
  await userEvent.type(field, 'Stek')
  wake({ key: 'order while writing', kind: 'order', table: '4', count: 2 })
  vi.advanceTimersByTime(6_000)
  await userEvent.type(field, ' spadł')
  // Twelve seconds since the alert but only six since the last letter: the wait starts over with
  // the typing, and the board comes after six more.
  vi.advanceTimersByTime(6_000)
  await expect.element(field).toHaveValue('Stek spadł')
  await expect.element(board).not.toBeInTheDocument()
  vi.advanceTimersByTime(6_000)
  await expect.element(board).toHaveTextContent('4 · 2 pozycje')
  await touch()
})
