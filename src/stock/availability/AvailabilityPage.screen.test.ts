/*
 * Checks the availability list as a cook sees it, and how it recovers from a failed read. A
 * simulated server answers, reset before each test so that no fault or request carries over.
 */
import { beforeEach, expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import AvailabilityPage from './AvailabilityPage.vue'

beforeEach(() => simulate('/reset'))

test('a cook sees the dishes of the kitchen, the scarcest first, and what they wait for', async () => {
  const { getByRole, getByText } = await renderScreen(AvailabilityPage, { as: 'kitchen' })
  await expect.element(getByRole('listitem').first()).toHaveTextContent(/Brak|porcj/)
  await expect.element(getByText('Ogranicza').first()).toBeVisible()
  await expect.element(getByText('Kuchnia')).toBeVisible()
  await expect.element(getByRole('button', { name: 'Bar' })).not.toBeInTheDocument()
  // The list may be read more than once, so the latest request counts. The station has to reach
  // the server, not merely narrow the page.
  expect((await requestsTo('GET /menu/availability')).at(-1)?.path).toContain('kitchen')
})

test('a list that could not be read is asked for again', async () => {
  // Fails a single time, so the retry below gets its answer.
  await simulate('/fault', { path: '/menu/availability', status: 500, times: 1 })
  const { getByRole } = await renderScreen(AvailabilityPage, { as: 'owner' })
  await expect.element(getByRole('alert')).toBeVisible()
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('listitem').first()).toBeVisible()
  await expect.element(getByRole('alert')).not.toBeInTheDocument()
})
