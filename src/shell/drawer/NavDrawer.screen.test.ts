/*
 * Renders the drawer with the top bar that opens it, and checks its use by keyboard and its
 * reaction to guests leaving.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { VLayout } from 'vuetify/components/VLayout'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import { liveChannel } from '@/core/live/channel'
import { loadDayPresence } from '../day/dayPresence'
import NavDrawer from './NavDrawer.vue'
import TopBar from '../ShellTopBar.vue'

/**
 * Vuetify's drawers and bars take their place from a surrounding layout, hence VLayout.
 */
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
  // Closing must give the focus back to the button that opened the drawer, or a keyboard user
  // would lose their place.
  await expect.element(menu).toHaveFocus()
  await expect.element(drawer).not.toHaveClass('v-navigation-drawer--active')
})

test('whoever waits in the drawer for the last guests can end the day once they have left', async () => {
  await renderScreen(Frame, { as: 'manager', path: '/writeoffs' })
  liveChannel.connect()
  // Frame doesn't call useDayStatus, so the presence is loaded by hand.
  await loadDayPresence()
  await page.getByRole('button', { name: 'Menu' }).click()
  const disabled = 'v-list-item--disabled'
  const ending = page.getByRole('listitem').filter({ hasText: 'Zakończ dzień' })
  await expect.element(ending).toHaveClass(disabled)
  // The test loads nothing after this step: with the live channel connected, the drawer has to
  // notice by itself that the tables are empty.
  await simulate('/last-guests-leave')
  await expect.element(ending).not.toHaveClass(disabled)
  liveChannel.disconnect()
})
