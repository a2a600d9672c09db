/*
 * Renders the live page in a browser against a simulated server and checks what its cards show,
 * where they lead and when the figures are asked for again. The simulated world and the channels
 * are reset before each test, as one of them changes how the venue sells.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { resetVenueChannels } from '@/core/session/channels'
import { signInAsNewOwner } from '../../../tests/screens/newOwner'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import LivePage from './LivePage.vue'

beforeEach(async () => {
  await simulate('/reset')
  resetVenueChannels()
})

/**
 * A card that isn't on the page reads as an empty string, just as one without text does.
 */
const card = (key: string) => document.querySelector(`[data-live="${key}"]`)?.textContent ?? ''
const tell = (type: string) => dispatchEvent(new CustomEvent(`morenta:sse:${type}`, { detail: {} }))

test('a manager sees who is waiting, as it happens, and one tap away from them', async () => {
  const { router } = await renderScreen(LivePage, { as: 'manager' })
  await expect.poll(() => card('calls')).toMatch(/kelnera1 .*Nieudane płatności1/)
  await simulate('/guest/call', { table: '4' })
  // Each event counts: nobody waits for the next half minute.
  const asked = async () => (await requestsTo('GET /stats/live')).length
  // Counted just before the three events are sent, so that these must account for exactly three
  // more requests.
  const before = await asked()
  for (const type of ['order.changed', 'session.changed', 'writeoff.created']) tell(type)
  await expect.poll(() => card('calls')).toMatch(/kelnera2 /)
  await expect.poll(asked).toBe(before + 3)

  await page.getByRole('link', { name: 'Wezwania kelnera' }).click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/waiter')
})

test('the cards follow the ways in which the venue sells', async () => {
  await simulate('/channels', { tableQrMode: 'no_tables', takeoutDelivery: false })
  await renderScreen(LivePage, { as: 'manager' })
  // Waiting for a card that stays shows that the cards have arrived: on a page that is still
  // empty, the next check would pass at once.
  await expect.poll(() => card('queue')).not.toBe('')
  await expect.poll(() => card('calls') + card('occupancy') + card('couriers')).toBe('')
})

test('before its first guest, a venue reads what it will see here instead of zeros', async () => {
  await signInAsNewOwner()
  await renderScreen(LivePage)
  await expect.element(page.getByText(/Gdy lokal ruszy/)).toBeVisible()
  await expect.element(page.getByRole('link', { name: 'Zanim otworzysz lokal' })).toBeVisible()
  // Checked last, since amounts are also absent from a page that hasn't finished loading.
  await expect.element(page.getByText(/0,00/)).not.toBeInTheDocument()
})
