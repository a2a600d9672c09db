/*
 * Checks what the bar tells staff and guests while the server or the device's network is gone, and
 * how long it reports the return. The tests set the shared refs of the server monitor directly,
 * and the bar has to follow them without being rendered again.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../tests/screens/renderScreen'
import { nativeNetworkUp, serverBackAt, serverStatus } from '@/core/live/serverMonitor'
import ServerDownBar from './ServerDownBar.vue'

// The refs belong to the module and outlive a screen, so they are put back, as are the real
// timers.
afterEach(() => {
  serverStatus.value = 'ok'
  nativeNetworkUp.value = false
  vi.useRealTimers()
})

const bar = page.getByRole('status')

test('tells staff whose fault it is and what to do meanwhile', async () => {
  await renderScreen(ServerDownBar, { props: { audience: 'staff' } })
  await expect.element(bar).not.toBeInTheDocument()

  serverStatus.value = 'down'
  await expect.element(bar).toHaveTextContent('Serwer morenty nie odpowiada')
  await expect.element(bar).toHaveTextContent('Przyjmuj zamówienia na kartce')
  // That the device's internet works may be said only once the native side has reported it.
  await expect.element(bar).not.toHaveTextContent('Internet w tym urządzeniu działa')
  nativeNetworkUp.value = true
  await expect.element(bar).toHaveTextContent('Internet w tym urządzeniu działa')

  serverStatus.value = 'offline'
  await expect.element(bar).toHaveTextContent('Brak internetu w tym urządzeniu')
  await expect.element(bar).toHaveTextContent('Sprawdź Wi-Fi')
})

test('sends guests to the staff', async () => {
  serverStatus.value = 'down'
  // Without an audience the words are those for guests.
  await renderScreen(ServerDownBar)
  await expect.element(bar).toHaveTextContent('Zamówienie złóż u obsługi')
  await expect.element(bar).not.toHaveTextContent('nie wylogowuj się')
})

test('says for 6 seconds that the server is back, but not that the device is', async () => {
  // Other clocks stay real; the two faked ones move only when the test advances them.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await renderScreen(ServerDownBar, { props: { audience: 'staff' } })
  serverStatus.value = 'offline'
  await expect.element(bar).toBeVisible()
  // The device being online again is no news of the server, so the bar goes without a farewell.
  serverStatus.value = 'ok'
  await expect.element(bar).not.toBeInTheDocument()

  serverBackAt.value++
  await expect.element(bar).toHaveTextContent('Serwer morenty znów odpowiada')
  // At 5999 ms the bar is still there; the one millisecond below completes the 6000.
  vi.advanceTimersByTime(5999)
  await expect.element(bar).toHaveAttribute('data-state', 'back')
  vi.advanceTimersByTime(1)
  await expect.element(bar).not.toBeInTheDocument()
})
