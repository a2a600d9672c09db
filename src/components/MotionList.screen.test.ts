/*
 * Renders the list in a real browser and measures where its rows are seen around a change of the
 * orders. Rows are 50 pixels high, and the running animations are frozen at their start, so a test
 * can compare the first frame with exact numbers and then let the motion run to its end.
 */
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-vue'
import { defineComponent, h, nextTick, ref } from 'vue'
import MotionList from './MotionList.vue'

const finish = vi.fn<(dish: string) => void>()
const row = (dish: string) =>
  h('article', { key: dish, style: 'height: 50px', onClick: () => finish(dish) }, dish)

async function showOrders(...dishes: string[]) {
  const orders = ref(dishes)
  const board = defineComponent(() => () => h(MotionList, null, () => orders.value.map(row)))
  const screen = await render(board)
  // Waits until a frame has been drawn, so that the later change meets rows that are already on
  // the screen.
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)))
  /** How far below the top of the list each row is seen, also one that is on its way out. */
  const places = () =>
    Object.fromEntries(
      [...screen.container.querySelectorAll('article')].map((element) => {
        // Measured from the parent's top, so the numbers don't depend on where the list stands on
        // the page.
        const from = element.parentElement?.getBoundingClientRect().top ?? 0
        return [element.textContent, Math.round(element.getBoundingClientRect().top - from)]
      }),
    )
  return { orders, places, container: screen.container as HTMLElement }
}

/** Shows the change as its first frame does. */
async function holdFirstFrame() {
  // Vue has to update the page first, and the frame after it lets the animations start; before
  // that there would be nothing to hold.
  await nextTick()
  await new Promise(requestAnimationFrame)
  const motions = document.getAnimations()
  for (const motion of motions) {
    motion.pause()
    // Takes back the time that passed before the pause.
    motion.currentTime = 0
  }
  return () => motions.forEach((motion) => motion.play())
}

test('orders that are done leave from where they stood, and the others close the gap', async () => {
  const { orders, places } = await showOrders('żurek', 'schabowy', 'pierogi', 'kompot')

  orders.value = ['żurek', 'kompot']
  const goOn = await holdFirstFrame()
  // The last row belongs at 50 now, yet it is first seen at 150, where it stood. The two finished
  // rows are still there.
  expect(places()).toEqual({ żurek: 0, schabowy: 50, pierogi: 100, kompot: 150 })

  goOn()
  await expect.poll(places).toEqual({ żurek: 0, kompot: 50 })
})

test('a new order comes in from above while the others make room', async () => {
  const { orders, places } = await showOrders('żurek', 'kompot')

  orders.value = ['żurek', 'schabowy', 'kompot']
  const goOn = await holdFirstFrame()
  // The new row belongs at 50 and starts 10 pixels above, at 40, while the row below it sets out
  // from 50 towards 100.
  expect(places()).toEqual({ żurek: 0, schabowy: 40, kompot: 50 })

  goOn()
  await expect.poll(places).toEqual({ żurek: 0, schabowy: 50, kompot: 100 })
})

test('the first order of an empty list comes in like any other', async () => {
  const { orders, places } = await showOrders()

  orders.value = ['żurek']
  await holdFirstFrame()
  expect(places()).toEqual({ żurek: -10 })
})

test('an order that turns back on its way goes on from where it is', async () => {
  const { orders, places } = await showOrders('żurek', 'kompot')

  orders.value = ['kompot', 'żurek']
  await holdFirstFrame()
  // The first motion is held at its start, so the rows are still seen at 0 and 50 when they turn
  // back. A jump would show as other numbers.
  orders.value = ['żurek', 'kompot']
  await holdFirstFrame()
  expect(places()).toEqual({ żurek: 0, kompot: 50 })
})

test('an order that is done behind another tab is gone when the list comes back', async () => {
  const { orders, places, container } = await showOrders('żurek', 'schabowy')

  // Keeps the browser from rendering the rows, in place of a tab that is out of sight.
  container.style.contentVisibility = 'hidden'
  orders.value = ['schabowy']
  await holdFirstFrame()
  container.style.contentVisibility = ''
  expect(places()).toEqual({ schabowy: 0 })
})

test.each([
  { change: 'finished a dish', left: ['schabowy', 'pierogi'] },
  { change: 'finished all that this cook looks at', left: ['kompot'] },
])(
  'a finger that was on its way when a colleague $change finishes no other dish',
  async ({ left }) => {
    // The mock is shared by all tests here, so calls from an earlier case have to be wiped.
    finish.mockClear()
    const { orders, container } = await showOrders('żurek', 'schabowy', 'pierogi')
    const { x, y } = container.getBoundingClientRect()
    // Asks the browser which element lies at the first place at that very moment, as a finger
    // would find it.
    const tapFirstPlace = () =>
      document.elementFromPoint(x + 5, y + 5)?.dispatchEvent(new Event('click', { bubbles: true }))

    orders.value = left
    // The row has arrived, and lies still.
    await expect.poll(() => container.getAnimations({ subtree: true }).length).toBe(0)
    tapFirstPlace()
    expect(finish).not.toHaveBeenCalled()

    // Taps and then reads the calls on each poll. Taps go unheard for a while, and the first one
    // that counts must name the row now in first place.
    await expect.poll(() => (tapFirstPlace(), finish.mock.calls)).toEqual([[left[0]]])
  },
)
