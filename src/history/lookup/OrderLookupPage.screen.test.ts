/*
 * Checks that the lookup page notices a new day by itself.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import OrderLookupPage from './OrderLookupPage.vue'

test('a page that stands open over midnight leads to the new day', async () => {
  // Timeouts stay real, so that the waiting assertions go on working.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: Date.now() })
  onTestFinished(() => void vi.useRealTimers())
  const page = await renderScreen(OrderLookupPage, { as: 'manager' })
  const next = page.getByRole('button', { name: 'Następny dzień' })
  await expect.element(next).toBeDisabled()
  vi.setSystemTime(Date.now() + 24 * 3_600_000)
  // Setting the clock fires no timers; this lets the page's interval run.
  vi.advanceTimersByTime(30_000)
  await expect.element(next).toBeEnabled()
})
