/*
 * Renders the room map in a browser with three tables and checks what staff and guests can read,
 * tap, zoom and drag on it. Sizes and places are measured on the drawn elements, so the tests
 * compare them with the first, fitted size instead of fixed pixels. Mouse drags and two-finger
 * gestures are sent as raw events, because they need exact distances.
 */
import { expect, test, vi } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import RoomMap from './FloorRoomMap.vue'
import type { MapTableRecord, RoomMapProps } from './roomMapProps'

/**
 * A free square table for four; what a test gives is spread last and wins over these values.
 */
function table(label: string, given: Partial<MapTableRecord> = {}): MapTableRecord {
  return {
    id: `table-${label}`,
    label,
    shape: 'square',
    posX: 100,
    posY: 100,
    width: 80,
    height: 80,
    rotation: 0,
    maxCapacity: 4,
    seatingTypes: ['chairs'],
    status: 'free',
    ...given,
  }
}

/**
 * All three share posY 100 and differ in posX, so they stand side by side. Table 1 has an order
 * total of zero and a guest without a phone tail, table 2 has both name and tail, and table 3 has
 * neither.
 */
const tables = [
  table('1', { status: 'call', orderTotal: 0, guestName: 'Nowak', readyCount: 2 }),
  table('2', { posX: 400, status: 'soon', guestName: 'Kowalska', bookingPhoneTail: '482' }),
  table('3', { posX: 700 }),
]

/**
 * Props given by a test replace the defaults. One that passes its own onTableClick gets nothing
 * from tapped(), which reads the spy made here.
 */
async function showMap(props: Partial<RoomMapProps> = {}) {
  const onTableClick = vi.fn<(table: MapTableRecord) => void>()
  const screen = await renderScreen(RoomMap, {
    props: { room: { width: 1000, height: 640 }, elements: [], tables, onTableClick, ...props },
  })
  // Searches anew at each call, so a redrawn element is never a stale one, and fails with the
  // selector instead of passing null on.
  const element = (selector: string) => {
    const found = screen.container.querySelector<HTMLElement>(selector)
    if (!found) throw new Error(`Nothing at ${selector}`)
    return found
  }
  return { ...screen, element, tapped: () => onTableClick.mock.calls.map(([{ label }]) => label) }
}

test('tables tell their state in words and can be tapped', async () => {
  const { getByRole, tapped } = await showMap()
  const calling = getByRole('button', { name: '1 Woła kelnera' })
  // A total of 0 is still a total and is shown; a check for truthiness would drop it.
  await expect.element(calling).toHaveTextContent('0,00 zł')
  // The dot only leads in the phone tail, and this guest has none.
  await expect.element(calling).not.toHaveTextContent('·')
  await expect
    .element(getByRole('button', { name: '2 Wkrótce rezerwacja' }))
    .toHaveTextContent('Kowalska ·482')
  await calling.click()
  expect(tapped()).toEqual(['1'])
})

test('when tables are chosen, only the fitting ones can be', async () => {
  const { getByRole, element } = await showMap({
    clickableStatuses: ['free', 'soon'],
    selectedId: 'table-3',
  })
  await expect.element(getByRole('button', { name: '3', pressed: true })).toBeVisible()
  await expect.element(getByRole('button', { name: '2', pressed: false })).toBeVisible()
  // Table 1 has the status "call", which isn't among the clickable ones, so it is drawn as a plain
  // element and not as a button.
  expect(element('[data-table="1"]').tagName).toBe('DIV')
  expect(element('[data-table="3"]').contains(element('[data-picked-badge]'))).toBe(true)
})

test('a guest sees where they sit and nothing of the others', async () => {
  const { container, element } = await showMap({ guest: true, highlightId: 'table-2' })
  await expect.element(element('[data-here-flag]')).toHaveTextContent('Tu siedzisz')
  // Kowalska is the guest of the very table that is highlighted, and even that name stays hidden.
  expect(container.textContent).not.toMatch(/zł|Nowak|Kowalska|Woła/)
  expect(container.querySelector('button[data-table]')).toBeNull()
})

