import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { VLayout } from 'vuetify/components/VLayout'
import { renderScreen } from '../../../tests/screens/renderScreen'
import NavDrawer from './NavDrawer.vue'
import TopBar from '../ShellTopBar.vue'

const Frame = defineComponent(() => () => h(VLayout, () => [h(NavDrawer), h(TopBar)]))

test('the drawer is worked with the keyboard alone', async () => {
  await renderScreen(Frame, { as: 'waiter', path: '/writeoffs' })
  const menu = page.getByRole('button', { name: 'Menu' })
  menu.element().focus()
  await userEvent.keyboard('{Enter}')
  await userEvent.keyboard('{Tab}')
  const drawer = page.getByRole('navigation', { name: 'Menu' })
  expect(drawer.element().contains(document.activeElement)).toBe(true)
  await userEvent.keyboard('{Escape}')
  await expect.element(menu).toHaveFocus()
  await expect.element(drawer).not.toHaveClass('v-navigation-drawer--active')
})
