/*
 * Mounts an office page far taller than the window, scrolls down and only then sets an error, to
 * check that the alert appears where the reader is.
 */
import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import OfficePage from './OfficePage.vue'

test('a failure comes to whoever has scrolled down to its cause', async () => {
  const error = ref('')
  const page = defineComponent(
    () => () =>
      h(OfficePage, { title: 'Zasady', error: error.value }, () =>
        h('div', { style: 'height: 4000px' }),
      ),
  )
  const screen = await renderScreen(page)
  await expect.element(screen.getByRole('heading', { name: 'Zasady' })).toBeVisible()
  scrollTo(0, 2000)
  error.value = 'Serwer nie odpowiada'
  const alert = screen.getByRole('alert')
  await expect.element(alert).toBeVisible()
  // An element can count as visible while it lies outside the window, so its position is polled
  // until it is inside.
  await expect.poll(() => alert.element().getBoundingClientRect().top).toBeGreaterThanOrEqual(0)
  expect(alert.element().getBoundingClientRect().top).toBeLessThan(innerHeight / 2)
  // Still far down: the page did not jump to its top to show the alert.
  expect(scrollY).toBeGreaterThan(1500)
})
