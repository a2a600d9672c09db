/*
 * Draws the bar's sales screen against a simulated server and checks both what is shown and which
 * requests went out.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import BarSales from './BarSales.vue'

test('a tap on a free stool seats a guest there and opens the order', async () => {
  const bar = await renderScreen(BarSales, { as: 'bar' })
  const stool = bar.getByRole('button', { name: /^3/ })
  // The fault is used up by the first tap, so the second tap on the same stool goes through.
  await simulate('/fault', {
    status: 409,
    error: 'FORBIDDEN',
    path: '/sessions/open-stool',
    times: 1,
  })
  await expect.element(stool).toBeVisible()
  // Measured before the refusal appears and compared after it: a message that pushed the stools
  // down would fail here.
  const { top } = stool.element().getBoundingClientRect()
  await stool.click()
  await expect.element(bar.getByText(/uprawnień/)).toBeVisible()
  expect(stool.element().getBoundingClientRect().top).toBe(top)

  await stool.click()
  await expect.element(bar.getByRole('dialog')).toHaveTextContent('Bar · Hoker 3')
  expect(bar.getByText(/uprawnień/).elements()).toEqual([])
  await expect.element(bar.getByRole('button', { name: 'PIWO', exact: true })).toBeVisible()
  expect(stool.element().textContent).toContain('0,00')
  await bar.getByRole('button', { name: 'Schowaj' }).click()

  // From now on it is that guest's order, and nobody is seated a second time.
  await stool.click()
  await expect.element(bar.getByRole('dialog')).toBeVisible()
  // The refused request and the successful one make two; the tap that reopens the order adds none.
  expect(await requestsTo('POST /sessions/open-stool')).toHaveLength(2)
})

test('stools that could not be read appear as soon as the server is back', async () => {
  await simulate('/fault', { status: 500, path: '/sessions/bars' })
  const bar = await renderScreen(BarSales, { as: 'bar' })
  await expect.element(bar.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // Sent after the fault is cleared, since a new read would otherwise meet the 500 again. Nothing
  // is tapped.
  dispatchEvent(new CustomEvent('morenta:sse:reconnected'))
  await expect.element(bar.getByRole('button', { name: /^3/ })).toBeVisible()
  await expect.element(bar.getByRole('alert')).not.toBeInTheDocument()
})
