/*
 * Checks that a second tap on the spot of a row that has just left doesn't act on the row that
 * moved up into it. Rows are 60 high, and taps are sent to screen coordinates instead of elements,
 * so the layout at that moment decides what is hit.
 */
import { beforeAll, expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import '../../styles/layers.css'
import '../../styles/motion.css'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { restLeftPlaces } from './restingPlaces'

// Once for all cases, as the listeners it adds to the window stay there.
beforeAll(restLeftPlaces)

/** Dishes that wait to be served; one that is ticked off leaves when the server has answered. */
async function showDishes(answersAfter?: number) {
  const dishes = ref(['żurek', 'schabowy', 'pierogi'])
  const served: string[] = []
  const serve = (dish: string) => {
    served.push(dish)
    const leave = () => (dishes.value = dishes.value.filter((one) => one !== dish))
    if (answersAfter === undefined) leave()
    else setTimeout(leave, answersAfter)
  }
  const button = (dish: string) => h('button', { onClick: () => serve(dish) }, dish)
  await renderScreen(
    defineComponent(
      () => () =>
        h(
          'ul',
          dishes.value.map((dish) => h('li', { key: dish, style: 'height: 60px' }, button(dish))),
        ),
    ),
  )
  // Left by the dish that was served last.
  await expect.poll(() => document.querySelector('.resting-place')).toBeNull()
  return { dishes, served }
}

/** A finger doesn't wait for what comes under it. */
function tap(place: { x: number; y: number }) {
  const { x: clientX, y: clientY } = place
  // `detail` must not be 0: restLeftPlaces takes such a click for a key press and lets no place
  // rest.
  const event = new MouseEvent('click', { bubbles: true, clientX, clientY, detail: 1 })
  document.elementFromPoint(clientX, clientY)?.dispatchEvent(event)
}

function middleOf(text: string) {
  const button = [...document.querySelectorAll('button')].find((one) => one.textContent === text)
  if (!button) throw new Error(`${text} isn't there`)
  const { left, top, width, height } = button.getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

test.each([
  ['at once', undefined],
  ['when the server answers', 100],
])('an impatient second tap does not serve the next dish: its row leaves %s', async (_, after) => {
  const { dishes, served } = await showDishes(after)
  const finger = middleOf('żurek')

  tap(finger)
  await expect.poll(() => dishes.value).toEqual(['schabowy', 'pierogi'])
  // The same point now lies over schabowy, whose row has moved up by 60.
  tap(finger)
  expect(served).toEqual(['żurek'])
  // Only that place rests.
  tap(middleOf('pierogi'))
  expect(served).toEqual(['żurek', 'pierogi'])

  // Taps on until the rest is over. The taps before that are swallowed, so schabowy is served just
  // once, by the first one that gets through.
  await expect
    .poll(() => {
      tap(finger)
      return served
    })
    .toEqual(['żurek', 'pierogi', 'schabowy'])
})
