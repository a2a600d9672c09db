/*
 * Draws the station header at several paths and checks which buttons it offers and what a press
 * changes: a shared ref, localStorage, the route or a request to the server. Channels and notices
 * belong to their modules and outlive a header, so they are put back before each test.
 */
import { mdiStove } from '@mdi/js'
import { beforeEach, expect, test } from 'vitest'
import { notices } from '@/components/notices/notices'
import {
  defaultChannels,
  loadVenueChannels,
  resetVenueChannels,
  venueChannels,
} from '@/core/session/channels'
import { staffMsg, staffNav } from '@/components/staffPanels'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import PanelHeader from './StationPanelHeader.vue'

function showHeader(path: string, props: { back?: string; backLabel?: string } = {}) {
  // cashDrawer is on for each header here, so the last test can lose its button only through the
  // venue's channels.
  const header = { icon: mdiStove, title: 'Kuchnia', cashDrawer: true, ...props }
  return renderScreen(PanelHeader, { as: 'waiter', path, props: header })
}

beforeEach(() => {
  resetVenueChannels()
  // Set after the reset, so that what the reset leaves behind doesn't decide what a test starts
  // with.
  venueChannels.value = defaultChannels
  notices.value = []
})

test('a station opened directly has the menu, the messages and nowhere to go back to', async () => {
  const screen = await showHeader('/kitchen')
  await screen.getByRole('button', { name: 'Menu' }).click()
  await screen.getByRole('button', { name: 'Komunikat' }).click()
  expect([staffNav.value, staffMsg.value]).toEqual([true, true])
  await expect.element(screen.getByRole('button', { name: 'Powrót' })).toBeDisabled()
})

test('reading aloud is switched off on the device, and on again', async () => {
  const screen = await showHeader('/kitchen')
  // A locator is looked up anew at each use, so this one finds the button again once its name has
  // changed back.
  const speakerOn = screen.getByRole('button', { name: 'Czytanie na głos włączone' })
  await speakerOn.click()
  expect(localStorage.getItem('morentaStaffSpeaker')).toBe('0')
  await screen.getByRole('button', { name: 'Czytanie na głos wyciszone' }).click()
  await expect.element(speakerOn).toBeVisible()
  expect(localStorage.getItem('morentaStaffSpeaker')).toBe('1')
})

test('a page below another one leads back to it instead', async () => {
  const screen = await showHeader('/events', { back: '/buffet', backLabel: 'Bufet' })
  await expect.element(screen.getByRole('button', { name: 'Menu' })).not.toBeInTheDocument()
  await screen.getByRole('button', { name: 'Bufet' }).click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/buffet')
})

test('the desk has buttons of its own', async () => {
  const screen = await showHeader('/desk')
  const drawer = screen.getByRole('button', { name: 'Otwórz szufladę' })
  await expect.element(drawer).toBeVisible()
  // elements() looks once and doesn't wait. The drawer button is awaited first, because an empty
  // list from a header that isn't drawn yet would prove nothing.
  expect(screen.getByRole('button', { name: /Menu|Powrót|Komunikat/ }).elements()).toEqual([])
})

test.each([
  ['novitus', '/fiscal/device/drawer'],
  ['posnet', '/fiscal/posnet/drawer'],
])('the drawer of a %s printer opens through %s', async (drawerPrinter, path) => {
  await simulate('/channels', { drawerPrinter })
  const screen = await showHeader('/bar')
  await screen.getByRole('button', { name: 'Otwórz szufladę' }).click()
  await expect.poll(() => notices.value.map(({ text }) => text)).toEqual(['Szuflada otwarta'])
  expect(await requestsTo(`POST ${path}`)).toHaveLength(1)
})

test('a drawer that cannot be opened says why; a venue without one has no button', async () => {
  const screen = await showHeader('/bar')
  const button = screen.getByRole('button', { name: 'Otwórz szufladę' })
  // The channels are read while there is still a drawer and changed on the server only afterwards.
  // The button is therefore there to be pressed, and the refusal comes from the server.
  await loadVenueChannels()
  await expect.element(button).toBeVisible()
  await simulate('/channels', { drawerAvailable: false })
  await button.click()
  await expect.poll(() => notices.value[0]?.color).toBe('error')
  await expect.element(button).toBeEnabled()

  // Without the reset, the second header could go on with the channels read above, which still
  // have a drawer.
  resetVenueChannels()
  await screen.unmount()
  await showHeader('/bar')
  await expect.element(button).not.toBeInTheDocument()
})
