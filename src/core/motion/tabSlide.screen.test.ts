/*
 * Runs useTabSlide in a small screen with one keyed pane and follows a change of tab from the copy
 * of the old pane to the end of the slide. Setting the tab starts everything; the tests then read
 * the copies in .tab-ghost and the direction in data-tab-dir, which is gone once the slide is
 * over.
 */
import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { useTabSlide } from './useTabSlide'

async function showTabs(order = ['floor', 'counter', 'bar']) {
  const tab = ref('counter')
  // A zoom of its own, and a backdrop filter, which makes the element the frame of reference for
  // fixed children, make it harder to lay a copy exactly over its pane.
  const canvas = { zoom: 1.4, width: '200px', backdropFilter: 'blur(1px)' }
  const screen = await renderScreen(
    defineComponent(() => {
      const direction = useTabSlide(tab, () => order)
      return () =>
        h('main', { 'data-tab-dir': direction.value, style: canvas }, [
          h('div', { class: 'tab-pane', key: tab.value, style: { margin: '9px' } }, tab.value),
        ])
    }),
  )
  const main = screen.getByRole('main').element()
  const panes = () => [...main.querySelectorAll('.tab-pane')]
  return { tab, main, panes, unmount: () => screen.unmount() }
}

function box(element: Element | undefined) {
  // A missing element gives zeros, so a comparison fails instead of throwing; rounding drops the
  // fractions that zoom brings.
  const { left, top, width, height } = element?.getBoundingClientRect() ?? new DOMRect()
  return [left, top, width, height].map(Math.round)
}

afterEach(() => document.documentElement.style.removeProperty('zoom'))

test.each([1, 1.25])('at a page zoom of %d the old pane slides from its place', async (zoom) => {
  document.documentElement.style.zoom = String(zoom)
  const { tab, main, panes } = await showTabs()
  const before = box(panes()[0])

  tab.value = 'bar'
  // Nothing is awaited after the change: the copy must exist before Vue draws the new pane.
  const copy = main.querySelector('.tab-ghost .tab-pane') ?? undefined
  expect(copy?.textContent).toBe('counter')
  expect(box(copy)).toEqual(before)

  await expect.poll(() => main.dataset['tabDir']).toBe('next')
  await expect.poll(() => main.dataset['tabDir']).toBe(undefined)
  expect(panes().map((pane) => pane.textContent)).toEqual(['bar'])
  expect(box(panes()[0])).toEqual(before)
})

test('the direction follows the order of the tabs; a quick second change replaces the first', async () => {
  const { tab, main } = await showTabs()
  tab.value = 'floor'
  await expect.poll(() => main.dataset['tabDir']).toBe('prev')
  // This name isn't in the order, and still the slide has to go to the next side.
  tab.value = 'elsewhere'
  await expect.poll(() => main.dataset['tabDir']).toBe('next')
  expect(main.querySelectorAll('.tab-ghost')).toHaveLength(1)
})

test('a screen that goes leaves no copies behind', async () => {
  const { tab, unmount } = await showTabs()
  tab.value = 'floor'
  unmount()
  // Checked without waiting, so the end of the slide can't have cleaned up instead.
  expect(document.querySelector('.tab-ghost')).toBe(null)
  expect(document.documentElement.classList.contains('tab-anim')).toBe(false)
})
