/*
 * Mounts the menu of the working day next to useDayStatus, which loads the state the menu reads,
 * and taps its buttons against a simulated venue. Each test first sets up the venue with simulate,
 * then renders as a manager and opens the menu. The state of the day and of the guests' hours
 * lives in modules, not in the component, so a test can also change the venue and call
 * loadDayPresence itself.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import DayStatusMenu from './DayStatusMenu.vue'
import { loadDayPresence } from './dayPresence'
import { useDayStatus } from './useDayStatus'

/**
 * useDayStatus registers its watcher and live listener during setup, so it needs a component
 * around it; this one adds nothing but the menu.
 */
const StatusOfDay = defineComponent(() => {
  useDayStatus()
  return () => h(DayStatusMenu)
})

// The first test: nothing is known of the hours yet.
test('guests’ hours that couldn’t be read say so, and can be read again', async () => {
  await simulate('/fault', { path: '/venue/hours/service', status: 500, error: 'INTERNAL' })
  await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  const again = page.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(again).toBeVisible()
  // The fault has to be gone before the second tap, or the repeated read would fail like the
  // first.
  await simulate('/clear')
  await again.click()
  await expect.element(page.getByText('otwarte do')).toBeVisible()
})

test('a day that couldn’t be ended and hours that couldn’t be changed say why, where they were tapped', async () => {
  await simulate('/last-guests-leave')
  await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  await expect.element(page.getByText('otwarte do')).toBeVisible()
  for (const [path, name] of [
    ['/venue/presence/close', 'Zakończ dzień'],
    ['/venue/hours/service/extend', 'Kwadrans dłużej'],
  ]) {
    // Each fault is set right before its own tap and for one request, so the two refusals can't be
    // mixed up.
    await simulate('/fault', { path, status: 403, error: 'FORBIDDEN', times: 1 })
    await page.getByRole('button', { name, exact: true }).click()
  }
  // nth counts from zero, so this waits for a second alert: the first refusal must still be on
  // screen when the other one arrives.
  await expect.element(page.getByRole('alert').nth(1)).toHaveTextContent('uprawnień')
})

test('ending the day ends the guests’ orders too, and the menu stays behind on its page', async () => {
  await simulate('/last-guests-leave')
  const { router } = await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  const ending = page.getByRole('button', { name: 'Zakończ dzień', exact: true })
  await ending.click()
  await expect.element(page.getByText('dopóki nie rozpoczniesz dnia')).toBeVisible()

  // The menu's message must not follow the manager to another page.
  await router.push('/schedule')
  await expect.element(page.getByText('dopóki nie rozpoczniesz dnia')).not.toBeInTheDocument()
})

test('a day whose end was never answered isn’t said to go on', async () => {
  await simulate('/last-guests-leave')
  await simulate('/day', { open: true })
  await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  // The close request gets no answer here. changeDay gives changeOrLook a way to read the presence
  // and a check whether "open" has flipped, so a day found ended counts as success: the button
  // offers to start it, and no alert appears.
  await simulate('/fault', { path: '/venue/presence/close', lose: true })
  await page.getByRole('button', { name: 'Zakończ dzień', exact: true }).click()
  const starting = page.getByRole('button', { name: 'Rozpocznij dzień', exact: true })
  await expect.element(starting).toBeEnabled()
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
})

test('a finger on its way to "end" doesn’t start the day again that somebody else has just ended', async () => {
  await simulate('/last-guests-leave')
  await simulate('/day', { open: true })
  await renderScreen(StatusOfDay, { as: 'manager', path: '/manager' })
  await page.getByRole('button', { name: 'Status' }).click()
  const ending = page.getByRole('button', { name: 'Zakończ dzień', exact: true })
  // dayJustChanged is set only when "open" was already known before it changed, so the running day
  // has to be on screen first.
  await expect.element(ending).toBeEnabled()

  await simulate('/day', { open: false })
  await loadDayPresence()
  const starting = page.getByRole('button', { name: 'Rozpocznij dzień', exact: true })
  // The button now means the opposite. dayJustChanged holds for 1000 ms after the change, so the
  // button is first seen disabled and then, once the timer has run out, enabled.
  await expect.element(starting).toBeDisabled()
  await expect.element(starting).toBeEnabled()
})
