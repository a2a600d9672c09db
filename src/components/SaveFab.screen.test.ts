/*
 * Checks the CSS variable --save-bar-h on the root element, by which other floating things know
 * how much room SaveFab takes.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import SaveFab from './SaveFab.vue'

function barHeight() {
  return document.documentElement.style.getPropertyValue('--save-bar-h')
}

test('floating things keep clear of the bar, also when one tab hands over to another', async () => {
  const tab = ref('second')
  const page = defineComponent(() => () => [
    h('section', tab.value === 'first' ? [h(SaveFab, { label: 'Zapisz plan' })] : []),
    h('section', tab.value === 'second' ? [h(SaveFab)] : []),
  ])
  const screen = await renderScreen(page)
  await expect.element(screen.getByRole('button', { name: 'Zapisz' })).toBeVisible()
  expect(barHeight()).toBe('72px')

  // Vue patches the sections in order, so the new bar is set up before the old one goes. A cleanup
  // that empties the height regardless could wipe out the new bar's 72px.
  tab.value = 'first'
  await expect.element(screen.getByRole('button', { name: 'Zapisz plan' })).toBeVisible()
  expect(barHeight()).toBe('72px')

  tab.value = 'none'
  await expect.element(screen.getByRole('button')).not.toBeInTheDocument()
  expect(barHeight()).toBe('')
})
