/*
 * Renders the arrow on a page with no earlier one to return to. It is disabled without a fallback,
 * or with one that is the current path, and otherwise leads to the fallback.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import BackArrow from './BackArrow.vue'

test.each([undefined, '/stocktake'])(
  'on a page opened by its address, with %s to fall back on, there is no way back',
  async (fallback) => {
    const screen = await renderScreen(BackArrow, { path: '/stocktake', props: { fallback } })
    await expect.element(screen.getByRole('button', { name: 'Powrót' })).toBeDisabled()
  },
)

test('without a page to go back to, the arrow leads to the fallback', async () => {
  const screen = await renderScreen(BackArrow, { path: '/stocktake', props: { fallback: '/desk' } })
  await screen.getByRole('button', { name: 'Powrót' }).click()
  // Polled, because the router changes its route asynchronously after the click.
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/desk')
})
