import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import ScrollTopFab from './ScrollTopFab.vue'

test('the way up is offered from 401 px on', async () => {
  const longPage = defineComponent(
    () => () => h('main', { style: 'height: 3000px' }, [h(ScrollTopFab)]),
  )
  const screen = await renderScreen(longPage)
  const button = screen.getByRole('button', { name: 'Na górę strony' })
  scrollTo(0, 401)
  await expect.element(button).toBeVisible()
  scrollTo(0, 400)
  await expect.element(button).not.toBeInTheDocument()
  scrollTo(0, 2000)
  await button.click()
  await expect.poll(() => scrollY).toBe(0)
})