test('a plan too small to read is zoomed by its buttons', async () => {
  const { getByRole, element } = await showMap()
  const width = () => element('[data-table="3"]').getBoundingClientRect().width
  const [fitted, zoomIn] = [width(), getByRole('button', { name: 'Powiększ plan' })]
  // The fitted size is the smallest there is, so the plan starts with zooming out disabled.
  await expect.element(getByRole('button', { name: 'Pomniejsz plan' })).toBeDisabled()

  await zoomIn.click()
  await expect.poll(width).toBeCloseTo(fitted * 1.6, 1)
  await zoomIn.click()
  await zoomIn.click()
  await expect.element(zoomIn).toBeDisabled()
  // A step multiplies the size by 1.6, but the scale ends at 1.5 pixels for a plan unit: the 80
  // units of table 3 become 120 pixels, whatever the fitted size was.
  expect(width()).toBeCloseTo(80 * 1.5, 1)

  await getByRole('button', { name: 'Pokaż cały plan' }).click()
  await expect.poll(width).toBeCloseTo(fitted, 1)
})

test('dragging moves a zoomed plan without touching the table under the mouse', async () => {
  const { getByRole, element, tapped } = await showMap()
  await getByRole('button', { name: 'Powiększ plan' }).click()
  await getByRole('button', { name: 'Powiększ plan' }).click()
  const target = element('[data-table="2"]')
  const area = element('.scroller')
  // Pulls the plan to the left by so many pixels and returns how far it scrolled. Pointer events
  // made by a script bring no click after them, so the click is sent separately.
  const drag = (distance: number) => {
    const mouse = { bubbles: true, pointerType: 'mouse', button: 0, clientY: 300 }
    const before = area.scrollLeft
    target.dispatchEvent(new PointerEvent('pointerdown', { ...mouse, clientX: 200 }))
    target.dispatchEvent(new PointerEvent('pointermove', { ...mouse, clientX: 200 - distance }))
    target.dispatchEvent(new PointerEvent('pointerup', mouse))
    target.click()
    return area.scrollLeft - before
  }
  // Four pixels are still an unsteady tap: nothing scrolls and the table gets its click. Thirty
  // are a drag: the plan follows by all 30, and the click at its end is swallowed, so the list
  // keeps its single entry.
  expect(drag(4)).toBe(0)
  expect(tapped()).toEqual(['2'])
  expect(drag(30)).toBe(30)
  expect(tapped()).toEqual(['2'])
})

test('two fingers zoom about the point between them', async () => {
  const { element } = await showMap()
  const area = element('.scroller')
  const box = () => element('[data-table="2"]').getBoundingClientRect()
  const { x, y, width } = box()
  // The fingers lie evenly on both sides of the table's left edge, which makes that edge the point
  // that must not move. Without a distance no finger is left on the screen, as at the end of a
  // gesture.
  const touch = (type: string, apart?: number) => {
    const finger = (identifier: number, clientX: number) =>
      new Touch({ identifier, target: area, clientX, clientY: y })
    const touches = apart ? [finger(1, x - apart / 2), finger(2, x + apart / 2)] : []
    const event = new TouchEvent(type, { touches, cancelable: true, bubbles: true })
    area.dispatchEvent(event)
    return event
  }
  touch('touchstart', 50)
  // From 50 to 150 pixels apart is three times the size. The default has to be prevented, or the
  // browser would scroll or zoom by itself as well.
  expect(touch('touchmove', 150).defaultPrevented).toBe(true)
  await expect.poll(() => box().width).toBeCloseTo(width * 3, 1)
  expect(Math.abs(box().x - x)).toBeLessThan(1)

  // Once the fingers are lifted the scroll position has to carry the shift, and the table must not
  // jump when it does.
  touch('touchend')
  await expect.poll(() => area.scrollLeft).toBeGreaterThan(0)
  expect(box().width).toBeCloseTo(width * 3, 1)
  expect(Math.abs(box().x - x)).toBeLessThan(1)
})
