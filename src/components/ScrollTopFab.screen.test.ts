import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { renderScreen } from '../../tests/screens/renderScreen'
import ScrollTopFab from './ScrollTopFab.vue'

test('the way up is offered from 401 px on, to those who turn that way', async () => {
  const longPage = defineComponent(
    () => () => h('main', { style: 'height: 3000px' }, [h(ScrollTopFab)]),
  )
  const screen = await renderScreen(longPage)
  const button = screen.getByRole('button', { name: 'Na górę strony' })
  const goTo = async (top: number) => {
    scrollTo(0, top)
    await new Promise((resolve) => addEventListener('scroll', resolve, { once: true }))
  }
  await goTo(2000)
  await expect.element(button).not.toBeInTheDocument()
  await goTo(401)
  await expect.element(button).toBeVisible()
  await goTo(400)
  await expect.element(button).not.toBeInTheDocument()
  await goTo(2000)
  await goTo(1900)
  await button.click()
  await expect.poll(() => scrollY).toBe(0)
})
