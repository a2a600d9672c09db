/*
 * Drives a small fixed button in a real browser to check that it lands where it is dragged, that
 * its place is stored, and that a resized window moves it only for the time being.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, useTemplateRef } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { useFloatingPosition } from './useFloatingPosition'

const Widget = defineComponent(() => {
  // The name has to match the ref given to the button below, or the element is never found.
  const element = useTemplateRef<HTMLElement>('element')
  const { posStyle, startDrag } = useFloatingPosition('widgetPos', element, {
    width: 40,
    height: 40,
  })
  // Without touchAction none the browser may take a touch drag for scrolling and cancel the
  // pointer.
  const look = { position: 'fixed', width: '40px', height: '40px', touchAction: 'none' }
  return () =>
    h('button', { ref: 'element', style: { ...look, ...posStyle.value }, onPointerdown: startDrag })
})

function place(element: Element) {
  const { left, top } = element.getBoundingClientRect()
  return { left: Math.round(left), top: Math.round(top) }
}

beforeEach(async () => {
  // Storage outlives a test, so a place left by the one before would decide where the next widget
  // starts.
  localStorage.removeItem('widgetPos')
  await page.viewport(800, 600)
})
afterEach(() => document.documentElement.style.removeProperty('zoom'))

test.each([1, 1.25])('at a page zoom of %d a widget goes where it is dragged', async (zoom) => {
  document.documentElement.style.zoom = String(zoom)
  const widget = (await renderScreen(Widget)).getByRole('button')
  const target = document.createElement('div')
  // The target lies in the zoomed page too, so its 200 and 100 are the very numbers expected in
  // storage at either zoom.
  target.style.cssText = `position: fixed; left: 200px; top: 100px; width: 40px; height: 40px;`
  document.body.append(target)

  await userEvent.dragAndDrop(widget, page.elementLocator(target))

  expect(place(widget.element())).toEqual(place(target))
  expect(JSON.parse(localStorage.getItem('widgetPos') ?? '')).toEqual({ x: 200, y: 100 })
  target.remove()
})

test('a narrower window moves the widget aside until there is room again', async () => {
  localStorage.setItem('widgetPos', '{"x": 700, "y": 100}')
  const widget = (await renderScreen(Widget)).getByRole('button')
  expect(place(widget.element())).toEqual({ left: 700, top: 100 })
  await page.viewport(400, 600)
  // 400 - 40 leaves 360, less 4 at the edge. The return to 700 below shows that the wanted place
  // isn't lost meanwhile.
  await expect.poll(() => place(widget.element())).toEqual({ left: 356, top: 100 })
  await page.viewport(800, 600)
  await expect.poll(() => place(widget.element())).toEqual({ left: 700, top: 100 })
})
