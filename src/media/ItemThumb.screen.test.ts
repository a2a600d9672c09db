/*
 * Tests the thumbnail of a dish inside a tappable row, in a browser against the simulated server.
 * `showRow` renders the row with a spy on its click, `photos` reads which dishes have a thumbnail,
 * and `loads` counts how often the thumbnails were requested.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { signInAs, renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import ItemThumb from './ItemThumb.vue'

/** A row of a list that opens when it is tapped. */
async function showRow(menuItemId: string) {
  const open = vi.fn<() => void>()
  // The click handler sits on the parent, so a tap that bubbles out of the thumbnail would call
  // `open`.
  const row = defineComponent(
    () => () => h('div', { onClick: open }, h(ItemThumb, { menuItemId, name: 'Żurek' })),
  )
  return { open, screen: await renderScreen(row) }
}

async function photos() {
  return Object.entries(await apiCall<Record<string, string>>('/menu/photos/thumbs'))
}

async function loads() {
  return (await requestsTo('GET /menu/photos/thumbs')).length
}

test('the first device that lacks a thumbnail makes it for all', async () => {
  await signInAs('waiter')
  const [id = ''] = (await photos()).find(([, thumb]) => !thumb) ?? []
  const { screen } = await showRow(id)
  const picture = screen.getByRole('button').getByRole('presentation')
  await expect.element(picture).toHaveAttribute('src', expect.stringMatching(/^data:image\/webp/))
  // Asks the server again, as the picture on screen alone wouldn't prove that other devices get it
  // too.
  expect((await photos()).find(([item]) => item === id)?.[1]).toMatch(/^data:image\/webp/)
})

test('a tap on a dish shows its photo and leaves the row closed', async () => {
  await signInAs('waiter')
  const [id = ''] = (await photos()).find(([, thumb]) => thumb) ?? []
  const { open, screen } = await showRow(id)

  await screen.getByRole('button', { name: 'Pokaż zdjęcie' }).click()
  const photo = screen.getByRole('dialog').getByRole('img', { name: 'Żurek' })
  const { dataUrl } = await apiCall<{ dataUrl: string }>(`/menu/items/${id}/photo`)
  await expect.element(photo).toHaveAttribute('src', dataUrl)
  await photo.click()
  await expect.element(photo).not.toBeInTheDocument()
  // Covers both taps, the one that opens the photo and the one that closes it.
  expect(open).not.toHaveBeenCalled()
})

test('a busy menu editor makes the pictures reload once, ten minutes after they came', async () => {
  // Only these two are faked; other timers keep running.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  const before = await loads()
  // Twenty changes in a row must lead to one request: none after nine minutes, one after the
  // tenth.
  for (let change = 0; change < 20; change++) dispatchEvent(new Event('morenta:sse:menu.changed'))
  vi.advanceTimersByTime(9 * 60_000)
  expect(await loads()).toBe(before)
  vi.advanceTimersByTime(60_000)
  // Polling waits on real time, so the clock has to be given back first.
  vi.useRealTimers()
  await expect.poll(loads).toBe(before + 1)
})

test('no row grows as the pictures come where this device has seen some before', async () => {
  await signInAs('waiter')
  // The key ends in the venue that is made active below.
  localStorage.setItem('menuPhotos:elsewhere', '1')
  useAuthStore().setActiveVenue('elsewhere', 'waiter')
  // Holds the pictures back, so that the width is measured before they arrive.
  await simulate('/fault', { path: '/menu/photos', delay: 60_000 })
  const { screen } = await showRow('zurek')
  expect(screen.container.querySelector('[data-item-thumb]')?.clientWidth).toBe(40)
  await simulate('/clear')
})
