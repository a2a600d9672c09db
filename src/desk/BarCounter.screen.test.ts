/*
 * Opens the bar counter in a real browser at tablet size, sells one dish and checks that the cash
 * button is in sight without scrolling.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import BarCounter from './BarCounter.vue'

beforeEach(() => simulate('/reset'))

test('on a tablet whose boards are drawn smaller, one sees at once how to pay', async () => {
  await page.viewport(1024, 768)
  const head = h('div', { style: 'height: 200px' })
  // The 200 pixels stand in for what lies above the counter. The styles get the zoom a second time
  // as a variable, so both numbers must stay equal.
  const board = () => h('main', { style: 'zoom: 0.84; --ops-zoom: 0.84' }, [head, h(BarCounter)])
  const { getByRole } = await renderScreen(board, { as: 'bar' })
  await getByRole('button', { name: 'Sprzedaż przy ladzie' }).click()
  await getByRole('listitem').getByRole('button', { name: 'Carpaccio z buraka' }).first().click()
  const pay = getByRole('region', { name: 'Do zapłaty' }).getByRole('button', { name: 'Gotówka' })
  await expect.element(pay).toBeInViewport({ ratio: 0.9 })
})
