/*
 * Checks in a real browser that the flash survives a redraw of its element and ends by itself.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { flashFindTarget } from './flashFindTarget'

test('a tab flashes also when the link that led to it has just chosen it', async () => {
  const isChosen = ref(false)
  await renderScreen(
    defineComponent(
      () => () =>
        h('button', { 'data-find': 'MBULK_TAB_VAT', class: { chosen: isChosen.value } }, 'VAT'),
    ),
  )
  // Vue redraws only after the flash has begun, and its new class list wipes out `find-flash`,
  // which then has to be put back.
  isChosen.value = true
  expect(await flashFindTarget('MBULK_TAB_VAT')).toBe(true)
  const tab = page.getByRole('button')
  await expect.element(tab).toHaveClass('chosen', 'find-flash')
  await expect.element(tab).not.toHaveClass('find-flash')
})
