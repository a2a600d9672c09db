/*
 * Checks that a line appearing above the page makes the area below it ignore taps for a moment,
 * and that the button works again afterwards.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, ref } from 'vue'
import '../../styles/layers.css'
import '../../styles/motion.css'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { restPushedPage } from './pushedPage'

test('a line that comes above the page takes the tap that was meant for another row', async () => {
  const hasLine = ref(false)
  const ready = vi.fn<() => void>()
  const line = () => hasLine.value && h('p', { style: 'margin: 0; height: 60px' }, 'Brak papieru')
  await renderScreen(
    defineComponent(
      () => () =>
        h('main', [
          h('div', { id: 'frame-bars' }, h('div', { id: 'frame-lines' }, [line()])),
          h('button', { style: 'display: block; height: 200px', onClick: ready }, 'Gotowe'),
        ]),
    ),
  )
  // Called after rendering, because it looks up the bars at once and gives up without them. It
  // also takes the present height of the lines, 0 here, as the one to compare with.
  restPushedPage()
  const button = page.getByRole('button')
  const tap = () => {
    const { left, bottom } = button.element().getBoundingClientRect()
    const [x, y] = [left + 10, bottom - 10]
    const event = new MouseEvent('click', { bubbles: true, clientX: x, clientY: y, detail: 1 })
    // The event goes to whatever lies on top at that point. While the place rests that is the
    // cover, so the button's handler isn't reached.
    document.elementFromPoint(x, y)?.dispatchEvent(event)
  }
  tap()
  expect(ready).toHaveBeenCalledTimes(1)

  hasLine.value = true
  await expect.poll(() => document.querySelector('.resting-place')).not.toBeNull()
  tap()
  expect(ready).toHaveBeenCalledTimes(1)
  await expect.poll(() => document.querySelector('.resting-place')).toBeNull()
  tap()
  expect(ready).toHaveBeenCalledTimes(2)
})
