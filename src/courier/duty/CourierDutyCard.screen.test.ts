/*
 * Runs the duty card in a browser against a simulated venue, as a courier and as a manager. The
 * tests change who is at work through the card's buttons or straight through the API, then wait
 * until the page shows it. What they change is kept outside the page, so the simulated world is
 * put back before each test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { CourierDuty } from '../records'
import DutyCard from './CourierDutyCard.vue'

beforeEach(async () => {
  await simulate('/reset')
  // Takes away a fault that a test has set, as the failing read below does.
  await simulate('/clear')
})

/**
 * Without exact, a name would also match as part of a longer one.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')

test('a courier begins and ends the day, which the page hears of each time', async () => {
  const heard: boolean[] = []
  const hear = ({ detail }: CustomEvent<{ ready: boolean }>) => heard.push(detail.ready)
  addEventListener('morenta:courier-duty', hear)
  onTestFinished(() => removeEventListener('morenta:courier-duty', hear))
  await renderScreen(DutyCard, { as: 'courier' })
  await button('Jestem gotowy do dostaw').click()
  await button('Kończę na dziś').click()
  await expect.element(dialog).toHaveTextContent('Nikt inny teraz nie dowozi')
  // The button on the card has the same name, so this one is sought inside the dialog.
  await dialog.getByRole('button', { name: 'Kończę na dziś' }).click()
  await expect.element(button('Jestem gotowy do dostaw')).toBeVisible()
  // The first false is the duty as first read; true and the last false follow from the two
  // changes.
  expect(heard).toEqual([false, true, false])
})

test('a courier whose duty couldn’t be read can still begin', async () => {
  // Set before the card is rendered, because the card reads the duty as soon as it is there.
  await simulate('/fault', { path: '/delivery/ready', status: 500, error: 'INTERNAL_ERROR' })
  await renderScreen(DutyCard, { as: 'courier' })
  await expect.element(button('Spróbuj ponownie')).toBeVisible()
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(button('Jestem gotowy do dostaw')).toBeVisible()
})

test('the manager confirms couriers, and hears what it means when one goes home', async () => {
  // The courier reports for work first, so that the manager finds somebody to confirm.
  await signInAs('courier')
  await apiCall('/delivery/ready', { method: 'POST', body: { ready: true } })
  await renderScreen(DutyCard, { as: 'manager' })
  await button('Potwierdź').click()
  await expect.element(button('Potwierdź')).not.toBeInTheDocument()
  // The order counts: after the first courier goes home another is still at work, after the second
  // nobody is.
  for (const means of ['są jeszcze inni kurierzy', 'Nikt inny teraz nie dowozi']) {
    await button('Zakończ').first().click()
    await expect.element(dialog).toHaveTextContent(means)
    await dialog.getByRole('button', { name: 'Zakończ' }).click()
    // Otherwise the next round could still meet the dialog of this one.
    await expect.element(dialog).not.toBeInTheDocument()
  }
  await expect.element(page.getByText('Nie dowozi').first()).toBeVisible()
})

test('the manager sees at once who begins to deliver', async () => {
  await signInAs('manager')
  liveChannel.connect()
  onTestFinished(() => liveChannel.disconnect())
  // The change below is made past the card, which is to learn of it from live news, so the channel
  // must be open by then.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await renderScreen(DutyCard)
  await expect.element(page.getByText('Nie dowozi')).toHaveLength(2)
  const { team } = await apiCall<CourierDuty>('/delivery/ready')
  // With a user id the change is for that member of the team, not for the manager who sends it.
  const body = { ready: true, userId: team?.[0]?.userId }
  await apiCall('/delivery/ready', { method: 'POST', body })
  await expect.element(page.getByText('Nie dowozi')).toHaveLength(1)
})
