import { expect, test } from 'vitest'
import { render } from 'vitest-browser-vue'
import { defineComponent, h, ref } from 'vue'
import MotionList from './MotionList.vue'

const row = (dish: string) => h('article', { key: dish, style: 'height: 50px' }, dish)

async function showOrders() {
  const orders = ref(['żurek', 'schabowy', 'pierogi', 'kompot'])
  const board = defineComponent(() => () => h(MotionList, null, () => orders.value.map(row)))
  const screen = await render(board, { global: { stubs: { 'transition-group': false } } })
  const rows = screen.getByRole('article')
  const list = rows.first().element().parentElement
  return { orders, rows, height: () => list?.getBoundingClientRect().height }
}

test('orders that are done leave from where they stood, and the list closes the gap', async () => {
  const { orders, rows, height } = await showOrders()
  const [, second, third] = rows.elements()
  const places = [second, third].map((row) => row?.getBoundingClientRect().top)

  orders.value = ['żurek', 'kompot']
  await expect.element(rows.nth(3)).toHaveClass('motion-list-move')
  expect([second, third].map((row) => row?.getBoundingClientRect().top)).toEqual(places)
  expect(height()).toBeGreaterThan(100)

  await expect.poll(() => rows.elements().map((row) => row.textContent)).toEqual(orders.value)
  await expect.poll(height).toBe(100)
})
