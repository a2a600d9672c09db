/*
 * Renders the map of couriers and checks what is drawn on it: the dashed road, the marks and the
 * part of the map in view. The content helper gives one courier with two stops, so that a test
 * names only what differs. Drawing may lag behind the props, so most checks poll the page instead
 * of looking once.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import CourierMap from './CourierOverviewMap.vue'
import type { CourierMapContent } from './mapRecords'

const venue = { lat: 52.23, lng: 21.01, name: 'Demo' }
/**
 * Listed against the order of their seq, and only the later entry is on board.
 */
const stops = [
  { lat: 52.25, lng: 21.0, seq: 2, onBoard: false, title: '#2' },
  { lat: 52.24, lng: 21.03, seq: 1, onBoard: true, title: '#1' },
]

function content(more: Partial<CourierMapContent['couriers'][number]> = {}): CourierMapContent {
  const kuba = { userId: 'k', color: '#1e88e5', label: 'Kuba', riding: false, stops }
  return { venue, couriers: [{ ...kuba, ...more }], waiting: [] }
}

const corners = () => {
  // Each M or L in the path data is one point of the road, so the count tells how many places it
  // joins; without a dashed path it is 0.
  const path = document.querySelector('.courier-map path[stroke-dasharray]')?.getAttribute('d')
  return path?.match(/[ML]/g)?.length ?? 0
}

test('the road leads past all stops, or from the courier past those on board', async () => {
  const screen = await renderScreen(CourierMap, { props: { ...content() } })
  // The venue and both stops.
  await expect.poll(corners).toBe(3)
  const position = { lat: 52.235, lng: 21.02, fresh: true }
  await screen.rerender({ ...content({ riding: true, position }) })
  // The courier's position and the one stop on board; the venue and the other stop are left out.
  await expect.poll(corners).toBe(2)
  await screen.rerender({ ...content({ riding: true }) })
  // While riding, the road starts at the courier, so without a position none is drawn.
  await expect.poll(corners).toBe(0)
})

test('names are words on the map, whatever they hold', async () => {
  // Read as HTML this would become an image element; as text it appears letter for letter.
  const name = `<img src=x onerror="document.title='oops'">`
  const position = { lat: 52.235, lng: 21.02, fresh: false }
  const props = { ...content({ label: name, position }), waiting: [{ ...venue, title: name }] }
  await renderScreen(CourierMap, { props })
  // Once as the courier's label and once as the title of the waiting delivery.
  await expect.poll(() => page.getByText(name).elements().length).toBe(2)
  expect(document.querySelector('.map-mark img')).toBeNull()
})

test('two bags for one house share a mark that names both', async () => {
  // Both get the same coordinates, which is what brings them together in one mark.
  const waiting = ['#105', '#106'].map((title) => ({ lat: 52.24, lng: 21.02, title }))
  await renderScreen(CourierMap, { props: { ...content(), waiting } })
  await expect.element(page.getByText('#105 + #106', { exact: true })).toBeVisible()
})

test('a map that somebody has moved stays there until all is asked for', async () => {
  const screen = await renderScreen(CourierMap, { props: { ...content() } })
  // The venue mark is measured below, so the map has to be drawn first.
  await expect.element(page.getByText('2', { exact: true })).toBeVisible()
  const venueMark = () => document.querySelector('.map-mark--venue')?.getBoundingClientRect().x ?? 0
  const view = document.querySelector<HTMLElement>('.courier-map__view')
  const drag = (type: string, clientX: number) =>
    view?.dispatchEvent(new MouseEvent(type, { bubbles: true, button: 0, clientX, clientY: 200 }))
  const before = venueMark()
  drag('mousedown', 100)
  drag('mousemove', 150)
  drag('mousemove', 190)
  drag('mouseup', 190)
  // The pointer travels 90 pixels, from 100 to 190; the check is content with a good part of that.
  await expect.poll(() => venueMark() - before).toBeGreaterThan(40)
  const moved = venueMark()
  // Far from all other marks, so a map that still fitted its view to them would shift the venue.
  const far = { lat: 52.4, lng: 21.3, fresh: true }
  await screen.rerender({ ...content({ position: far }) })
  // Only once the new mark is drawn does an unmoved venue prove anything.
  await expect.poll(() => document.querySelector('.map-mark--courier')).not.toBeNull()
  expect(venueMark()).toBe(moved)
  await page.getByRole('button', { name: 'Pokaż wszystko na mapie' }).click()
  // Fitting everything, the distant courier included, has to move the venue mark again.
  await expect.poll(venueMark).not.toBe(moved)
})
